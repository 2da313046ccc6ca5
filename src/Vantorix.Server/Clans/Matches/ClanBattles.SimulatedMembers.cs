namespace Vantorix.Server;

/// <summary>
/// Simulated players in a battle: who of a clan's simulated members is online, how they fight each other, and who helps
/// a clan that has too few of them.
/// </summary>
sealed partial class ClanBattles
{
    /// <summary>Time between two fights of simulated members against each other.</summary>
    const long SimulatedRoundDuration = 5 * Minute;

    /// <summary>
    /// Number of simulated players whom the opponents of a clan can always invite. If few of its simulated members are
    /// online, others come online for the battle. A clan with fewer simulated members than this gets helpers.
    /// </summary>
    const int MinReadySimulated = 3;

    /// <summary>Members who come online for the battle stay for this time. Then others take their turn.</summary>
    const long ReadyMemberPeriod = 10 * Minute;

    /// <summary>Enough for all fights of the opponents, even if nobody else comes.</summary>
    const int MaxHelpers = 12;

    public SimulatedPlayer? FindSimulatedPlayer(string id) => simulatedPlayers.Find(id);

    /// <summary>
    /// Chooses helpers for each side that has too few simulated members. They are about as strong as their opponents.
    /// </summary>
    void AssignHelpers(ClanBattle battle, Clan first, Clan second)
    {
        HashSet<string> takenIds = [.. first.MemberIds, .. second.MemberIds];
        battle.Sides[0].HelperIds = ChooseHelpers(battle.Id, first, second, takenIds);
        battle.Sides[1].HelperIds = ChooseHelpers(battle.Id, second, first, takenIds);
    }

    /// <param name="takenIds">Players who take part in this battle already. The helpers are added to them.</param>
    List<string> ChooseHelpers(string battleId, Clan clan, Clan opponents, HashSet<string> takenIds)
    {
        if (clan.MemberIds.Count(SimulatedPlayer.IsSimulated) >= MinReadySimulated)
            return [];
        int GetLevel(string id) =>
            simulatedPlayers.Find(id)?.Card.CampaignLevel ?? store.Find<PlayerCard>(id)?.CampaignLevel ?? 1;
        int level = (int)opponents.MemberIds.Select(GetLevel).DefaultIfEmpty(1).Average();
        IEnumerable<SimulatedPlayer> candidates = simulatedPlayers.FindNear(
            level,
            takenIds.Count + MaxHelpers,
            battleId
        );
        return [.. candidates.Select(static helper => helper.Id).Where(takenIds.Add).Take(MaxHelpers)];
    }

    /// <summary>Returns the next few helpers of a clan who can fight.</summary>
    public IEnumerable<SimulatedPlayer> GetAvailableHelpers(ClanBattle battle, int clanId) =>
        battle
            .Sides[battle.FindSideIndex(clanId)]
            .HelperIds.Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>()
            .Where(helper => CanFight(battle, helper))
            .Take(MinReadySimulated);

    /// <summary>Whether a simulated player has fights left, and is in none at the moment.</summary>
    /// <param name="keptFights">Fights that he keeps for later.</param>
    bool CanFight(ClanBattle battle, SimulatedPlayer player, int keptFights = 0) =>
        battle.CountFights(player.Id) < ClanBattleRules.FightsPerMember - keptFights && !IsFighting(player.Id);

    /// <summary>
    /// Returns the clan for which a player fights in this battle, as a member or as a helper. 0 if he has no part in
    /// it, or not any more.
    /// </summary>
    public int FindClanId(ClanBattle battle, string id)
    {
        int clanId = clans.GetPlayer(id).Member.ClanId;
        if (battle.FindSideIndex(clanId) >= 0)
            return clanId;
        ClanBattle.Side? helpedSide = Array.Find(battle.Sides, side => side.HelperIds.Contains(id));
        return helpedSide?.ClanId ?? 0;
    }

    /// <summary>Whether the player belongs to one of the two clans, and is not just a helper.</summary>
    public bool IsMember(ClanBattle battle, string id) => battle.FindSideIndex(clans.GetPlayer(id).Member.ClanId) >= 0;

    /// <summary>Returns the player's name and avatar, also if he is a helper without a clan.</summary>
    public ClanMember GetParticipant(string id) =>
        simulatedPlayers.Find(id) is { } simulated
            ? new()
            {
                PlayerId = id,
                Name = simulated.Name,
                Avatar = simulated.Card.Avatar,
            }
            : clans.GetPlayer(id).Member;

    /// <summary>
    /// Returns the simulated members who are online and can fight. If they are too few, some others come online for the
    /// battle.
    /// </summary>
    public HashSet<string> GetOnlineSimulatedMembers(ClanBattle battle, int clanId)
    {
        int period = (int)(clans.Now / ReadyMemberPeriod);
        IEnumerable<SimulatedPlayer> members = GetSimulatedMembers(clanId)
            .Where(member => CanFight(battle, member))
            .OrderByDescending(member => member.IsOnline(clock.UtcNow))
            .ThenBy(member => member.GetStableRandom("front", period));
        return
        [
            .. members
                .Where((member, index) => index < MinReadySimulated || member.IsOnline(clock.UtcNow))
                .Select(static member => member.Id),
        ];
    }

    IEnumerable<SimulatedPlayer> GetSimulatedMembers(int clanId) =>
        (clans.Find(clanId)?.MemberIds ?? [])
            .Where(SimulatedPlayer.IsSimulated)
            .Select(simulatedPlayers.Find)
            .OfType<SimulatedPlayer>();

    /// <summary>
    /// Adds a fight between two simulated members for every five minutes of the battle, if both clans have some.
    /// Catches up on rounds during which nobody was watching. Returns whether there are new fights.
    /// </summary>
    bool AddSimulatedFights(ClanBattle battle)
    {
        int dueRounds = (int)((Math.Min(clans.Now, battle.EndTime) - battle.StartTime) / SimulatedRoundDuration);
        int fightsBefore = battle.Fights.Count;
        while (battle.SimulatedRoundCount < dueRounds)
        {
            battle.SimulatedRoundCount++;
            if (ChooseSimulatedFighter(battle, 0) is { } first && ChooseSimulatedFighter(battle, 1) is { } second)
                AddFight(battle, SimulateFight(battle, first, second));
        }
        return battle.Fights.Count > fightsBefore;
    }

    /// <summary>
    /// Returns the simulated member who fights in this round, if any. Each keeps his last fight for a real opponent.
    /// </summary>
    SimulatedPlayer? ChooseSimulatedFighter(ClanBattle battle, int side) =>
        GetSimulatedMembers(battle.Sides[side].ClanId)
            .Where(member => CanFight(battle, member, keptFights: 1))
            .MinBy(member => member.GetStableRandom(battle.Id, battle.SimulatedRoundCount));

    /// <summary>Returns a fight between two simulated players, with a random winner.</summary>
    static ClanBattleFight SimulateFight(ClanBattle battle, SimulatedPlayer first, SimulatedPlayer second)
    {
        // Even the weakest has a chance.
        double winChance = (0.3 + first.Skill) / (0.6 + first.Skill + second.Skill);
        return new()
        {
            BattleId = battle.Id,
            ClanId = battle.Sides[0].ClanId,
            OpponentClanId = battle.Sides[1].ClanId,
            PlayerId = first.Id,
            OpponentPlayerId = second.Id,
            PlayerName = first.Name,
            OpponentName = second.Name,
            CombatPower = first.Card.CombatPower,
            OpponentCombatPower = second.Card.CombatPower,
            PlayerAvatar = first.Card.Avatar,
            OpponentAvatar = second.Card.Avatar,
            HasWon = first.GetStableRandom(battle.Id, -battle.SimulatedRoundCount) < winChance,
        };
    }
}
