namespace Vantorix.Server;

/// <summary>
/// Match history of simulated players among themselves, so that no player's card has an empty one. It is derived from
/// the date, and both opponents show the same matches.
/// </summary>
static class SimulatedMatchHistory
{
    const int Days = 21;
    const int SlotsPerDay = 5;
    const int MaxMatches = 50;
    const int PossibleOpponents = 15;
    const int FirstHour = 9;
    const int Hours = 14;

    public static List<MatchHistoryEntry> Create(
        SimulatedPlayer player,
        SimulatedPlayers simulatedPlayers,
        DateTime now
    )
    {
        List<MatchHistoryEntry> all = [];
        for (int day = 0; day < Days; day++)
        {
            for (int slot = SlotsPerDay - 1; slot >= 0 && all.Count < MaxMatches; slot--)
            {
                DateTime date = now.Date.AddDays(-day);
                // This pairing is symmetric: each of the two gets the other as his opponent.
                int opponent = player.Number ^ (1 + (date.DayOfYear * SlotsPerDay + slot) % PossibleOpponents);
                if (opponent >= simulatedPlayers.All.Count)
                    continue;
                SimulatedPlayer first = simulatedPlayers.All[Math.Min(player.Number, opponent)];
                SimulatedPlayer second = simulatedPlayers.All[Math.Max(player.Number, opponent)];
                MatchHistoryEntry? match = SimulateMatch(first, second, date, slot);
                if (match != null && match.Timestamp < ServerClock.ToMilliseconds(now))
                    all.Add(SeenBy(player, match));
            }
        }
        return all;
    }

    /// <summary>Returns null if the two did not play at that time.</summary>
    static MatchHistoryEntry? SimulateMatch(SimulatedPlayer first, SimulatedPlayer second, DateTime date, int slot)
    {
        const int MinSeconds = 80;
        const int SecondsRange = 200;
        const int SecondsPerWave = 19;
        string key = $"met{date.DayOfYear}/{slot}/{second.Number}";
        if (first.StableRandom(key) > 0.15 + 0.5 * second.Skill)
            return null;
        int seconds = MinSeconds + (int)(SecondsRange * first.StableRandom(key, 1));
        int wave = 1 + seconds / SecondsPerWave;
        int wavesBehind = (int)(3 * first.StableRandom(key, 2));
        bool hasFirstWon = first.StableRandom(key, 3) < 0.52;
        (SimulatedPlayer winner, SimulatedPlayer loser) = hasFirstWon ? (first, second) : (second, first);
        return new()
        {
            MatchId = key,
            Kind = MatchKind.PvP1vs1,
            PlayedSeconds = seconds,
            Timestamp = ServerClock.ToMilliseconds(
                date.AddHours(FirstHour + Hours * (slot + first.StableRandom(key, 4)) / SlotsPerDay)
            ),
            Participants =
            [
                CreateParticipant(winner, wave, second: 12, side: 0, hasWon: true),
                CreateParticipant(loser, Math.Max(1, wave - wavesBehind), second: 5, side: 1, hasWon: false),
            ],
        };
    }

    static MatchParticipant CreateParticipant(SimulatedPlayer player, int wave, int second, int side, bool hasWon) =>
        new()
        {
            PlayerId = player.Id,
            Name = player.Name,
            Avatar = player.Card.Avatar,
            Country = player.Card.CountryCode,
            PlayerLevel = player.Card.PlayerLevel,
            CombatPower = player.Card.CombatPower,
            Ship = Math.Max(1, player.Card.FavouriteShip),
            Team = side,
            LastWave = wave,
            SecondsInLastWave = second,
            HasWon = hasWon,
        };

    static MatchHistoryEntry SeenBy(SimulatedPlayer player, MatchHistoryEntry match)
    {
        const int WinPoints = 20;
        const int LossPoints = 15;
        const int WinPointsPerBadge = 4;
        const int LossPointsPerBadge = 3;
        int badge = (int)MatchPointLevels.BadgeOf(player.Card.MatchPoints) - 1;
        int variation = match.PlayedSeconds % 7 - 3;
        bool hasWon = match.Participants[0].PlayerId == player.Id;
        match.Outcome = hasWon ? MatchOutcome.Won : MatchOutcome.Lost;
        match.PointChange = hasWon
            ? WinPoints + WinPointsPerBadge * badge + variation
            : variation - LossPoints - LossPointsPerBadge * badge;
        return match;
    }
}
