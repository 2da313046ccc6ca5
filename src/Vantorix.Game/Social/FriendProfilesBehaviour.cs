namespace Vantorix.Game;

/// <summary>Loads the public profiles of followed players into <see cref="PlayerSession.Friends"/>.</summary>
public sealed class FriendProfilesBehaviour : RequestBehaviour<ReadFriendLeaderboardRequest, ReadLeaderboardResponse>
{
    public void RequestProfiles(Action<ReadLeaderboardResponse?> answered) => SendRequest(new(), answered);

    /// <summary>Calls back only if the server has answered.</summary>
    public void LoadProfiles(Action done)
    {
        if (!ServerLink.IsOpen)
            return;
        SendRequest(
            new(),
            reply =>
            {
                if (reply?.Status != ReplyStatus.Ok)
                    return;
                PlayerSession.Friends = [.. reply.Rows];
                done();
            }
        );
    }
}

public partial class GameRequests
{
    public static FriendProfilesBehaviour FriendProfiles => GetOrAddBehaviour<FriendProfilesBehaviour>();
}
