namespace Vantorix.Server;

/// <summary>Made-up members in a battle: when they are here, and how they fare among themselves.</summary>
sealed partial class ClanWars
{
    const long Round = 5 * Minute, Visit = 10 * Minute;

    /// <summary>Whenever a battle goes on, at least so many of them look in.</summary>
    const int Fewest = 3;

    /// <summary>Enough for everybody's turns where nobody else comes.</summary>
    const int Helpers = 12;

    public Rival? FindRival(string id) => rivals.Find(id);

    /// <summary>For each side, of about the strength of those whom they will meet.</summary>
    void FindHelpers(ClanWar war, Clan one, Clan other)
    {
        HashSet<string> taken = [.. one.members, .. other.members];
        foreach ((ClanWar.Side side, Clan own, Clan opponents) in new[] { (war.sides[0], one, other), (war.sides[1], other, one) })
        {
            if (own.members.Count(Rival.IsOne) >= Fewest)
                continue;
            int level = (int)opponents.members.Select(id => rivals.Find(id)?.Card.c ?? store.Find<UserScore>(id)?.c ?? 1).DefaultIfEmpty(1).Average();
            side.helpers = [.. rivals.Near(level, taken.Count + Helpers, war.id).Select(static rival => rival.Id).Where(taken.Add).Take(Helpers)];
        }
    }

    /// <summary>The next ones who have turns left.</summary>
    public IEnumerable<Rival> HelpersOf(ClanWar war, int clan) => war.sides[war.SideOf(clan)].helpers.Select(rivals.Find).OfType<Rival>()
        .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns && !IsFighting(rival.Id)).Take(Fewest);

    /// <summary>For whom he flies in this battle: 0 for who has no part in it, or none any more.</summary>
    public int ClanOf(ClanWar war, string id)
    {
        int clan = book.Mate(id).member.clanId;
        return war.SideOf(clan) >= 0 ? clan : Array.Find(war.sides, side => side.helpers.Contains(id))?.clan ?? 0;
    }

    public bool IsMember(ClanWar war, string id) => war.SideOf(book.Mate(id).member.clanId) >= 0;

    /// <summary>Also of somebody who is in no clan.</summary>
    public MemberInfo CardOf(string id) => rivals.Find(id) is { } rival ? new() { userId = id, name = rival.Name, avaOff = rival.Card.offlineAvatar } : book.Mate(id).member;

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
