namespace Vantorix.Game;

public sealed class ReadTournamentConfigBehaviour
    : RequestBehaviour<ReadTournamentConfigRequest, ReadTournamentConfigResponse>
{
    const int Version = 3;

    public void ReadConfig(int league, int viewed, Action<ReadTournamentConfigResponse?> done) =>
        SendRequest(
            new()
            {
                league = league,
                viewLeague = viewed == league ? -1 : viewed,
                version = Version,
            },
            reply => done(reply?.config == null || reply.rankRewards == null ? null : reply),
            tries: 2
        );
}

/// <summary>Base of requests about one tournament.</summary>
public abstract class TournamentBehaviour<Req, Resp> : RequestBehaviour<Req, Resp>
    where Req : TournamentRequest
    where Resp : BaseResponse
{
    private protected void Ask(TournamentTimeInfo slot, int league, Req request, Action<Resp?> done)
    {
        request.date = slot.Date;
        request.start = slot.StartTime;
        request.league = league;
        SendRequest(request, reply => done(reply is { status: ReplyStatus.Ok } ? reply : null));
    }
}

public sealed class PlayTournamentBehaviour : TournamentBehaviour<PlayTournamentRequest, PlayTournamentResponse>
{
    public void Play(TournamentTimeInfo slot, int league, int fee, Action<bool> done) =>
        Ask(slot, league, new() { gold = fee }, reply => done(reply != null));
}

public sealed class ReadTournamentDetailBehaviour
    : TournamentBehaviour<ReadTournamentDetailRequest, ReadTournamentDetailResponse>
{
    const int Rows = 100;

    public void ReadDetail(TournamentTimeInfo slot, int league, Action<TournamentDetail?> done) =>
        Ask(slot, league, new() { size = Rows }, reply => done(reply?.detail));
}

public sealed class UpdateTopTournamentBehaviour
    : RequestBehaviour<UpdateTopTournamentRequest, UpdateTopTournamentResponse>
{
    const int Rows = 10;

    /// <summary>
    /// Calls back with true once the server has received the report, whether or not it has accepted it.
    /// </summary>
    internal void UpdateTournament(TournamentReport report, Action<bool> done) =>
        SendRequest(
            new()
            {
                date = report.Date,
                start = report.Start,
                league = report.League,
                size = Rows,
                score = new()
                {
                    wave = report.Wave,
                    maTime = report.Time,
                    nickname = TournamentHandler.MyName,
                    countryCode = GAMESTATE.Us.idCountry ?? "",
                    ava = GAMESTATE.Us.offlineAvatar,
                    uf = Footprint.Current,
                },
            },
            reply => done(reply != null),
            tries: 2
        );
}

public sealed class UpdateTopAllTournamentBehaviour
    : RequestBehaviour<UpdateTopAllTournamentRequest, UpdateTopAllTournamentResponse>
{
    /// <summary>Calls back with true once the server has received the report.</summary>
    public void UpdateScore(UpdateTopAllTournamentRequest report, Action<bool> done) =>
        SendRequest(report, reply => done(reply != null));
}

public sealed class ReadTopAllTournamentBehaviour
    : RequestBehaviour<ReadTopAllTournamentRequest, ReadTopAllTournamentResponse>
{
    const int Rows = 100;

    public void ReadTopAll(Action<ReadTopAllTournamentResponse?> done) =>
        TournamentPoints.SendReports(() =>
            SendRequest(new() { userId = GAMESTATE.user_id, size = Rows }, done, tries: 2)
        );
}

public partial class GameRequests
{
    public static ReadTournamentConfigBehaviour ReadTournamentConfig => Sender<ReadTournamentConfigBehaviour>();
    public static PlayTournamentBehaviour PlayTournament => Sender<PlayTournamentBehaviour>();
    public static ReadTournamentDetailBehaviour ReadTournamentDetail => Sender<ReadTournamentDetailBehaviour>();
    public static UpdateTopTournamentBehaviour UpdateTopTournament => Sender<UpdateTopTournamentBehaviour>();
    public static UpdateTopAllTournamentBehaviour UpdateTopAllTournament => Sender<UpdateTopAllTournamentBehaviour>();
    public static ReadTopAllTournamentBehaviour ReadTopAllTournament => Sender<ReadTopAllTournamentBehaviour>();
}

/// <summary>Result of a tournament battle. It is stored until the server has received it.</summary>
readonly record struct TournamentReport(string Date, string Start, int League, int Wave, string Time)
{
    const string Waiting = "TOURWAIT";

    static TournamentReport? Parse(string stored) =>
        stored.Split(' ') is [var date, var start, var league, var wave, var time]
        && int.TryParse(league, out int number)
        && int.TryParse(wave, out int waves)
            ? new(date, start, number, waves, time)
            : null;

    /// <summary>Stores a report, unless a better one for the same tournament is still waiting.</summary>
    public static void Store(TournamentReport report)
    {
        if (
            Parse(MGEncryptedData.GetString(Waiting)) is { } stored
            && (stored.Date, stored.Start, stored.League) == (report.Date, report.Start, report.League)
            && stored.Wave > report.Wave
        )
            return;
        MGEncryptedData.SetString(
            Waiting,
            string.Create(
                System.Globalization.CultureInfo.InvariantCulture,
                $"{report.Date} {report.Start} {report.League} {report.Wave} {report.Time}"
            )
        );
    }

    public static void Send(Action done)
    {
        string stored = MGEncryptedData.GetString(Waiting);
        if (Parse(stored) is not { } report)
        {
            done();
            return;
        }
        GameRequests.UpdateTopTournament.UpdateTournament(
            report,
            isReceived =>
            {
                if (isReceived && MGEncryptedData.GetString(Waiting) == stored)
                    MGEncryptedData.SetString(Waiting, "");
                done();
            }
        );
    }
}
