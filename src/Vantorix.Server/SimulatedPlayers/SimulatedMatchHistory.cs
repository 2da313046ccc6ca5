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
                // The lower number belongs to the stronger player.
                SimulatedPlayer stronger = simulatedPlayers.All[Math.Min(player.Number, opponentNumber)];
                SimulatedPlayer weaker = simulatedPlayers.All[Math.Max(player.Number, opponentNumber)];
                MatchHistoryEntry? match = SimulateMatch(stronger, weaker, date, slot);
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

    /// <summary>Returns null if the two did not play at that time.</summary>
    static MatchHistoryEntry? SimulateMatch(SimulatedPlayer stronger, SimulatedPlayer weaker, DateTime date, int slot)
    {
        const double StrongerWinShare = 0.52;
        const int SecondsPerWave = 19;
        string key = $"met{date.DayOfYear}/{slot}/{weaker.Number}";
        // Better players play more often.
        double chance = 0.15 + 0.5 * weaker.Skill;
        if (stronger.GetStableRandom(key) > chance)
            return null;
        // From 80 to 280 seconds.
        int seconds = 80 + (int)(200 * stronger.GetStableRandom(key, 1));
        int winnerWave = 1 + seconds / SecondsPerWave;
        // The loser is up to two waves behind.
        int loserWave = Math.Max(1, winnerWave - (int)(3 * stronger.GetStableRandom(key, 2)));
        bool hasStrongerWon = stronger.GetStableRandom(key, 3) < StrongerWinShare;
        SimulatedPlayer winner = hasStrongerWon ? stronger : weaker;
        SimulatedPlayer loser = hasStrongerWon ? weaker : stronger;
        double hour = FirstHour + HoursPerDay * (slot + stronger.GetStableRandom(key, 4)) / SlotsPerDay;
        return new()
        {
            MatchId = key,
            Kind = MatchKind.PvP1vs1,
            PlayedSeconds = seconds,
            Timestamp = ServerClock.ToMilliseconds(date.AddHours(hour)),
            Participants =
            [
                CreateParticipant(winner, winnerWave, hasWon: true),
                CreateParticipant(loser, loserWave, hasWon: false),
            ],
        };
    }

    static MatchParticipant CreateParticipant(SimulatedPlayer player, int wave, bool hasWon) =>
        new()
        {
            PlayerId = player.Id,
            Name = player.Name,
            Avatar = player.Card.Avatar,
            CountryCode = player.Card.CountryCode,
            PlayerLevel = player.Card.PlayerLevel,
            CombatPower = player.Card.CombatPower,
            Ship = Math.Max(1, player.Card.FavouriteShip),
            Team = hasWon ? 0 : 1,
            LastWave = wave,
            SecondsInLastWave = hasWon ? 12 : 5,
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
        bool hasWon = match.Participants.Exists(participant => participant.PlayerId == player.Id && participant.HasWon);
        match.Outcome = hasWon ? MatchOutcome.Won : MatchOutcome.Lost;
        match.PointChange = hasWon
            ? WinPoints + WinPointsPerLeague * league + variation
            : variation - LossPoints - LossPointsPerLeague * league;
        return match;
    }
}
