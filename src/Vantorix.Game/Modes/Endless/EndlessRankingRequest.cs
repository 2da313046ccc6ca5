namespace Vantorix.Game;

static class EndlessRankingRequest
{
    const int RowCount = 100;

    /// <param name="points">The player's own points, which the request reports at the same time.</param>
    public static void Send(int points, Action<ReadEndlessLeaderboardResponse?> done) =>
        GameRequests.Send(new ReadEndlessLeaderboardRequest { Points = points, RowCount = RowCount }, done, tries: 2);
}
