namespace Vantorix.Game;

/// <summary>Reads the cards of those whom the player follows into <see cref="GAMESTATE.friend"/>.</summary>
public sealed class FriendScoresBehaviour : RequestBehaviour<QueryLeaderboardFriendRequest, QueryLeaderboardResponse>
{
    public void ReadBoard(Action<QueryLeaderboardResponse?> answered) => Ask(new(), answered);

    /// <summary>Calls back only when there is something new.</summary>
    public void Read(Action done)
    {
        if (!ServerLink.IsOpen)
            return;
        Ask(new(), reply =>
        {
            if (reply?.status != ReplyStatus.Ok)
                return;
            GAMESTATE.friend = [.. reply.records];
            done();
        });
    }
}

public partial class GameRequests
{
    public static FriendScoresBehaviour mFriendScores => Sender<FriendScoresBehaviour>();
}
