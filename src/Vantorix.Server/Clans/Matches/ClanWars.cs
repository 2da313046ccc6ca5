namespace Vantorix.Server;

/// <summary>
/// Battles between clans, from the challenge to the prizes. Scores come only from refereed matches and are booked in
/// the same turn as the match result, so the two cannot diverge.
/// </summary>
sealed partial class ClanWars
{
    const long Minute = 60_000;
    const long Duration = ClanMatchRules.Length * Minute;

    /// <summary>
    /// A one-on-one fight in progress. Prizes are paid only after all fights have ended, and a fight without a winner
    /// gives both players their turn back.
    /// </summary>
    sealed record Fight(string Room, ClanPvPHistory Card)
    {
        public long Since { get; } = Environment.TickCount64;

        public bool Has(string player) => Card.userId == player || Card.opUserId == player;
    }

    /// <summary>Milliseconds after which a fight is given up if only one of the two players has come.</summary>
    const long OpponentTimeout = 30_000;

    /// <summary>Number of past battles that a clan can look at.</summary>
    const int MaxPastWars = 5;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly Store store;
    readonly ClanBook book;
    readonly SimulatedPlayers simulatedPlayers;
    readonly PostOffice post;
    readonly Rooms rooms;
    readonly TurnQueue turns;
    readonly ServerClock clock;
    readonly List<Fight> open = [];

    public ClanWars(
        Store store,
        ClanBook book,
        SimulatedPlayers simulatedPlayers,
        PostOffice post,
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
        matches.Written += RecordFight;
        turns.RunLater(UpdateInterval, Watch);
    }

    /// <summary>Raised with the ids of the clans whose battle or challenge has changed.</summary>
    public event Action<int[]>? Changed;

    /// <summary>
    /// Runs every second, so that battles end and simulated leaders answer challenges even if no player is looking.
    /// </summary>
    void Watch()
    {
        turns.RunLater(UpdateInterval, Watch);
        foreach (Fight late in open.FindAll(static fight => Environment.TickCount64 - fight.Since > OpponentTimeout))
            rooms.GiveUp(late.Room);
        if (store.Find<ClanWarsOpen>(All) is not { } list)
            return;
        AnswerForSimulatedClans(list);
        foreach (string id in list.wars.ToArray())
        {
            if (store.Find<ClanWar>(id) is { } war)
                Advance(war);
        }
    }

    const string All = "all";

    /// <summary>
    /// Returns the clan's battle record. A battle that no longer exists is cleared from it, so that the clan can start
    /// the next one.
    /// </summary>
    public ClanFront FrontOf(int clan)
    {
        ClanFront front = store.Get<ClanFront>(ClanBook.Key(clan));
        front.war = Find(front.war)?.id ?? "";
        return front;
    }

    void Put(int clan, ClanFront front) => store.Put(ClanBook.Key(clan), front);

    public void Put(ClanWar war) => store.Put(war.id, war);

    public ClanWar? Find(string id) => id == "" ? null : store.Find<ClanWar>(id);

    /// <summary>Returns the clan's current battle, if any.</summary>
    public ClanWar? CurrentWarOf(int clan) => Find(FrontOf(clan).war);

    public int TurnsLeft(ClanWar war, string player) =>
        ClanMatchRules.Turns
        - war.FightsOf(player)
        - open.Count(fight => fight.Card.matchId == war.id && fight.Has(player) && rooms.IsOpen(fight.Room));

    public bool IsFighting(string player) => open.Exists(fight => fight.Has(player) && rooms.IsOpen(fight.Room));

    void Begin(ClanWarsOpen list, Clan challenger, Clan opponent)
    {
        static ClanWar.Side SideOf(Clan clan) =>
            new()
            {
                clan = clan.info.clanId,
                name = clan.info.name,
                emblem = clan.info.avatar,
            };
        // The colon keeps this id distinct from player ids. When a player registers an account, his old id is replaced
        // in all records that mention it.
        ClanWar war = new()
        {
            id = "war:" + Guid.NewGuid().ToString("N"),
            sides = [SideOf(challenger), SideOf(opponent)],
            begin = book.Now,
            end = book.Now + Duration,
        };
        FindHelpers(war, challenger, opponent);
        Put(war);
        list.wars.Add(war.id);
        foreach (ClanWar.Side side in war.sides)
        {
            ClanFront front = FrontOf(side.clan);
            front.war = war.id;
            Put(side.clan, front);
        }
        list.challenges.RemoveAll(challenge =>
            war.SideOf(challenge.clanId) >= 0 || war.SideOf(challenge.toClanId) >= 0
        );
        store.Put(All, list);
        NotifyClans(war);
    }

    void NotifyClans(ClanWar war) => Changed?.Invoke([.. war.sides.Select(static side => side.clan)]);

    /// <summary>
    /// Opens a private room with an unguessable name for two players who have agreed to fight, and registers the fight
    /// so that its result counts.
    /// </summary>
    /// <param name="card">The fight from the challenger's point of view.</param>
    public string Open(ClanPvPHistory card, MatchTerms terms, string version)
    {
        string simulatedId = Array.Find([card.userId, card.opUserId], SimulatedPlayer.IsSimulated) ?? "";
        string room = rooms.OpenFor(terms, version, Guid.NewGuid().ToString("N"), simulatedId);
        open.Add(new(room, card));
        return room;
    }

    /// <summary>
    /// Books the result of a fight. Only the first report counts, and only if nobody but the two players took part.
    /// </summary>
    void RecordFight(string player, PvPUserHistory record)
    {
        if (record.pvpType != PVPType.PvP1vs1Clan)
            return;
        bool IsSameFight(Fight fight) => fight.Has(player) && record.flyers.TrueForAll(flyer => fight.Has(flyer.id));
        if (open.Find(IsSameFight) is not { } ended)
            return;
        open.Remove(ended);
        ClanPvPHistory card = ended.Card;
        if (record.outcome == MatchOutcome.CalledOff || Find(card.matchId) is not { } war)
            return;
        int PowerOf(string id) => record.flyers.Find(flyer => flyer.id == id)?.power ?? 0;
        bool hasWon = record.outcome == MatchOutcome.Won;
        card.win = player == card.userId ? hasWon : !hasWon;
        card.cp = PowerOf(card.userId);
        card.opCp = PowerOf(card.opUserId);
        Add(war, card);
        foreach (string id in new[] { card.userId, card.opUserId })
        {
            if (!SimulatedPlayer.IsSimulated(id))
                store.Put(id, new ClanFlyer { war = war.id });
        }
        Put(war);
        NotifyClans(war);
    }

    void Add(ClanWar war, ClanPvPHistory card)
    {
        card.timestamp = book.Now;
        war.fights.Add(card.clanId == war.sides[0].clan ? card : ClanWar.SwapSides(card));
    }

    /// <summary>
    /// Simulated members of both sides keep fighting until the battle's time is up. It then ends as soon as the last
    /// open fights are over.
    /// </summary>
    void Advance(ClanWar war)
    {
        bool hasNewFights = AddSimulatedFights(war);
        open.RemoveAll(fight => !rooms.IsOpen(fight.Room));
        bool isTimeUp = book.Now >= war.end || !clock.HasBegun(war.begin);
        if (isTimeUp && !open.Exists(fight => fight.Card.matchId == war.id))
            End(war);
        else if (hasNewFights)
            Put(war);
        else
            return;
        NotifyClans(war);
    }

    void End(ClanWar war)
    {
        war.isOver = true;
        Put(war);
        ClanWarsOpen list = store.Get<ClanWarsOpen>(All);
        list.wars.Remove(war.id);
        store.Put(All, list);
        for (int i = 0; i < war.sides.Length; i++)
            End(war, i);
    }

    void End(ClanWar war, int own)
    {
        ClanWar.Side side = war.sides[own];
        ClanWar.Side other = war.sides[1 - own];
        ClanFront front = FrontOf(side.clan);
        string[] past = [.. front.Past.Prepend(war.id)];
        foreach (ClanWar old in past.Skip(MaxPastWars).Select(Find).OfType<ClanWar>())
        {
            bool isListedByOpponent = Array.Exists(
                old.sides,
                oldSide => oldSide.clan != side.clan && FrontOf(oldSide.clan).Past.Contains(old.id)
            );
            if (!isListedByOpponent)
                store.Delete<ClanWar>(old.id);
        }
        front.war = "";
        front.last = war.id;
        front.older = [.. past.Take(MaxPastWars).Skip(1)];
        Put(side.clan, front);
        int wins = war.WinsOf(own);
        int losses = war.WinsOf(1 - own);
        (int gold, int clanGold, int treasury) = ClanMatchRules.PrizeOf(wins, losses);
        if (wins + losses == 0)
            return;
        if (book.Find(side.clan) is { } clan)
        {
            clan.info.clanGold += treasury;
            book.Put(clan);
        }
        string title = "clan_war_drawn";
        if (wins > losses)
            title = "clan_war_won";
        else if (wins < losses)
            title = "clan_war_lost";
        // Pay everybody who fought, including players who have left the clan since.
        IEnumerable<string> fighters = war.fights.Select(fight => own == 0 ? fight.userId : fight.opUserId);
        foreach (string player in fighters.Where(static id => !SimulatedPlayer.IsSimulated(id)).Distinct())
        {
            post.Deliver(
                player,
                new()
                {
                    title = title,
                    text = "mail_war_text",
                    values = [other.name, $"{wins}", $"{losses}"],
                    itemsType = [InboxItem.GOLD, InboxItem.CLAN_GOLD],
                    itemsAmount = [gold, clanGold],
                }
            );
        }
    }
}
