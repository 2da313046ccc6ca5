namespace Vantorix.Server;

/// <summary>Simulated members in a battle: who of them is online, and how they do against each other.</summary>
sealed partial class ClanBattles
{
    const long SimulatedRoundDuration = 5 * Minute;
    const long OnlineOrderPeriod = 10 * Minute;

    /// <summary>At least this many simulated members are online during a battle.</summary>
    const int MinSimulatedOnline = 3;

    /// <summary>Enough for the turns of all players if nobody else comes.</summary>
    const int MaxHelpers = 12;

    public SimulatedPlayer? FindSimulatedPlayer(string id) => simulatedPlayers.Find(id);

    /// <summary>
    /// Chooses helpers for each side that has few simulated members. They are about as strong as their opponents.
    /// </summary>
    void FindHelpers(ClanBattle war, Clan first, Clan second)
    {
        HashSet<string> taken = [.. first.MemberIds, .. second.MemberIds];
        FindHelpers(war, war.Sides[0], first, second, taken);
        FindHelpers(war, war.Sides[1], second, first, taken);
    }

    /// <param name="taken">Players who fight in this battle already. The helpers are added to them.</param>
    void FindHelpers(ClanBattle war, ClanBattle.Side side, Clan clan, Clan opponents, HashSet<string> taken)
    {
        if (clan.MemberIds.Count(SimulatedPlayer.IsSimulated) >= MinSimulatedOnline)
            return;
        int LevelOf(string id) =>
            simulatedPlayers.Find(id)?.Card.CampaignLevel ?? store.Find<PlayerScore>(id)?.CampaignLevel ?? 1;
        int level = (int)opponents.MemberIds.Select(LevelOf).DefaultIfEmpty(1).Average();
        IEnumerable<SimulatedPlayer> candidates = simulatedPlayers.Near(level, taken.Count + MaxHelpers, war.Id);
        side.HelperIds = [.. candidates.Select(static helper => helper.Id).Where(taken.Add).Take(MaxHelpers)];
    }

    /// <summary>Returns the next few helpers who have turns left.</summary>
    public IEnumerable<SimulatedPlayer> HelpersOf(ClanBattle war, int clan) =>
        war.Sides[war.SideOf(clan)]
            .HelperIds.Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>()
            .Where(helper => war.FightCountOf(helper.Id) < ClanBattleRules.FightsPerMember && !IsFighting(helper.Id))
            .Take(MinSimulatedOnline);

    /// <summary>
    /// Returns the clan for which he fights in this battle; 0 if he has no part in it, or not any more.
    /// </summary>
    public int ClanOf(ClanBattle war, string id)
    {
        int clan = book.GetMate(id).Member.ClanId;
        if (war.SideOf(clan) >= 0)
            return clan;
        ClanBattle.Side? helpedSide = Array.Find(war.Sides, side => side.HelperIds.Contains(id));
        return helpedSide?.ClanId ?? 0;
    }

    public bool IsMember(ClanBattle war, string id) => war.SideOf(book.GetMate(id).Member.ClanId) >= 0;

    /// <summary>Also works for players without a clan.</summary>
    public ClanMember CardOf(string id) =>
        simulatedPlayers.Find(id) is { } simulated
            ? new()
            {
                UserId = id,
                Name = simulated.Name,
                Avatar = simulated.Card.Avatar,
            }
            : book.GetMate(id).Member;

    /// <summary>
    /// Returns the simulated members who are online. If they are too few, the most eager ones join them.
    /// </summary>
    public HashSet<string> OnlineSimulatedMembers(ClanBattle war, int clan)
    {
        int visit = (int)(book.Now / OnlineOrderPeriod);
        IEnumerable<SimulatedPlayer> members = SimulatedMembersOf(clan)
            .Where(member => war.FightCountOf(member.Id) < ClanBattleRules.FightsPerMember && !IsFighting(member.Id))
            .OrderByDescending(member => member.IsOnline(clock.UtcNow))
            .ThenBy(member => member.StableRandom("front", visit));
        return
        [
            .. members
                .Where((member, index) => index < MinSimulatedOnline || member.IsOnline(clock.UtcNow))
                .Select(static member => member.Id),
        ];
    }

    IEnumerable<SimulatedPlayer> SimulatedMembersOf(int clan) =>
        (book.Find(clan)?.MemberIds ?? [])
            .Where(SimulatedPlayer.IsSimulated)
            .Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>();

    /// <summary>
    /// Adds a fight between two simulated members for every five minutes of the battle, if both clans have some.
    /// Catches up on rounds during which nobody was watching. Returns whether there are new fights.
    /// </summary>
    bool AddSimulatedFights(ClanBattle war)
    {
        int dueRounds = (int)((Math.Min(book.Now, war.EndTime) - war.BeginTime) / SimulatedRoundDuration);
        int fightsBefore = war.Fights.Count;
        while (war.SimulatedRoundCount < dueRounds)
        {
            war.SimulatedRoundCount++;
            if (NextSimulatedFighter(war, 0) is { } first && NextSimulatedFighter(war, 1) is { } second)
                Add(war, CardOf(war, first, second));
        }
        return war.Fights.Count > fightsBefore;
    }

    /// <summary>
    /// Returns the simulated member who fights in this round, if any. Each keeps his last turn for a real opponent.
    /// </summary>
    SimulatedPlayer? NextSimulatedFighter(ClanBattle war, int side) =>
        SimulatedMembersOf(war.Sides[side].ClanId)
            .Where(member =>
                war.FightCountOf(member.Id) < ClanBattleRules.FightsPerMember - 1 && !IsFighting(member.Id)
            )
            .MinBy(member => member.StableRandom(war.Id, war.SimulatedRoundCount));

    static ClanBattleFight CardOf(ClanBattle war, SimulatedPlayer first, SimulatedPlayer second)
    {
        // Even the weakest has a chance.
        double winChance = (0.3 + first.Skill) / (0.6 + first.Skill + second.Skill);
        return new()
        {
            BattleId = war.Id,
            ClanId = war.Sides[0].ClanId,
            OpponentClanId = war.Sides[1].ClanId,
            UserId = first.Id,
            OpponentUserId = second.Id,
            Name = first.Name,
            OpponentName = second.Name,
            CombatPower = first.Card.CombatPower,
            OpponentCombatPower = second.Card.CombatPower,
            Avatar = first.Card.Avatar,
            OpponentAvatar = second.Card.Avatar,
            HasWon = first.StableRandom(war.Id, -war.SimulatedRoundCount) < winChance,
        };
    }
}
