using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the leaderboard of this season's best arena runs.</summary>
sealed class ArenaRequests(
    Store store,
    Standings standings,
    SeasonScores seasons,
    SimulatedPlayers simulatedPlayers,
    MatchResults results,
    PlayerCards cards,
    ServerClock clock
) : Requests
{
    const int MaxRows = 100;
    const int ScorePerWin = ArenaRules.Hearts + 1;

    string Board => string.Create(CultureInfo.InvariantCulture, $"arena{seasons.Season.Number}");

    long ScoreOf(SimulatedPlayer rival)
    {
        int wins = rival.ArenaWinsAt(clock.UtcNow, seasons.Season);
        int heartsLeft = 1 + rival.Number % ArenaRules.Hearts;
        return wins > 0 ? ScorePerWin * wins + heartsLeft : 0;
    }

    /// <summary>Accepts a run only if this server has refereed the match that brought its last win.</summary>
    public PushPvPArenaResponse Push(Call call, PushPvPArenaRequest request)
    {
        bool isRefereed = results
            .Read(call.Id)
            .Any(match =>
                match.pvpType == PVPType.PVPArena && match.outcome == MatchOutcome.Won && match.wins == request.win
            );
        if (!isRefereed)
            throw new Refusal(ReplyStatus.Refused);
        int heartsLeft = Math.Clamp(request.lose, 0, ArenaRules.Hearts);
        int score = ScorePerWin * request.win + heartsLeft;
        if (score > (store.ScoreOf(Board, call.Id) ?? 0))
            store.SetScore(Board, call.Id, score);
        return new();
    }

    public ReadTopPvPArenaResponse Top(Call call, ReadTopPvPArenaRequest request)
    {
        int place = standings.PlaceOf(Board, call.Id, ScoreOf);
        return new()
        {
            records = [.. standings.Top(Board, Math.Clamp(request.size, 1, MaxRows), ScoreOf).Select(RecordOf)],
            rank = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            mine = store.ScoreOf(Board, call.Id) is { } own ? RecordOf(new(call.Id, own)) : null,
        };
    }

    PvPArenaRecord RecordOf(Place row)
    {
        UserScore? card = simulatedPlayers.Find(row.Id)?.Card ?? cards.Find(row.Id);
        return new()
        {
            userId = row.Id,
            nickname = card?.n ?? store.Find<MatchPlayer>(row.Id)?.Card.nickname ?? "",
            countryCode = card?.idCountry ?? "",
            clanName = card?.clanName ?? "",
            clanAvatar = card?.clanAvatar ?? -1,
            vip = card?.vip ?? 0,
            avaOff = card?.offlineAvatar ?? 0,
            userLv = card?.userLv ?? 1,
            cp = card?.e ?? 0,
            win = (int)(row.Score / ScorePerWin),
            lose = (int)(row.Score % ScorePerWin),
        };
    }
}
