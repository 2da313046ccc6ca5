namespace Vantorix.Game;

/// <summary>Reports points for the all-time ranking. They are sent before that ranking is requested.</summary>
static class TournamentPoints
{
    static readonly ReportQueue<AddTournamentPointsRequest> Reports = new(
        "TournamentPoints",
        static (report, done) => GameRequests.ReportTournamentPoints.SendPoints(report, done)
    );

    /// <param name="slot">The tournament in which the player won them.</param>
    public static void Add(ScheduledTournament slot, int league, int points) =>
        Reports.Add(
            new()
            {
                Date = slot.Date,
                StartTime = slot.StartTime,
                League = league,
                Score = new() { AddedPoints = points, PlayerName = CurrentTournament.MyName },
            }
        );

    public static void SendReports(Action done) => Reports.SendAll(done);
}
