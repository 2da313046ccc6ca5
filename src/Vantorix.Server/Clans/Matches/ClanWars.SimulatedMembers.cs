namespace Vantorix.Server;

/// <summary>Simulated members in a battle: who of them is online, and how they do against each other.</summary>
sealed partial class ClanWars
{
    const long Round = 5 * Minute;
    const long Visit = 10 * Minute;

    /// <summary>At least this many simulated members are online during a battle.</summary>
    const int MinSimulatedOnline = 3;

    /// <summary>Enough for the turns of all players if nobody else comes.</summary>
    const int Helpers = 12;

    public SimulatedPlayer? FindRival(string id) => rivals.Find(id);

    /// <summary>
    /// Chooses helpers for each side that has few simulated members. They are about as strong as their opponents.
    /// </summary>
    void FindHelpers(ClanWar war, Clan one, Clan other)
    {
        HashSet<string> taken = [.. one.members, .. other.members];
        foreach (
            (ClanWar.Side side, Clan own, Clan opponents) in new[]
            {
                (war.sides[0], one, other),
                (war.sides[1], other, one),
            }
        )
        {
            if (own.members.Count(SimulatedPlayer.IsSimulated) >= MinSimulatedOnline)
                continue;
            int level = (int)
                opponents
                    .members.Select(id => rivals.Find(id)?.Card.c ?? store.Find<UserScore>(id)?.c ?? 1)
                    .DefaultIfEmpty(1)
                    .Average();
            side.helpers =
            [
                .. rivals
                    .Near(level, taken.Count + Helpers, war.id)
                    .Select(static rival => rival.Id)
                    .Where(taken.Add)
                    .Take(Helpers),
            ];
        }
    }

    /// <summary>Returns the next few helpers who have turns left.</summary>
    public IEnumerable<SimulatedPlayer> HelpersOf(ClanWar war, int clan) =>
        war.sides[war.SideOf(clan)]
            .helpers.Select(rivals.Find)
            .OfType<SimulatedPlayer>()
            .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns && !IsFighting(rival.Id))
            .Take(MinSimulatedOnline);

    /// <summary>
    /// Returns the clan for which he fights in this battle; 0 if he has no part in it, or not any more.
    /// </summary>
    public int ClanOf(ClanWar war, string id)
    {
        int clan = book.Mate(id).member.clanId;
        return war.SideOf(clan) >= 0 ? clan : Array.Find(war.sides, side => side.helpers.Contains(id))?.clan ?? 0;
    }

    public bool IsMember(ClanWar war, string id) => war.SideOf(book.Mate(id).member.clanId) >= 0;

    /// <summary>Also works for players without a clan.</summary>
    public MemberInfo CardOf(string id) =>
        rivals.Find(id) is { } rival
            ? new()
            {
                userId = id,
                name = rival.Name,
                avaOff = rival.Card.offlineAvatar,
            }
            : book.Mate(id).member;

    /// <summary>
    /// Returns the simulated members who are online. If they are too few, the most eager ones join them.
    /// </summary>
    public HashSet<string> OnlineSimulatedMembers(ClanWar war, int clan)
    {
        int visit = (int)(book.Now / Visit);
        SimulatedPlayer[] eager =
        [
            .. (book.Find(clan)?.members ?? [])
                .Where(SimulatedPlayer.IsSimulated)
                .Select(rivals.Find)
                .OfType<SimulatedPlayer>()
                .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns && !IsFighting(rival.Id))
                .OrderByDescending(rival => rival.IsOnline(clock.UtcNow))
                .ThenBy(rival => rival.Chance("front", visit)),
        ];
        return
        [
            .. eager
                .Where((rival, place) => place < MinSimulatedOnline || rival.IsOnline(clock.UtcNow))
                .Select(static rival => rival.Id),
        ];
    }

    /// <summary>
    /// Adds a fight between two simulated members for every five minutes of the battle, if both clans have some.
    /// Catches up on rounds during which nobody was watching. Returns whether there are new fights.
    /// </summary>
    bool AddSimulatedFights(ClanWar war)
    {
        int due = (int)((Math.Min(book.Now, war.end) - war.begin) / Round);
        int before = war.fights.Count;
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

    SimulatedPlayer? Next(ClanWar war, int side) =>
        (book.Find(war.sides[side].clan)?.members ?? [])
            .Where(SimulatedPlayer.IsSimulated)
            .Select(rivals.Find)
            .OfType<SimulatedPlayer>()
            .Where(rival => war.FightsOf(rival.Id) < ClanMatchRules.Turns - 1 && !IsFighting(rival.Id))
            .MinBy(rival => rival.Chance(war.id, war.rounds));

    static ClanPvPHistory CardOf(ClanWar war, SimulatedPlayer one, SimulatedPlayer other) =>
        new()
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
