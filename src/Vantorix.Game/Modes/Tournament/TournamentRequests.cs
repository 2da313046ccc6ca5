namespace Vantorix.Game;

/// <summary>The requests about tournaments, in the order in which a player needs them.</summary>
static class TournamentRequests
{
    const int ScheduleVersion = 3;

    /// <summary>Stands for the player's own league if that is the one on screen.</summary>
    const int SameLeague = -1;

    const int RankingRows = 100;
    const int ReportRows = 10;

    /// <summary>
    /// Reads the schedule of today's tournaments and the prizes of a league. Calls back with null if there was no
    /// complete response.
    /// </summary>
    public static void ReadDay(int ownLeague, int viewedLeague, Action<ReadTournamentDayResponse?> done) =>
        GameRequests.Send<ReadTournamentDayResponse>(
            new ReadTournamentDayRequest
            {
                League = ownLeague,
                ShownLeague = viewedLeague == ownLeague ? SameLeague : viewedLeague,
                Version = ScheduleVersion,
            },
            reply => done(reply is { Day: not null, PrizesByPlace: not null } ? reply : null),
            tries: 2
        );

    /// <summary>Calls back with whether the server lets the player take part.</summary>
    public static void Join(ScheduledTournament tournament, int league, int fee, Action<bool> done) =>
        SendForTournament<EnterTournamentResponse>(
            tournament,
            league,
            new EnterTournamentRequest { PaidGold = fee },
            reply => done(reply != null)
        );

    public static void ReadRanking(ScheduledTournament tournament, int league, Action<TournamentStanding?> done) =>
        SendForTournament<ReadTournamentStandingResponse>(
            tournament,
            league,
            new ReadTournamentStandingRequest { RowCount = RankingRows },
            reply => done(reply?.Standing)
        );

    /// <summary>
    /// Adds the tournament and the league to a request, and sends it. Calls back with null if the server cannot be
    /// reached or refuses.
    /// </summary>
    static void SendForTournament<TReply>(
        ScheduledTournament tournament,
        int league,
        TournamentRequest request,
        Action<TReply?> done
    )
        where TReply : BaseResponse
    {
        request.Date = tournament.Date;
        request.StartTime = tournament.StartTime;
        request.League = league;
        GameRequests.Send<TReply>(request, reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null));
    }

    /// <summary>
    /// Reports the wave that the player has reached in a battle. Calls back with true once the server has received the
    /// report, whether or not it has accepted it.
    /// </summary>
    public static void SendResult(TournamentReport report, Action<bool> done) =>
        GameRequests.Send<ReportTournamentScoreResponse>(
            new ReportTournamentScoreRequest
            {
                Date = report.Date,
                StartTime = report.StartTime,
                League = report.League,
                RowCount = ReportRows,
                Score = new()
                {
                    Wave = report.Wave,
                    DurationText = report.DurationText,
                    Name = CurrentTournament.OwnName,
                    CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
                    Avatar = PlayerSession.OwnProfile.Avatar,
                    AccountSummary = OwnAccountSummary.Current,
                },
            },
            reply => done(reply != null),
            tries: 2
        );

    /// <summary>
    /// Reports points for the all-time ranking. Calls back with true once the server has received the report.
    /// </summary>
    public static void SendPoints(AddTournamentPointsRequest report, Action<bool> done) =>
        GameRequests.Send<AddTournamentPointsResponse>(report, reply => done(reply != null));

    /// <summary>Sends points that are still waiting first, so that the ranking contains them.</summary>
    public static void ReadAllTimeRanking(Action<ReadTournamentTotalsResponse?> done) =>
        TournamentPoints.SendReports(() =>
            GameRequests.Send(
                new ReadTournamentTotalsRequest { PlayerId = PlayerSession.PlayerId, RowCount = RankingRows },
                done,
                tries: 2
            )
        );
}
