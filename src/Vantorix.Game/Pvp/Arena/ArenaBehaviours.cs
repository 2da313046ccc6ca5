namespace Vantorix.Game;

public sealed class ReportArenaRunBehaviour : RequestBehaviour<PushArenaRunRequest, PushArenaRunResponse>
{
    /// <summary>
    /// Reports the run to the leaderboard. If the request is lost, the entry stays out of date until the next win.
    /// </summary>
    public void Request(int wins, int hearts) =>
        SendRequest(new() { Wins = wins, HeartsLeft = hearts }, static _ => { });
}

public sealed class ReadArenaRankingBehaviour : RequestBehaviour<ReadTopArenaRunsRequest, ReadTopArenaRunsResponse>
{
    const int RowCount = 100;

    public void Request(Action<ReadTopArenaRunsResponse?> done) => SendRequest(new() { RowCount = RowCount }, done);
}

public partial class GameRequests
{
    public static ReportArenaRunBehaviour ReportArenaRun => GetOrAddBehaviour<ReportArenaRunBehaviour>();
    public static ReadArenaRankingBehaviour ReadArenaRanking => GetOrAddBehaviour<ReadArenaRankingBehaviour>();
}
