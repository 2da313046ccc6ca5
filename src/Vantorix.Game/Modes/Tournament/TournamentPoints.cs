namespace Vantorix.Game;

/// <summary>Points for the list of all times. They go before whoever asks for that list.</summary>
static class TournamentPoints
{
    static readonly UntoldReports<UpdateTopAllTournamentRequest> reports = new("TournamentPoints", static (report, heard) =>
        GameRequests.UpdateTopAllTournament.UpdateScore(report, heard));

    /// <param name="slot">Of the tournament that has brought them.</param>
    public static void Add(TournamentTimeInfo slot, int league, int points) =>
        reports.Add(new() { date = slot.Date, start = slot.StartTime, league = league, score = new() { exchange = points, nickname = TournamentHandler.MyName } });

    public static void Tell(Action done) => reports.Tell(done);
}
