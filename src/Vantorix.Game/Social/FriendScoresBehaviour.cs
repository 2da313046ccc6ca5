namespace Vantorix.Game;

/// <summary>Loads the public profiles of followed players into <see cref="GAMESTATE.friend"/>.</summary>
public sealed class FriendScoresBehaviour : RequestBehaviour<QueryLeaderboardFriendRequest, QueryLeaderboardResponse>
{
    public void ReadBoard(Action<QueryLeaderboardResponse?> answered) => SendRequest(new(), answered);

    /// <summary>Calls back only if the server has answered.</summary>
    public void Read(Action done)
    {
        if (!ServerLink.IsOpen)
            return;
        SendRequest(
            new(),
            reply =>
            {
                if (reply?.status != ReplyStatus.Ok)
                    return;
                GAMESTATE.friend = [.. reply.records];
                done();
            }
        );
    }
}

public partial class GameRequests
{
    public static FriendScoresBehaviour mFriendScores => Sender<FriendScoresBehaviour>();
}
