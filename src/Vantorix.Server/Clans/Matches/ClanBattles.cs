namespace Vantorix.Server;

/// <summary>
/// Battles between clans, from the challenge to the prizes. Scores come only from refereed matches and are booked in
/// the same turn as the match result, so the two cannot diverge.
/// </summary>
sealed partial class ClanBattles
{
    const long Minute = 60_000;
    const long Duration = ClanBattleRules.DurationMinutes * Minute;

    /// <summary>
    /// A one-on-one fight in progress. Prizes are paid only after all fights have ended, and a fight without a winner
    /// gives both players their turn back.
    /// </summary>
    sealed record Fight(string Room, ClanBattleFight Card)
    {
        public long StartTicks { get; } = Environment.TickCount64;

        public bool Has(string player) => Card.UserId == player || Card.OpponentUserId == player;
    }

    /// <summary>Milliseconds after which a fight is given up if only one of the two players has come.</summary>
    const long OpponentTimeout = 30_000;

    /// <summary>Number of past battles that a clan can look at.</summary>
    const int MaxPastBattles = 5;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ClanRegistry book;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MailService post;
    readonly Rooms rooms;
    readonly TurnQueue turns;
    readonly ServerClock clock;
    readonly List<Fight> openFights = [];

    public ClanBattles(
        Store store,
        ClanRegistry book,
        SimulatedPlayers simulatedPlayers,
        MailService post,
        Rooms rooms,
        MatchResults matches,
        TurnQueue turns,
        ServerClock clock
    )
    {
        this.store = store;
        this.book = book;
        this.simulatedPlayers = simulatedPlayers;
        this.post = post;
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
        foreach (
            Fight late in openFights.FindAll(static fight =>
                Environment.TickCount64 - fight.StartTicks > OpponentTimeout
            )
        )
            rooms.GiveUp(late.Room);
        if (store.Find<OpenClanBattles>(OpenBattlesKey) is not { } list)
            return;
        AnswerForSimulatedClans(list);
        foreach (string id in list.BattleIds.ToArray())
        {
            if (store.Find<ClanBattle>(id) is { } war)
                Advance(war);
        }
    }

    const string OpenBattlesKey = "all";

    /// <summary>
    /// Returns the clan's battle record. A battle that no longer exists is cleared from it, so that the clan can start
    /// the next one.
    /// </summary>
    public ClanBattleRecord RecordOf(int clan)
    {
        ClanBattleRecord front = store.Get<ClanBattleRecord>(ClanRegistry.Key(clan));
        front.CurrentBattleId = Find(front.CurrentBattleId)?.Id ?? "";
        return front;
    }

    void Put(int clan, ClanBattleRecord front) => store.Put(ClanRegistry.Key(clan), front);

    public void Put(ClanBattle war) => store.Put(war.Id, war);

    public ClanBattle? Find(string id) => id == "" ? null : store.Find<ClanBattle>(id);

    /// <summary>Returns the clan's current battle, if any.</summary>
    public ClanBattle? CurrentBattleOf(int clan) => Find(RecordOf(clan).CurrentBattleId);

    public int FightsLeft(ClanBattle war, string player) =>
        ClanBattleRules.FightsPerMember
        - war.FightCountOf(player)
        - openFights.Count(fight => fight.Card.BattleId == war.Id && fight.Has(player) && rooms.IsOpen(fight.Room));

    public bool IsFighting(string player) => openFights.Exists(fight => fight.Has(player) && rooms.IsOpen(fight.Room));

    void Begin(OpenClanBattles list, Clan challenger, Clan opponent)
    {
        static ClanBattle.Side SideOf(Clan clan) =>
            new()
            {
                ClanId = clan.Info.Id,
                Name = clan.Info.Name,
                Emblem = clan.Info.Emblem,
            };
        // The colon keeps this id distinct from player ids. When a player registers an account, his old id is replaced
        // in all records that mention it.
        ClanBattle war = new()
        {
            Id = "war:" + Guid.NewGuid().ToString("N"),
            Sides = [SideOf(challenger), SideOf(opponent)],
            BeginTime = book.Now,
            EndTime = book.Now + Duration,
        };
        FindHelpers(war, challenger, opponent);
        Put(war);
        list.BattleIds.Add(war.Id);
        foreach (ClanBattle.Side side in war.Sides)
        {
            ClanBattleRecord front = RecordOf(side.ClanId);
            front.CurrentBattleId = war.Id;
            Put(side.ClanId, front);
        }
        list.Challenges.RemoveAll(challenge =>
            war.SideOf(challenge.ChallengerId) >= 0 || war.SideOf(challenge.OpponentId) >= 0
        );
        store.Put(OpenBattlesKey, list);
        NotifyClans(war);
    }

    void NotifyClans(ClanBattle war) => Changed?.Invoke([.. war.Sides.Select(static side => side.ClanId)]);

    /// <summary>
    /// Opens a private room with an unguessable name for two players who have agreed to fight, and registers the fight
    /// so that its result counts.
    /// </summary>
    /// <param name="card">The fight from the challenger's point of view.</param>
    public string OpenFightRoom(ClanBattleFight card, MatchTerms terms, string version)
    {
        string simulatedId = Array.Find([card.UserId, card.OpponentUserId], SimulatedPlayer.IsSimulated) ?? "";
        string room = rooms.OpenFor(terms, version, Guid.NewGuid().ToString("N"), simulatedId);
        openFights.Add(new(room, card));
        return room;
    }

    /// <summary>
    /// Books the result of a fight. Only the first report counts, and only if nobody but the two players took part.
    /// </summary>
    void RecordFight(string player, MatchHistoryEntry record)
    {
        if (record.Kind != MatchKind.PvP1vs1Clan)
            return;
        bool IsSameFight(Fight fight) =>
            fight.Has(player) && record.Participants.TrueForAll(flyer => fight.Has(flyer.PlayerId));
        if (openFights.Find(IsSameFight) is not { } ended)
            return;
        openFights.Remove(ended);
        ClanBattleFight card = ended.Card;
        if (record.Outcome == MatchOutcome.CalledOff || Find(card.BattleId) is not { } war)
            return;
        int PowerOf(string id) => record.Participants.Find(flyer => flyer.PlayerId == id)?.CombatPower ?? 0;
        bool hasWon = record.Outcome == MatchOutcome.Won;
        card.HasWon = player == card.UserId ? hasWon : !hasWon;
        card.CombatPower = PowerOf(card.UserId);
        card.OpponentCombatPower = PowerOf(card.OpponentUserId);
        Add(war, card);
        foreach (string id in new[] { card.UserId, card.OpponentUserId })
        {
            if (!SimulatedPlayer.IsSimulated(id))
                store.Put(id, new ClanBattleParticipant { BattleId = war.Id });
        }
        Put(war);
        NotifyClans(war);
    }

    void Add(ClanBattle war, ClanBattleFight card)
    {
        card.Timestamp = book.Now;
        war.Fights.Add(card.ClanId == war.Sides[0].ClanId ? card : ClanBattle.SwapSides(card));
    }

    /// <summary>
    /// Simulated members of both sides keep fighting until the battle's time is up. It then ends as soon as the last
    /// open fights are over.
    /// </summary>
    void Advance(ClanBattle war)
    {
        bool hasNewFights = AddSimulatedFights(war);
        openFights.RemoveAll(fight => !rooms.IsOpen(fight.Room));
        bool isTimeUp = book.Now >= war.EndTime || !clock.HasBegun(war.BeginTime);
        if (isTimeUp && !openFights.Exists(fight => fight.Card.BattleId == war.Id))
            End(war);
        else if (hasNewFights)
            Put(war);
        else
            return;
        NotifyClans(war);
    }

    void End(ClanBattle war)
    {
        war.IsOver = true;
        Put(war);
        OpenClanBattles list = store.Get<OpenClanBattles>(OpenBattlesKey);
        list.BattleIds.Remove(war.Id);
        store.Put(OpenBattlesKey, list);
        for (int i = 0; i < war.Sides.Length; i++)
            End(war, i);
    }

    void End(ClanBattle war, int own)
    {
        ClanBattle.Side side = war.Sides[own];
        ClanBattle.Side other = war.Sides[1 - own];
        ClanBattleRecord front = RecordOf(side.ClanId);
        string[] past = [.. front.PastBattleIds.Prepend(war.Id)];
        foreach (ClanBattle old in past.Skip(MaxPastBattles).Select(Find).OfType<ClanBattle>())
        {
            bool isListedByOpponent = Array.Exists(
                old.Sides,
                oldSide => oldSide.ClanId != side.ClanId && RecordOf(oldSide.ClanId).PastBattleIds.Contains(old.Id)
            );
            if (!isListedByOpponent)
                store.Delete<ClanBattle>(old.Id);
        }
        front.CurrentBattleId = "";
        front.PreviousBattleId = war.Id;
        front.OlderBattleIds = [.. past.Take(MaxPastBattles).Skip(1)];
        Put(side.ClanId, front);
        int wins = war.WinsOf(own);
        int losses = war.WinsOf(1 - own);
        (int gold, int clanGold, int treasury) = ClanBattleRules.PrizesFor(wins, losses);
        if (wins + losses == 0)
            return;
        if (book.Find(side.ClanId) is { } clan)
        {
            clan.Info.TreasuryGold += treasury;
            book.Put(clan);
        }
        string title = "clan_war_drawn";
        if (wins > losses)
            title = "clan_war_won";
        else if (wins < losses)
            title = "clan_war_lost";
        // Pay everybody who fought, including players who have left the clan since.
        IEnumerable<string> fighters = war.Fights.Select(fight => own == 0 ? fight.UserId : fight.OpponentUserId);
        foreach (string player in fighters.Where(static id => !SimulatedPlayer.IsSimulated(id)).Distinct())
        {
            post.Deliver(
                player,
                new()
                {
                    Title = title,
                    Text = "mail_war_text",
                    PlaceholderValues = [other.Name, $"{wins}", $"{losses}"],
                    Items = [MailItem.GOLD, MailItem.CLAN_GOLD],
                    ItemAmounts = [gold, clanGold],
                }
            );
        }
    }
}
