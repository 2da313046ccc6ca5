namespace Vantorix.Game;

/// <summary>The requests about the ranking of the arena.</summary>
static class ArenaRequests
{
    const int RowCount = 100;

    /// <summary>
    /// Reports the player's run as it is now. If the request is lost, the entry in the ranking stays out of date until
    /// the next win.
    /// </summary>
    public static void ReportRun(int wins, int hearts) =>
        GameRequests.Send<ReportArenaRunResponse>(
            new ReportArenaRunRequest { Wins = wins, HeartsLeft = hearts },
            static _ => { }
        );

    public static void ReadRanking(Action<ReadArenaLeaderboardResponse?> done) =>
        GameRequests.Send(new ReadArenaLeaderboardRequest { RowCount = RowCount }, done);
}
