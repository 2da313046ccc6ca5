namespace Vantorix.Game;

// The requests about tournaments, in the order in which a player needs them.

/// <summary>Reads the schedule of today's tournaments and the prizes of a league.</summary>
public sealed class ReadTournamentDayBehaviour : RequestBehaviour<ReadTournamentDayRequest, ReadTournamentDayResponse>
{
    const int Version = 3;
    const int OwnLeague = -1;

    /// <summary>Calls back with null if there was no complete response.</summary>
    public void Read(int league, int viewedLeague, Action<ReadTournamentDayResponse?> done) =>
        SendRequest(
            new()
            {
                League = league,
                ShownLeague = viewedLeague == league ? OwnLeague : viewedLeague,
                Version = Version,
            },
            reply => done(reply is { Day: not null, PrizesByPlace: not null } ? reply : null),
            tries: 2
        );
}

/// <summary>Base of requests that name the tournament and the league they are about.</summary>
public abstract class TournamentBehaviour<Req, Resp> : RequestBehaviour<Req, Resp>
    where Req : TournamentRequest
    where Resp : BaseResponse
{
    /// <summary>
    /// Adds the tournament and the league to a request, and sends it. Calls back with null if the server cannot be
    /// reached or refuses.
    /// </summary>
    private protected void SendForTournament(
        ScheduledTournament tournament,
        int league,
        Req request,
        Action<Resp?> done
    )
    {
        request.Date = tournament.Date;
        request.StartTime = tournament.StartTime;
        request.League = league;
        SendRequest(request, reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null));
    }
}

public sealed class JoinTournamentBehaviour : TournamentBehaviour<EnterTournamentRequest, EnterTournamentResponse>
{
    /// <summary>Calls back with whether the server lets the player take part.</summary>
    public void Join(ScheduledTournament tournament, int league, int fee, Action<bool> done) =>
        SendForTournament(tournament, league, new() { PaidGold = fee }, reply => done(reply != null));
}

public sealed class ReadTournamentRankingBehaviour
    : TournamentBehaviour<ReadTournamentStandingRequest, ReadTournamentStandingResponse>
{
    const int RowCount = 100;

    public void Read(ScheduledTournament tournament, int league, Action<TournamentStanding?> done) =>
        SendForTournament(tournament, league, new() { RowCount = RowCount }, reply => done(reply?.Standing));
}

/// <summary>Reports the wave that the player has reached in a battle.</summary>
public sealed class ReportTournamentWaveBehaviour
    : RequestBehaviour<ReportTournamentScoreRequest, ReportTournamentScoreResponse>
{
    const int RowCount = 10;

    /// <summary>
    /// Calls back with true once the server has received the report, whether or not it has accepted it.
    /// </summary>
    internal void SendReport(TournamentReport report, Action<bool> done) =>
        SendRequest(
            new()
            {
                Date = report.Date,
                StartTime = report.StartTime,
                League = report.League,
                RowCount = RowCount,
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
}

/// <summary>Reports points for the all-time ranking.</summary>
public sealed class ReportTournamentPointsBehaviour
    : RequestBehaviour<AddTournamentPointsRequest, AddTournamentPointsResponse>
{
    /// <summary>Calls back with true once the server has received the report.</summary>
    public void SendPoints(AddTournamentPointsRequest report, Action<bool> done) =>
        SendRequest(report, reply => done(reply != null));
}

public sealed class ReadAllTimeRankingBehaviour
    : RequestBehaviour<ReadTournamentTotalsRequest, ReadTournamentTotalsResponse>
{
    const int RowCount = 100;

    /// <summary>Sends points that are still waiting first, so that the ranking contains them.</summary>
    public void Read(Action<ReadTournamentTotalsResponse?> done) =>
        TournamentPoints.SendReports(() =>
            SendRequest(new() { PlayerId = PlayerSession.PlayerId, RowCount = RowCount }, done, tries: 2)
        );
}

public partial class GameRequests
{
    public static ReadTournamentDayBehaviour ReadTournamentDay => GetOrAddBehaviour<ReadTournamentDayBehaviour>();
    public static JoinTournamentBehaviour JoinTournament => GetOrAddBehaviour<JoinTournamentBehaviour>();
    public static ReadTournamentRankingBehaviour ReadTournamentRanking =>
        GetOrAddBehaviour<ReadTournamentRankingBehaviour>();
    public static ReportTournamentWaveBehaviour ReportTournamentWave =>
        GetOrAddBehaviour<ReportTournamentWaveBehaviour>();
    public static ReportTournamentPointsBehaviour ReportTournamentPoints =>
        GetOrAddBehaviour<ReportTournamentPointsBehaviour>();
    public static ReadAllTimeRankingBehaviour ReadAllTimeRanking => GetOrAddBehaviour<ReadAllTimeRankingBehaviour>();
}

/// <summary>
/// Result of a tournament battle. It is stored until the server has received it. <see cref="Date"/> and <see
/// cref="StartTime"/> say which tournament it was.
/// </summary>
/// <param name="DurationText">Duration of the battle.</param>
readonly record struct TournamentReport(string Date, string StartTime, int League, int Wave, string DurationText)
{
    const string WaitingReportKey = "TOURWAIT";

    /// <summary>Stores a report, unless a better one for the same tournament is still waiting.</summary>
    public static void Store(TournamentReport report)
    {
        if (Parse(SaveData.GetString(WaitingReportKey)) is { } waiting)
        {
            bool isSameTournament =
                waiting.Date == report.Date && waiting.StartTime == report.StartTime && waiting.League == report.League;
            if (isSameTournament && waiting.Wave > report.Wave)
                return;
        }
        SaveData.SetString(
            WaitingReportKey,
            string.Create(
                System.Globalization.CultureInfo.InvariantCulture,
                $"{report.Date} {report.StartTime} {report.League} {report.Wave} {report.DurationText}"
            )
        );
    }

    /// <summary>Calls back when there is no report to send, or when the attempt has ended.</summary>
    public static void SendWaitingReport(Action done)
    {
        string stored = SaveData.GetString(WaitingReportKey);
        if (Parse(stored) is not { } report)
        {
            done();
            return;
        }
        GameRequests.ReportTournamentWave.SendReport(
            report,
            isReceived =>
            {
                // A new report may have replaced this one meanwhile.
                if (isReceived && SaveData.GetString(WaitingReportKey) == stored)
                    SaveData.SetString(WaitingReportKey, "");
                done();
            }
        );
    }

    /// <summary>Returns null if no report is stored.</summary>
    static TournamentReport? Parse(string stored)
    {
        if (stored.Split(' ') is not [var date, var start, var leagueText, var waveText, var time])
            return null;
        if (!int.TryParse(leagueText, out int league) || !int.TryParse(waveText, out int wave))
            return null;
        return new(date, start, league, wave, time);
    }
}
