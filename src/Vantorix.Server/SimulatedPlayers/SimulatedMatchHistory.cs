namespace Vantorix.Server;

/// <summary>
/// Matches of simulated players among themselves, so that no player's card has an empty history. They are not stored,
/// but calculated from the date, so that both opponents always show the same matches.
/// </summary>
static class SimulatedMatchHistory
{
    const int DayCount = 21;
    const int MaxMatches = 50;
    const int PossibleOpponentCount = 15;

    // In each of these slots, a player has at most one match. Together, they fill the day from 9 to 23 o'clock.
    const int SlotsPerDay = 5;
    const int FirstHour = 9;
    const int HoursPerDay = 14;

    /// <summary>Returns the latest matches of a simulated player, newest first.</summary>
    public static List<MatchHistoryEntry> Create(
        SimulatedPlayer player,
        SimulatedPlayers simulatedPlayers,
        DateTime now
    )
    {
        List<MatchHistoryEntry> matches = [];
        for (int day = 0; day < DayCount; day++)
        {
            for (int slot = SlotsPerDay - 1; slot >= 0 && matches.Count < MaxMatches; slot--)
            {
                DateTime date = now.Date.AddDays(-day);
                int opponentNumber = GetOpponentNumber(player.Number, date, slot);
                if (opponentNumber >= simulatedPlayers.All.Count)
                    continue;
                SimulatedPlayer first = simulatedPlayers.All[Math.Min(player.Number, opponentNumber)];
                SimulatedPlayer second = simulatedPlayers.All[Math.Max(player.Number, opponentNumber)];
                MatchHistoryEntry? match = SimulateMatch(first, second, date, slot);
                if (match != null && match.Timestamp < ServerClock.ToMilliseconds(now))
                    matches.Add(AddOutcome(player, match));
            }
        }
        return matches;
    }

    /// <summary>
    /// Returns the number of the only player whom this one can meet in a slot. Because of the exclusive or, each of the
    /// two gets the other as his opponent.
    /// </summary>
    static int GetOpponentNumber(int playerNumber, DateTime date, int slot) =>
        playerNumber ^ (1 + (date.DayOfYear * SlotsPerDay + slot) % PossibleOpponentCount);

    /// <summary>Returns null if the two did not play at that time. The first one is the stronger player.</summary>
    static MatchHistoryEntry? SimulateMatch(SimulatedPlayer first, SimulatedPlayer second, DateTime date, int slot)
    {
        const int MinSeconds = 80;
        const int SecondsRange = 200;
        const int SecondsPerWave = 19;
        const int MaxWavesBehind = 3;
        const double StrongerWinShare = 0.52;
        const int WinnerSecondsInWave = 12;
        const int LoserSecondsInWave = 5;
        string key = $"met{date.DayOfYear}/{slot}/{second.Number}";
        // Better players play more often.
        double chance = 0.15 + 0.5 * second.Skill;
        if (first.GetStableRandom(key) > chance)
            return null;
        int seconds = MinSeconds + (int)(SecondsRange * first.GetStableRandom(key, 1));
        int wave = 1 + seconds / SecondsPerWave;
        int wavesBehind = (int)(MaxWavesBehind * first.GetStableRandom(key, 2));
        bool hasFirstWon = first.GetStableRandom(key, 3) < StrongerWinShare;
        SimulatedPlayer winner = hasFirstWon ? first : second;
        SimulatedPlayer loser = hasFirstWon ? second : first;
        double hour = FirstHour + HoursPerDay * (slot + first.GetStableRandom(key, 4)) / SlotsPerDay;
        return new()
        {
            MatchId = key,
            Kind = MatchKind.PvP1vs1,
            PlayedSeconds = seconds,
            Timestamp = ServerClock.ToMilliseconds(date.AddHours(hour)),
            Participants =
            [
                CreateParticipant(winner, wave, WinnerSecondsInWave, team: 0, hasWon: true),
                CreateParticipant(loser, Math.Max(1, wave - wavesBehind), LoserSecondsInWave, team: 1, hasWon: false),
            ],
        };
    }

    static MatchParticipant CreateParticipant(
        SimulatedPlayer player,
        int wave,
        int secondsInWave,
        int team,
        bool hasWon
    ) =>
        new()
        {
            PlayerId = player.Id,
            Name = player.Name,
            Avatar = player.Card.Avatar,
            CountryCode = player.Card.CountryCode,
            PlayerLevel = player.Card.PlayerLevel,
            CombatPower = player.Card.CombatPower,
            Ship = Math.Max(1, player.Card.FavouriteShip),
            Team = team,
            LastWave = wave,
            SecondsInLastWave = secondsInWave,
            HasWon = hasWon,
        };

    /// <summary>Adds the outcome of the match for one of the two players.</summary>
    static MatchHistoryEntry AddOutcome(SimulatedPlayer player, MatchHistoryEntry match)
    {
        const int WinPoints = 20;
        const int LossPoints = 15;
        const int WinPointsPerLeague = 4;
        const int LossPointsPerLeague = 3;
        int league = (int)MatchPointLevels.GetLeague(player.Card.MatchPoints) - 1;
        // From -3 to 3, so that not all matches bring the same.
        int variation = match.PlayedSeconds % 7 - 3;
        bool hasWon = match.Participants[0].PlayerId == player.Id;
        match.Outcome = hasWon ? MatchOutcome.Won : MatchOutcome.Lost;
        match.PointChange = hasWon
            ? WinPoints + WinPointsPerLeague * league + variation
            : variation - LossPoints - LossPointsPerLeague * league;
        return match;
    }
}
