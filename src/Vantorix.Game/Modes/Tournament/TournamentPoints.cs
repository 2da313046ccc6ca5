namespace Vantorix.Game;

/// <summary>
/// Reports points for the all-time ranking. Points that could not be sent at once are sent before the next request for
/// that ranking.
/// </summary>
static class TournamentPoints
{
    static readonly ReportQueue<AddTournamentPointsRequest> Reports = new(
        "TournamentPoints",
        static (report, done) => TournamentRequests.SendPoints(report, done)
    );

    /// <param name="tournament">The tournament in which the player has won the points.</param>
    public static void Add(ScheduledTournament tournament, int league, int points) =>
        Reports.Add(
            new()
            {
                Date = tournament.Date,
                StartTime = tournament.StartTime,
                League = league,
                Score = new() { AddedPoints = points, Name = CurrentTournament.OwnName },
            }
        );

    public static void SendReports(Action done) => Reports.SendAll(done);
}
