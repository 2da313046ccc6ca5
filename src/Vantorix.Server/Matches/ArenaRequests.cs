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
) : RequestGroup
{
    const int MaxRows = 100;

    /// <summary>
    /// A score holds the wins and the hearts that were left. One more win always counts more than any number of hearts.
    /// </summary>
    const int ScorePerWin = ArenaRules.HeartCount + 1;

    string Board => string.Create(CultureInfo.InvariantCulture, $"arena{seasons.Season.Number}");

    /// <summary>Accepts a run only if this server has refereed the match that brought its last win.</summary>
    public PushArenaRunResponse SubmitRun(Call call, PushArenaRunRequest request)
    {
        bool isRefereed = results
            .Read(call.PlayerId)
            .Any(match =>
                match.Kind == MatchKind.PVPArena && match.Outcome == MatchOutcome.Won && match.ArenaWins == request.Wins
            );
        if (!isRefereed)
            throw new Refusal(ReplyStatus.Refused);
        int heartsLeft = Math.Clamp(request.HeartsLeft, 0, ArenaRules.HeartCount);
        int score = ScorePerWin * request.Wins + heartsLeft;
        if (score > (store.ScoreOf(Board, call.PlayerId) ?? 0))
            store.SetScore(Board, call.PlayerId, score);
        return new();
    }

    public ReadTopArenaRunsResponse ReadTop(Call call, ReadTopArenaRunsRequest request)
    {
        int place = standings.PlaceOf(Board, call.PlayerId, ScoreOf);
        return new()
        {
            Records = [.. standings.Top(Board, Math.Clamp(request.RowCount, 1, MaxRows), ScoreOf).Select(RecordOf)],
            OwnPlace = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            OwnBestRun = store.ScoreOf(Board, call.PlayerId) is { } own ? RecordOf(new(call.PlayerId, own)) : null,
        };
    }

    long ScoreOf(SimulatedPlayer rival)
    {
        int wins = rival.ArenaWinsAt(clock.UtcNow, seasons.Season);
        int heartsLeft = 1 + rival.Number % ArenaRules.HeartCount;
        return wins > 0 ? ScorePerWin * wins + heartsLeft : 0;
    }

    ArenaRunScore RecordOf(Place row)
    {
        PlayerScore? card = simulatedPlayers.Find(row.Id)?.Card ?? cards.Find(row.Id);
        return new()
        {
            UserId = row.Id,
            PlayerName = card?.Name ?? store.Find<MatchPlayer>(row.Id)?.Score.PlayerName ?? "",
            CountryCode = card?.CountryCode ?? "",
            ClanName = card?.ClanName ?? "",
            ClanEmblem = card?.ClanEmblem ?? -1,
            VipLevel = card?.VipLevel ?? 0,
            Avatar = card?.Avatar ?? 0,
            PlayerLevel = card?.PlayerLevel ?? 1,
            CombatPower = card?.CombatPower ?? 0,
            Wins = (int)(row.Score / ScorePerWin),
            HeartsLeft = (int)(row.Score % ScorePerWin),
        };
    }
}
