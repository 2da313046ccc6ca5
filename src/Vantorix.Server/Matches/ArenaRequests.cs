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

    string Board => string.Create(CultureInfo.InvariantCulture, $"arena{seasons.UpdateAndGetSeason().Number}");

    const int ScorePerWin = ArenaRules.HeartCount + 1;

    /// <summary>
    /// Combines the result of a run into the number by which the leaderboard is sorted. One more win counts more than
    /// any number of hearts.
    /// </summary>
    static int CombineScore(int wins, int heartsLeft) => ScorePerWin * wins + heartsLeft;

    static (int Wins, int HeartsLeft) SplitScore(long score) =>
        ((int)(score / ScorePerWin), (int)(score % ScorePerWin));

    /// <summary>Accepts a run only if this server has refereed the match that brought its last win.</summary>
    public ReportArenaRunResponse ReportRun(Sender sender, ReportArenaRunRequest request)
    {
        bool isRefereed = results
            .GetHistory(sender.PlayerId)
            .Any(match =>
                match.Kind == MatchKind.Arena && match.Outcome == MatchOutcome.Won && match.ArenaWins == request.Wins
            );
        if (!isRefereed)
            throw new Refusal(ReplyStatus.Refused);
        int score = CombineScore(request.Wins, Math.Clamp(request.HeartsLeft, 0, ArenaRules.HeartCount));
        if (score > (store.FindScore(Board, sender.PlayerId) ?? 0))
            store.SetScore(Board, sender.PlayerId, score);
        return new();
    }

    public ReadArenaLeaderboardResponse ReadLeaderboard(Sender sender, ReadArenaLeaderboardRequest request)
    {
        int place = standings.GetPlace(Board, sender.PlayerId, GetSimulatedScore);
        return new()
        {
            Rows =
            [
                .. standings
                    .GetTopPlaces(Board, Math.Clamp(request.RowCount, 1, MaxRows), GetSimulatedScore)
                    .Select(CreateRow),
            ],
            OwnPlace = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            OwnBestRun = store.FindScore(Board, sender.PlayerId) is { } ownScore
                ? CreateRow(new(sender.PlayerId, ownScore))
                : null,
        };
    }

    long GetSimulatedScore(SimulatedPlayer simulated)
    {
        int wins = simulated.GetArenaWins(clock.UtcNow, seasons.UpdateAndGetSeason());
        // Any number will do, as long as it is always the same for this player.
        int heartsLeft = 1 + simulated.Number % ArenaRules.HeartCount;
        return wins > 0 ? CombineScore(wins, heartsLeft) : 0;
    }

    ArenaRunScore CreateRow(Place place)
    {
        PlayerCard? card = simulatedPlayers.Find(place.Id)?.Card ?? cards.Find(place.Id);
        (int wins, int heartsLeft) = SplitScore(place.Score);
        return new()
        {
            PlayerId = place.Id,
            Name = card?.Name ?? store.Find<MatchPlayer>(place.Id)?.Score.Name ?? "",
            CountryCode = card?.CountryCode ?? "",
            ClanName = card?.ClanName ?? "",
            ClanEmblem = card?.ClanEmblem ?? -1,
            VipLevel = card?.VipLevel ?? 0,
            Avatar = card?.Avatar ?? 0,
            PlayerLevel = card?.PlayerLevel ?? 1,
            CombatPower = card?.CombatPower ?? 0,
            Wins = wins,
            HeartsLeft = heartsLeft,
        };
    }
}
