namespace Vantorix.Server;

/// <summary>Simulated members in a battle: who of them is online, and how they do against each other.</summary>
sealed partial class ClanWars
{
    const long Round = 5 * Minute;
    const long Visit = 10 * Minute;

    /// <summary>At least this many simulated members are online during a battle.</summary>
    const int MinSimulatedOnline = 3;

    /// <summary>Enough for the turns of all players if nobody else comes.</summary>
    const int MaxHelpers = 12;

    public SimulatedPlayer? FindSimulatedPlayer(string id) => simulatedPlayers.Find(id);

    /// <summary>
    /// Chooses helpers for each side that has few simulated members. They are about as strong as their opponents.
    /// </summary>
    void FindHelpers(ClanWar war, Clan first, Clan second)
    {
        HashSet<string> taken = [.. first.members, .. second.members];
        FindHelpers(war, war.sides[0], first, second, taken);
        FindHelpers(war, war.sides[1], second, first, taken);
    }

    /// <param name="taken">Players who fight in this battle already. The helpers are added to them.</param>
    void FindHelpers(ClanWar war, ClanWar.Side side, Clan clan, Clan opponents, HashSet<string> taken)
    {
        if (clan.members.Count(SimulatedPlayer.IsSimulated) >= MinSimulatedOnline)
            return;
        int LevelOf(string id) => simulatedPlayers.Find(id)?.Card.c ?? store.Find<UserScore>(id)?.c ?? 1;
        int level = (int)opponents.members.Select(LevelOf).DefaultIfEmpty(1).Average();
        IEnumerable<SimulatedPlayer> candidates = simulatedPlayers.Near(level, taken.Count + MaxHelpers, war.id);
        side.helpers = [.. candidates.Select(static helper => helper.Id).Where(taken.Add).Take(MaxHelpers)];
    }

    /// <summary>Returns the next few helpers who have turns left.</summary>
    public IEnumerable<SimulatedPlayer> HelpersOf(ClanWar war, int clan) =>
        war.sides[war.SideOf(clan)]
            .helpers.Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>()
            .Where(helper => war.FightsOf(helper.Id) < ClanMatchRules.Turns && !IsFighting(helper.Id))
            .Take(MinSimulatedOnline);

    /// <summary>
    /// Returns the clan for which he fights in this battle; 0 if he has no part in it, or not any more.
    /// </summary>
    public int ClanOf(ClanWar war, string id)
    {
        int clan = book.GetMate(id).member.clanId;
        if (war.SideOf(clan) >= 0)
            return clan;
        ClanWar.Side? helpedSide = Array.Find(war.sides, side => side.helpers.Contains(id));
        return helpedSide?.clan ?? 0;
    }

    public bool IsMember(ClanWar war, string id) => war.SideOf(book.GetMate(id).member.clanId) >= 0;

    /// <summary>Also works for players without a clan.</summary>
    public MemberInfo CardOf(string id) =>
        simulatedPlayers.Find(id) is { } simulated
            ? new()
            {
                userId = id,
                name = simulated.Name,
                avaOff = simulated.Card.offlineAvatar,
            }
            : book.GetMate(id).member;

    /// <summary>
    /// Returns the simulated members who are online. If they are too few, the most eager ones join them.
    /// </summary>
    public HashSet<string> OnlineSimulatedMembers(ClanWar war, int clan)
    {
        int visit = (int)(book.Now / Visit);
        IEnumerable<SimulatedPlayer> members = SimulatedMembersOf(clan)
            .Where(member => war.FightsOf(member.Id) < ClanMatchRules.Turns && !IsFighting(member.Id))
            .OrderByDescending(member => member.IsOnline(clock.UtcNow))
            .ThenBy(member => member.Chance("front", visit));
        return
        [
            .. members
                .Where((member, index) => index < MinSimulatedOnline || member.IsOnline(clock.UtcNow))
                .Select(static member => member.Id),
        ];
    }

    IEnumerable<SimulatedPlayer> SimulatedMembersOf(int clan) =>
        (book.Find(clan)?.members ?? [])
            .Where(SimulatedPlayer.IsSimulated)
            .Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>();

    /// <summary>
    /// Adds a fight between two simulated members for every five minutes of the battle, if both clans have some.
    /// Catches up on rounds during which nobody was watching. Returns whether there are new fights.
    /// </summary>
    bool AddSimulatedFights(ClanWar war)
    {
        int dueRounds = (int)((Math.Min(book.Now, war.end) - war.begin) / Round);
        int fightsBefore = war.fights.Count;
        while (war.rounds < dueRounds)
        {
            war.rounds++;
            if (Next(war, 0) is { } first && Next(war, 1) is { } second)
                Add(war, CardOf(war, first, second));
        }
        return war.fights.Count > fightsBefore;
    }

    /// <summary>
    /// Returns the simulated member who fights in this round, if any. Each keeps his last turn for a real opponent.
    /// </summary>
    SimulatedPlayer? Next(ClanWar war, int side) =>
        SimulatedMembersOf(war.sides[side].clan)
            .Where(member => war.FightsOf(member.Id) < ClanMatchRules.Turns - 1 && !IsFighting(member.Id))
            .MinBy(member => member.Chance(war.id, war.rounds));

    static ClanPvPHistory CardOf(ClanWar war, SimulatedPlayer first, SimulatedPlayer second)
    {
        // Even the weakest has a chance.
        double winChance = (0.3 + first.Skill) / (0.6 + first.Skill + second.Skill);
        return new()
        {
            matchId = war.id,
            clanId = war.sides[0].clan,
            opClanId = war.sides[1].clan,
            userId = first.Id,
            opUserId = second.Id,
            name = first.Name,
            opName = second.Name,
            cp = first.Card.e,
            opCp = second.Card.e,
            avaOff = first.Card.offlineAvatar,
            opAvaOff = second.Card.offlineAvatar,
            win = first.Chance(war.id, -war.rounds) < winChance,
        };
    }
}
