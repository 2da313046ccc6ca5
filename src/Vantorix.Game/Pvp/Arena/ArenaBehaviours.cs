namespace Vantorix.Game;

/// <summary>Reports the player's run for the ranking of the arena.</summary>
public sealed class ReportArenaRunBehaviour : RequestBehaviour<ReportArenaRunRequest, ReportArenaRunResponse>
{
    /// <summary>
    /// Sends the run as it is now. If the request is lost, the entry in the ranking stays out of date until the next win.
    /// </summary>
    public void Report(int wins, int hearts) =>
        SendRequest(new() { Wins = wins, HeartsLeft = hearts }, static _ => { });
}

/// <summary>Reads the ranking of the arena.</summary>
public sealed class ReadArenaLeaderboardBehaviour
    : RequestBehaviour<ReadArenaLeaderboardRequest, ReadArenaLeaderboardResponse>
{
    const int RowCount = 100;

    public void Read(Action<ReadArenaLeaderboardResponse?> done) => SendRequest(new() { RowCount = RowCount }, done);
}

public partial class GameRequests
{
    public static ReportArenaRunBehaviour ReportArenaRun => GetOrAddBehaviour<ReportArenaRunBehaviour>();
    public static ReadArenaLeaderboardBehaviour ReadArenaLeaderboard =>
        GetOrAddBehaviour<ReadArenaLeaderboardBehaviour>();
}
