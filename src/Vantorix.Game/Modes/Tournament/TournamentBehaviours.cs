namespace Vantorix.Game;

public sealed class ReadTournamentConfigBehaviour
    : RequestBehaviour<ReadTournamentDayRequest, ReadTournamentDayResponse>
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

/// <summary>Base of requests about one tournament.</summary>
public abstract class TournamentBehaviour<Req, Resp> : RequestBehaviour<Req, Resp>
    where Req : TournamentRequest
    where Resp : BaseResponse
{
    private protected void SendForTournament(ScheduledTournament slot, int league, Req request, Action<Resp?> done)
    {
        request.Date = slot.Date;
        request.StartTime = slot.StartTime;
        request.League = league;
        SendRequest(request, reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null));
    }
}

public sealed class JoinTournamentBehaviour : TournamentBehaviour<PlayTournamentRequest, PlayTournamentResponse>
{
    public void Join(ScheduledTournament slot, int league, int fee, Action<bool> done) =>
        SendForTournament(slot, league, new() { PaidGold = fee }, reply => done(reply != null));
}

public sealed class ReadTournamentRankingBehaviour
    : TournamentBehaviour<ReadTournamentStandingRequest, ReadTournamentStandingResponse>
{
    const int RowCount = 100;

    public void Read(ScheduledTournament slot, int league, Action<TournamentStanding?> done) =>
        SendForTournament(slot, league, new() { RowCount = RowCount }, reply => done(reply?.Standing));
}

public sealed class ReportTournamentWaveBehaviour
    : RequestBehaviour<UpdateTournamentScoreRequest, UpdateTournamentScoreResponse>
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
                StartTime = report.Start,
                League = report.League,
                RowCount = RowCount,
                Score = new()
                {
                    Wave = report.Wave,
                    DurationText = report.Time,
                    PlayerName = CurrentTournament.MyName,
                    CountryCode = GameState.OwnProfile.CountryCode ?? "",
                    Avatar = GameState.OwnProfile.Avatar,
                    AccountSummary = OwnAccountSummary.Current,
                },
            },
            reply => done(reply != null),
            tries: 2
        );
}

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

    public void Read(Action<ReadTournamentTotalsResponse?> done) =>
        TournamentPoints.SendReports(() =>
            SendRequest(new() { UserId = GameState.PlayerId, RowCount = RowCount }, done, tries: 2)
        );
}

public partial class GameRequests
{
    public static ReadTournamentConfigBehaviour ReadTournamentConfig =>
        GetOrAddBehaviour<ReadTournamentConfigBehaviour>();
    public static JoinTournamentBehaviour JoinTournament => GetOrAddBehaviour<JoinTournamentBehaviour>();
    public static ReadTournamentRankingBehaviour ReadTournamentRanking =>
        GetOrAddBehaviour<ReadTournamentRankingBehaviour>();
    public static ReportTournamentWaveBehaviour ReportTournamentWave =>
        GetOrAddBehaviour<ReportTournamentWaveBehaviour>();
    public static ReportTournamentPointsBehaviour ReportTournamentPoints =>
        GetOrAddBehaviour<ReportTournamentPointsBehaviour>();
    public static ReadAllTimeRankingBehaviour ReadAllTimeRanking => GetOrAddBehaviour<ReadAllTimeRankingBehaviour>();
}

/// <summary>Result of a tournament battle. It is stored until the server has received it.</summary>
/// <param name="Time">Duration of the battle.</param>
readonly record struct TournamentReport(string Date, string Start, int League, int Wave, string Time)
{
    const string WaitingReportKey = "TOURWAIT";

    /// <summary>Stores a report, unless a better one for the same tournament is still waiting.</summary>
    public static void Store(TournamentReport report)
    {
        if (Parse(SaveData.GetString(WaitingReportKey)) is { } waiting)
        {
            bool isSameTournament =
                waiting.Date == report.Date && waiting.Start == report.Start && waiting.League == report.League;
            if (isSameTournament && waiting.Wave > report.Wave)
                return;
        }
        SaveData.SetString(
            WaitingReportKey,
            string.Create(
                System.Globalization.CultureInfo.InvariantCulture,
                $"{report.Date} {report.Start} {report.League} {report.Wave} {report.Time}"
            )
        );
    }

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

    static TournamentReport? Parse(string stored)
    {
        if (stored.Split(' ') is not [var date, var start, var leagueText, var waveText, var time])
            return null;
        if (!int.TryParse(leagueText, out int league) || !int.TryParse(waveText, out int wave))
            return null;
        return new(date, start, league, wave, time);
    }
}
