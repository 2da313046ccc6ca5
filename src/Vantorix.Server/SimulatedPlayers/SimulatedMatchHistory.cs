namespace Vantorix.Server;

/// <summary>
/// Match history of simulated players among themselves, so that no player's card has an empty one. It is derived from
/// the date, and both opponents show the same matches.
/// </summary>
static class SimulatedMatchHistory
{
    const int Days = 21;
    const int SlotsADay = 5;
    const int MaxMatches = 50;
    const int FirstHour = 9;
    const int Hours = 14;

    public static List<PvPUserHistory> Of(SimulatedPlayer rival, SimulatedPlayers rivals, DateTime now)
    {
        List<PvPUserHistory> all = [];
        for (int day = 0; day < Days; day++)
        {
            for (int slot = SlotsADay - 1; slot >= 0 && all.Count < MaxMatches; slot--)
            {
                DateTime date = now.Date.AddDays(-day);
                // This pairing is symmetric: each of the two gets the other as his opponent.
                int other = rival.Number ^ (1 + (date.DayOfYear * SlotsADay + slot) % 15);
                if (
                    other < rivals.All.Count
                    && SimulateMatch(
                        rivals.All[Math.Min(rival.Number, other)],
                        rivals.All[Math.Max(rival.Number, other)],
                        date,
                        slot
                    )
                        is { } match
                    && match.timestamp < ServerClock.ToMilliseconds(now)
                )
                    all.Add(SeenBy(rival, match));
            }
        }
        return all;
    }

    /// <summary>Returns null if the two did not play at that time.</summary>
    static PvPUserHistory? SimulateMatch(SimulatedPlayer first, SimulatedPlayer second, DateTime date, int slot)
    {
        const int Shortest = 80;
        const int Spread = 200;
        const int SecondsOfWave = 19;
        string key = $"met{date.DayOfYear}/{slot}/{second.Number}";
        if (first.Chance(key) > 0.15 + 0.5 * second.Skill)
            return null;
        int length = Shortest + (int)(Spread * first.Chance(key, 1));
        int wave = 1 + length / SecondsOfWave;
        int behind = (int)(3 * first.Chance(key, 2));
        bool isFirst = first.Chance(key, 3) < 0.52;
        (SimulatedPlayer winner, SimulatedPlayer loser) = isFirst ? (first, second) : (second, first);
        return new()
        {
            pvpId = key,
            pvpType = PVPType.PvP1vs1,
            playTime = length,
            timestamp = ServerClock.ToMilliseconds(
                date.AddHours(FirstHour + Hours * (slot + first.Chance(key, 4)) / SlotsADay)
            ),
            flyers =
            [
                Flyer(winner, wave, 12, 0, hasWon: true),
                Flyer(loser, Math.Max(1, wave - behind), 5, 1, hasWon: false),
            ],
        };
    }

    static MatchFlyer Flyer(SimulatedPlayer rival, int wave, int second, int side, bool hasWon) =>
        new()
        {
            id = rival.Id,
            name = rival.Name,
            face = rival.Card.offlineAvatar,
            country = rival.Card.idCountry,
            userLevel = rival.Card.userLv,
            power = rival.Card.e,
            ship = Math.Max(1, rival.Card.fvShip),
            side = side,
            wave = wave,
            second = second,
            hasWon = hasWon,
        };

    static PvPUserHistory SeenBy(SimulatedPlayer rival, PvPUserHistory match)
    {
        const int Win = 20;
        const int Loss = 15;
        const int OfBadge = 4;
        const int OfBadgeLost = 3;
        int badge = (int)MatchLevels.BadgeOf(rival.Card.pvpPoint) - 1;
        int more = match.playTime % 7 - 3;
        bool hasWon = match.flyers[0].id == rival.Id;
        (match.outcome, match.change) = hasWon
            ? (MatchOutcome.Won, Win + OfBadge * badge + more)
            : (MatchOutcome.Lost, more - Loss - OfBadgeLost * badge);
        return match;
    }
}
