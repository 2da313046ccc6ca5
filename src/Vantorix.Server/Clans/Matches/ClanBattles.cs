namespace Vantorix.Server;

/// <summary>
/// Battles between clans, from the challenge to the prizes. A battle consists of fights, which are ordinary matches
/// between two members. Each win is stored together with the result of its match (in the same turn of the
/// <see cref="TurnQueue"/>), so the two always agree.
/// </summary>
sealed partial class ClanBattles
{
    /// <summary>Id of the only record of its kind.</summary>
    const string OpenBattlesKey = "all";
    const long Minute = 60_000;
    const long Duration = ClanBattleRules.DurationMinutes * Minute;

    /// <summary>
    /// A fight in progress, which already counts as one of both players' fights. If it ends without a winner, they get
    /// it back.
    /// </summary>
    /// <param name="Room">Name of the room in which the two meet.</param>
    /// <param name="Entry">What is added to the battle when the fight has ended.</param>
    sealed record OpenFight(string Room, ClanBattleFight Entry)
    {
        public long StartTicks { get; } = Machine.Milliseconds;

        public bool Has(string playerId) => Entry.PlayerId == playerId || Entry.OpponentPlayerId == playerId;
    }

    /// <summary>Milliseconds after which a fight is given up if only one of the two players has come.</summary>
    const long OpponentTimeout = 30_000;

    /// <summary>Number of past battles that a clan can look at.</summary>
    const int MaxPastBattles = 5;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ClanRegistry clans;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MailService mail;
    readonly Rooms rooms;
    readonly TurnQueue turns;
    readonly ServerClock clock;
    readonly List<OpenFight> openFights = [];

    public ClanBattles(
        Store store,
        ClanRegistry clans,
        SimulatedPlayers simulatedPlayers,
        MailService mail,
        Rooms rooms,
        MatchResults matches,
        TurnQueue turns,
        ServerClock clock
    )
    {
        this.store = store;
        this.clans = clans;
        this.simulatedPlayers = simulatedPlayers;
        this.mail = mail;
        this.rooms = rooms;
        this.turns = turns;
        this.clock = clock;
        matches.ResultAdded += RecordFight;
        turns.RunLater(UpdateInterval, UpdateEverySecond);
    }

    /// <summary>Raised with the ids of the clans whose battle or challenge has changed.</summary>
    public event Action<int[]>? Changed;

    /// <summary>
    /// Runs every second, so that battles end and simulated leaders answer challenges even if no player is looking.
    /// </summary>
    void UpdateEverySecond()
    {
        turns.RunLater(UpdateInterval, UpdateEverySecond);
        foreach (OpenFight fight in openFights.ToArray())
        {
            if (Machine.Milliseconds - fight.StartTicks > OpponentTimeout)
                rooms.RemoveIfAlone(fight.Room);
        }
        if (store.Find<OpenClanBattles>(OpenBattlesKey) is not { } openBattles)
            return;
        AnswerForSimulatedClans(openBattles);
        foreach (string id in openBattles.BattleIds.ToArray())
        {
            if (store.Find<ClanBattle>(id) is { } battle)
                UpdateBattle(battle);
        }
    }

    /// <summary>
    /// Returns the clan's battle record. A battle that no longer exists is cleared from it, so that the clan can start
    /// the next one.
    /// </summary>
    public ClanBattleRecord GetRecord(int clanId)
    {
        ClanBattleRecord record = store.Get<ClanBattleRecord>(ClanRegistry.GetKey(clanId));
        record.CurrentBattleId = Find(record.CurrentBattleId)?.Id ?? "";
        return record;
    }

    void Put(int clanId, ClanBattleRecord record) => store.Put(ClanRegistry.GetKey(clanId), record);

    public void Put(ClanBattle battle) => store.Put(battle.Id, battle);

    public ClanBattle? Find(string id) => id == "" ? null : store.Find<ClanBattle>(id);

    /// <summary>Returns the clan's current battle, if any.</summary>
    public ClanBattle? FindCurrentBattle(int clanId) => Find(GetRecord(clanId).CurrentBattleId);

    /// <summary>Returns how many more fights the player can start in this battle.</summary>
    public int GetFightsLeft(ClanBattle battle, string playerId)
    {
        int openFightCount = openFights.Count(fight =>
            fight.Entry.BattleId == battle.Id && fight.Has(playerId) && rooms.IsOpen(fight.Room)
        );
        return ClanBattleRules.FightsPerMember - battle.CountFights(playerId) - openFightCount;
    }

    public bool IsFighting(string playerId) =>
        openFights.Exists(fight => fight.Has(playerId) && rooms.IsOpen(fight.Room));

    /// <summary>Starts a battle, which ends all other challenges of the two clans.</summary>
    void BeginBattle(OpenClanBattles openBattles, Clan challenger, Clan opponent)
    {
        static ClanBattle.Side CreateSide(Clan clan) =>
            new()
            {
                ClanId = clan.Info.Id,
                Name = clan.Info.Name,
                Emblem = clan.Info.Emblem,
            };
        // No player id contains a colon. When a player creates an account, his old id is replaced in all records that
        // mention it, and must not be found in the id of the battle.
        ClanBattle battle = new()
        {
            Id = "war:" + Machine.CreateId(),
            Sides = [CreateSide(challenger), CreateSide(opponent)],
            StartTime = clans.Now,
            EndTime = clans.Now + Duration,
        };
        AssignHelpers(battle, challenger, opponent);
        Put(battle);
        openBattles.BattleIds.Add(battle.Id);
        foreach (ClanBattle.Side side in battle.Sides)
        {
            ClanBattleRecord record = GetRecord(side.ClanId);
            record.CurrentBattleId = battle.Id;
            Put(side.ClanId, record);
        }
        openBattles.Challenges.RemoveAll(challenge =>
            battle.FindSideIndex(challenge.ChallengerId) >= 0 || battle.FindSideIndex(challenge.OpponentId) >= 0
        );
        store.Put(OpenBattlesKey, openBattles);
        NotifyClans(battle);
    }

    /// <summary>Tells the members of both clans that the battle has changed.</summary>
    void NotifyClans(ClanBattle battle) => Changed?.Invoke([.. battle.Sides.Select(static side => side.ClanId)]);

    /// <summary>
    /// Opens a private room with an unguessable name for two players who have agreed to fight, and registers the fight
    /// so that its result counts.
    /// </summary>
    /// <param name="fight">The fight from the point of view of the player who has invited the other.</param>
    public string OpenFightRoom(ClanBattleFight fight, MatchTerms terms, string version)
    {
        string simulatedId = Array.Find([fight.PlayerId, fight.OpponentPlayerId], SimulatedPlayer.IsSimulated) ?? "";
        string room = rooms.OpenFor(terms, version, Machine.CreateId(), simulatedId);
        openFights.Add(new(room, fight));
        return room;
    }

    /// <summary>
    /// Counts a fight for its battle. Both players report it, but only the first report counts, and only if nobody else
    /// took part.
    /// </summary>
    void RecordFight(string playerId, MatchHistoryEntry match)
    {
        if (match.Kind != MatchKind.PvP1vs1Clan)
            return;
        bool IsSameFight(OpenFight open) =>
            open.Has(playerId) && match.Participants.TrueForAll(participant => open.Has(participant.PlayerId));
        if (openFights.Find(IsSameFight) is not { } endedFight)
            return;
        openFights.Remove(endedFight);
        ClanBattleFight fight = endedFight.Entry;
        if (match.Outcome == MatchOutcome.CalledOff || Find(fight.BattleId) is not { } battle)
            return;
        SetResult(fight, playerId, match);
        AddFight(battle, fight);
        Put(battle);
        NotifyClans(battle);
    }

    /// <param name="match">The match as the reporting player has seen it.</param>
    static void SetResult(ClanBattleFight fight, string reporterId, MatchHistoryEntry match)
    {
        int GetPower(string id) => match.Participants.Find(participant => participant.PlayerId == id)?.CombatPower ?? 0;
        bool hasReporterWon = match.Outcome == MatchOutcome.Won;
        fight.HasWon = reporterId == fight.PlayerId ? hasReporterWon : !hasReporterWon;
        fight.CombatPower = GetPower(fight.PlayerId);
        fight.OpponentCombatPower = GetPower(fight.OpponentPlayerId);
    }

    void AddFight(ClanBattle battle, ClanBattleFight fight)
    {
        fight.Timestamp = clans.Now;
        battle.Fights.Add(fight.ClanId == battle.Sides[0].ClanId ? fight : ClanBattle.SwapSides(fight));
    }

    /// <summary>
    /// Simulated members of both sides keep fighting until the battle's time is up. It then ends as soon as the last
    /// open fights are over.
    /// </summary>
    void UpdateBattle(ClanBattle battle)
    {
        bool hasNewFights = AddSimulatedFights(battle);
        openFights.RemoveAll(fight => !rooms.IsOpen(fight.Room));
        bool isTimeUp = clans.Now >= battle.EndTime || !clock.HasBegun(battle.StartTime);
        if (isTimeUp && !openFights.Exists(fight => fight.Entry.BattleId == battle.Id))
            EndBattle(battle);
        else if (hasNewFights)
            Put(battle);
        else
            return;
        NotifyClans(battle);
    }

    void EndBattle(ClanBattle battle)
    {
        battle.IsOver = true;
        Put(battle);
        OpenClanBattles openBattles = store.Get<OpenClanBattles>(OpenBattlesKey);
        openBattles.BattleIds.Remove(battle.Id);
        store.Put(OpenBattlesKey, openBattles);
        for (int side = 0; side < battle.Sides.Length; side++)
        {
            MoveToPastBattles(battle, battle.Sides[side].ClanId);
            PayPrizes(battle, side);
        }
    }

    /// <summary>
    /// Adds the battle to those that the clan can look at. The oldest one leaves the list, and is deleted unless the
    /// other clan still lists it.
    /// </summary>
    void MoveToPastBattles(ClanBattle battle, int clanId)
    {
        ClanBattleRecord record = GetRecord(clanId);
        string[] pastBattleIds = [.. record.PastBattleIds.Prepend(battle.Id)];
        foreach (ClanBattle oldBattle in pastBattleIds.Skip(MaxPastBattles).Select(Find).OfType<ClanBattle>())
        {
            bool isListedByOpponent = Array.Exists(
                oldBattle.Sides,
                side => side.ClanId != clanId && GetRecord(side.ClanId).PastBattleIds.Contains(oldBattle.Id)
            );
            if (!isListedByOpponent)
                store.Delete<ClanBattle>(oldBattle.Id);
        }
        record.CurrentBattleId = "";
        // PastBattleIds consists of these two:
        record.PreviousBattleId = battle.Id;
        record.OlderBattleIds = [.. pastBattleIds.Take(MaxPastBattles).Skip(1)];
        Put(clanId, record);
    }

    void PayPrizes(ClanBattle battle, int side)
    {
        int opponentSide = 1 - side;
        int wins = battle.CountWins(side);
        int losses = battle.CountWins(opponentSide);
        if (wins + losses == 0)
            return;
        (int gold, int clanGold, int treasury) = ClanBattleRules.GetPrizes(wins, losses);
        if (clans.Find(battle.Sides[side].ClanId) is { } clan)
        {
            clan.Info.TreasuryGold += treasury;
            clans.Put(clan);
        }
        string title = (wins - losses) switch
        {
            > 0 => "clan_war_won",
            < 0 => "clan_war_lost",
            _ => "clan_war_drawn",
        };
        // Pay everybody who fought, including players who have left the clan since.
        IEnumerable<string> fighters = battle.Fights.Select(fight =>
            side == 0 ? fight.PlayerId : fight.OpponentPlayerId
        );
        foreach (string playerId in fighters.Where(static id => !SimulatedPlayer.IsSimulated(id)).Distinct())
        {
            mail.Deliver(
                playerId,
                new()
                {
                    Title = title,
                    Text = "mail_war_text",
                    PlaceholderValues = [battle.Sides[opponentSide].Name, $"{wins}", $"{losses}"],
                    Items = [MailItem.Gold, MailItem.ClanGold],
                    ItemAmounts = [gold, clanGold],
                }
            );
        }
    }
}
