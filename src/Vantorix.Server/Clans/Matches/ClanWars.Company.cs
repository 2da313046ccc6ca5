namespace Vantorix.Server;

/// <summary>Made-up members in a battle: when they are here, and how they fare among themselves.</summary>
sealed partial class ClanWars
{
    const long Round = 5 * Minute, Visit = 10 * Minute;

    /// <summary>Whenever a battle goes on, at least so many of them look in.</summary>
    const int Fewest = 3;

    public Rival? FindRival(string id) => rivals.Find(id);

    /// <summary>Those who are in the game now, and the most eager ones where that would be too few.</summary>
    public HashSet<string> RivalsHere(ClanWar war, int clan)
    {
        int visit = (int)(book.Now / Visit);
        Rival[] eager = [.. (book.Find(clan)?.members ?? []).Where(Rival.IsOne).Select(rivals.Find).OfType<Rival>()
            .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns && !IsFighting(rival.Id)).OrderByDescending(rival => rival.IsHere(clock.UtcNow)).ThenBy(rival => rival.Chance("front", visit))];
        return [.. eager.Where((rival, place) => place < Fewest || rival.IsHere(clock.UtcNow)).Select(static rival => rival.Id)];
    }

    /// <summary>Every five minutes two of them have flown, if both clans have some. It does not matter who was watching.</summary>
    bool FightAmongRivals(ClanWar war)
    {
        int due = (int)((Math.Min(book.Now, war.end) - war.begin) / Round), before = war.fights.Count;
        if (war.rounds >= due)
            return false;
        while (war.rounds < due)
        {
            war.rounds++;
            if (Next(war, 0) is { } one && Next(war, 1) is { } other)
                Add(war, CardOf(war, one, other));
        }
        return war.fights.Count > before;
    }

    Rival? Next(ClanWar war, int side) => (book.Find(war.sides[side].clan)?.members ?? []).Where(Rival.IsOne).Select(rivals.Find).OfType<Rival>()
        .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns - 1 && !IsFighting(rival.Id)).MinBy(rival => rival.Chance(war.id, war.rounds));

    static ClanPvPHistory CardOf(ClanWar war, Rival one, Rival other) => new()
    {
        matchId = war.id,
        clanId = war.sides[0].clan,
        opClanId = war.sides[1].clan,
        userId = one.Id,
        opUserId = other.Id,
        name = one.Name,
        opName = other.Name,
        cp = one.Card.e,
        opCp = other.Card.e,
        avaOff = one.Card.offlineAvatar,
        opAvaOff = other.Card.offlineAvatar,
        win = one.Chance(war.id, -war.rounds) < (0.3 + one.Skill) / (0.6 + one.Skill + other.Skill),
    };
}
