namespace Vantorix.Game;

/// <summary>Requests the leaderboard of the world or of the player's country.</summary>
public sealed class LeaderboardBehaviour : RequestBehaviour<QueryLeaderboardRequest, QueryLeaderboardResponse>
{
    const int MaxRows = 100;

    public void Read(bool isWorld, Action<QueryLeaderboardResponse?> answered) =>
        SendRequest(
            new()
            {
                id = GAMESTATE.user_id,
                global = isWorld,
                idCountry = GAMESTATE.Us.idCountry,
                size = MaxRows,
            },
            answered
        );
}

public partial class GameRequests
{
    public static LeaderboardBehaviour mLeaderboard => Sender<LeaderboardBehaviour>();
}
