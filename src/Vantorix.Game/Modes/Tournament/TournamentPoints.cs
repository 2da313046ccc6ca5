namespace Vantorix.Game;

/// <summary>Reports points for the all-time ranking. They are sent before that ranking is requested.</summary>
static class TournamentPoints
{
    static readonly ReportQueue<UpdateTopAllTournamentRequest> reports = new(
        "TournamentPoints",
        static (report, done) => GameRequests.UpdateTopAllTournament.UpdateScore(report, done)
    );

    /// <param name="slot">The tournament in which the player won them.</param>
    public static void Add(TournamentTimeInfo slot, int league, int points) =>
        reports.Add(
            new()
            {
                date = slot.Date,
                start = slot.StartTime,
                league = league,
                score = new() { exchange = points, nickname = TournamentHandler.MyName },
            }
        );

    public static void SendReports(Action done) => reports.SendAll(done);
}
