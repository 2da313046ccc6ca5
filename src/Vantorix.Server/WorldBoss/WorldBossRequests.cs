using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>What a player has done to the boss that he fought last.</summary>
public sealed class WorldBossFighter
{
    [JsonPropertyName("boss")]
    public int BossNumber;

    [JsonPropertyName("fights")]
    public int FightCount;

    /// <summary>Number of the last fight whose damage was reported. Each counts only once.</summary>
    [JsonPropertyName("told")]
    public int LastReportedFight;

    [JsonPropertyName("avatar")]
    public int Avatar;

    /// <summary>When his last fight began, in milliseconds of the server's clock.</summary>
    [JsonPropertyName("since")]
    public long LastFightStart;

    [JsonPropertyName("total")]
    public long TotalDamage;

    [JsonPropertyName("name")]
    public string Name = "";
}

/// <summary>What is stored about a boss. The damage of simulated players is not stored, but calculated.</summary>
public sealed class WorldBossState
{
    [JsonPropertyName("dealt")]
    public long RealPlayerDamage;

    /// <summary>0 while the boss is alive.</summary>
    [JsonPropertyName("beaten")]
    public long DefeatTime;
}

/// <summary>
/// Requests for the world boss. All players fight it together for three days. After a day's rest, the next boss comes.
/// Simulated players fight it too, and its health is chosen so that they alone would just defeat it in time.
/// </summary>
public sealed class WorldBossRequests(
    ServerClock clock,
    Store store,
    SimulatedPlayers simulatedPlayers,
    Standings standings,
    MailService mail
) : RequestGroup
{
    const int CycleDays = 4;
    const int FightDays = 3;
    const int MaxRows = 20;
    const int MaxNameLength = 30;
    const int MaxAvatar = 99;
    const int MaxDrawCandidates = 10_000;
    const long MaxSimulatedDamage = 500_000;

    // Reported damage is limited to what is possible.

    /// <summary>Twice what the best ships do.</summary>
    const long MaxDamagePerSecond = 2_500 * WorldBoss.DamageFactor;

    /// <summary>What the best ships reach if hardly anything hits them.</summary>
    const long MaxDamagePerFight = 400_000 * WorldBoss.DamageFactor;

    static readonly DateTime FirstBossStart = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Full health of each boss. Kept, because it takes a while to calculate.</summary>
    readonly Dictionary<int, long> healthByBoss = [];

    /// <summary>
    /// Damage of each simulated player, by his number. Calculated once a minute, and valid for this boss and minute.
    /// </summary>
    (int Boss, long Minute, long[] All) damageCache = (Boss: 0, Minute: 0, All: []);

    public ReadWorldBossResponse Read(Sender sender, ReadWorldBossRequest request)
    {
        int boss = CurrentBoss;
        WorldBoss description = UpdateAndDescribe(boss);
        WorldBossState state = store.Get<WorldBossState>(GetBoardName(boss));
        long[] simulatedDamage = GetSimulatedDamage(boss, GetDamageDeadline(state));
        long GetDamage(SimulatedPlayer simulated) => simulatedDamage[simulated.Number];
        WorldBossFighter fighter = store.Get<WorldBossFighter>(sender.PlayerId);
        bool hasFoughtThisBoss = fighter.BossNumber == boss;
        if (fighter.BossNumber > 0 && fighter.BossNumber < boss)
            RecordDefeat(fighter.BossNumber);
        return new()
        {
            Boss = description,
            OwnDamage = GetFighter(sender, boss).TotalDamage,
            LastBossId = hasFoughtThisBoss ? 0 : fighter.BossNumber,
            LastDamage = hasFoughtThisBoss ? 0 : fighter.TotalDamage,
            OwnPlace = standings.GetPlace(GetBoardName(boss), sender.PlayerId, GetDamage),
            TopScores = [.. standings.GetTopPlaces(GetBoardName(boss), MaxRows, GetDamage).Select(CreateRow)],
        };
    }

    WorldBossScore CreateRow(Place place)
    {
        if (simulatedPlayers.Find(place.Id) is { } simulated)
            return new()
            {
                PlayerId = place.Id,
                Name = simulated.Name,
                Avatar = simulated.Card.Avatar,
                TotalDamage = place.Score,
            };
        WorldBossFighter fighter = store.Get<WorldBossFighter>(place.Id);
        return new()
        {
            PlayerId = place.Id,
            Name = fighter.Name,
            Avatar = fighter.Avatar,
            TotalDamage = place.Score,
        };
    }

    /// <summary>Begins a fight of this player against the current boss.</summary>
    public StartWorldBossFightResponse StartFight(Sender sender, StartWorldBossFightRequest request)
    {
        int boss = CurrentBoss;
        WorldBoss description = UpdateAndDescribe(boss);
        if (description.CurrentHealth == 0 || clock.UtcNow > GetEnd(boss))
            throw new Refusal(ReplyStatus.Refused);
        WorldBossFighter fighter = GetFighter(sender, boss);
        fighter.Name = PlayerCards.CleanName(request.Name, MaxNameLength);
        fighter.Avatar = Math.Clamp(request.Avatar, 0, MaxAvatar);
        fighter.LastFightStart = clock.UtcMilliseconds;
        fighter.FightCount++;
        store.Put(sender.PlayerId, fighter);
        return new() { Boss = description, FightNumber = fighter.FightCount };
    }

    /// <summary>
    /// Adds the damage of a fight. Each fight counts once. If the boss is gone already, the report is accepted but
    /// ignored.
    /// </summary>
    public BaseResponse ReportDamage(Sender sender, ReportWorldBossDamageRequest request)
    {
        int boss = CurrentBoss;
        WorldBossFighter fighter = GetFighter(sender, boss);
        bool isNewReport = request.FightNumber > fighter.LastReportedFight && request.FightNumber <= fighter.FightCount;
        if (request.BossId != boss || !isNewReport)
            return new();
        long seconds = Math.Max(0, (clock.UtcMilliseconds - fighter.LastFightStart) / 1000);
        long maxDamage = Math.Min(MaxDamagePerFight, seconds * MaxDamagePerSecond);
        long damage = Math.Clamp(request.Damage, 0, maxDamage);
        fighter.LastReportedFight = request.FightNumber;
        fighter.TotalDamage += damage;
        store.Put(sender.PlayerId, fighter);
        store.SetScore(GetBoardName(boss), sender.PlayerId, fighter.TotalDamage);
        WorldBossState state = store.Get<WorldBossState>(GetBoardName(boss));
        state.RealPlayerDamage += damage;
        store.Put(GetBoardName(boss), state);
        return new();
    }

    int CurrentBoss => (int)((clock.UtcNow - FirstBossStart).TotalDays / CycleDays) + 1;

    static DateTime GetStart(int boss) => FirstBossStart.AddDays(CycleDays * (boss - 1));

    static DateTime GetEnd(int boss) => GetStart(boss).AddDays(FightDays);

    static string GetBoardName(int boss) => "world-boss:" + boss.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns the damage that each simulated player has done by this time, in the order of their numbers.
    /// </summary>
    long[] GetSimulatedDamage(int boss, DateTime until)
    {
        long minute = until.Ticks / TimeSpan.TicksPerMinute;
        bool isCached = damageCache.Boss == boss && damageCache.Minute == minute;
        if (!isCached)
        {
            DateTime minuteBegin = new(minute * TimeSpan.TicksPerMinute, DateTimeKind.Utc);
            damageCache = (boss, minute, CalculateSimulatedDamage(simulatedPlayers.All, boss, minuteBegin));
        }
        return damageCache.All;
    }

    long GetFullHealth(int boss)
    {
        if (!healthByBoss.TryGetValue(boss, out long health))
        {
            health = CalculateSimulatedDamage(simulatedPlayers.All, boss, GetEnd(boss)).Sum();
            healthByBoss[boss] = health;
        }
        return health;
    }

    /// <summary>Returns the damage that each of these players has done by this time.</summary>
    static long[] CalculateSimulatedDamage(IReadOnlyList<SimulatedPlayer> players, int boss, DateTime until) =>
        [
            .. players.Select(player =>
                player.CalculatePoints(until, GetStart(boss), GetEnd(boss), MaxSimulatedDamage, GetBoardName(boss))
            ),
        ];

    /// <summary>Returns the time up to which damage counts: the boss's defeat, or now if it is still alive.</summary>
    DateTime GetDamageDeadline(WorldBossState state) =>
        state.DefeatTime > 0 ? DateTime.UnixEpoch.AddMilliseconds(state.DefeatTime) : clock.UtcNow;

    /// <summary>
    /// Returns the health that a boss has left. If it has none, its defeat is recorded, and a lucky player gets a
    /// prize.
    /// </summary>
    long UpdateHealth(int boss)
    {
        WorldBossState state = store.Get<WorldBossState>(GetBoardName(boss));
        if (!clock.HasBegun(state.DefeatTime))
        {
            // It was defeated while the clock ran ahead, so that has not really happened yet.
            state.DefeatTime = 0;
            store.ClearBoard(GetLuckyBoardName(boss));
        }
        if (state.DefeatTime > 0)
            return 0;
        long damage = state.RealPlayerDamage + GetSimulatedDamage(boss, clock.UtcNow).Sum();
        long health = Math.Max(0, GetFullHealth(boss) - damage);
        if (health == 0)
        {
            state.DefeatTime = clock.UtcMilliseconds;
            store.Put(GetBoardName(boss), state);
            PickLuckyPlayer(boss);
        }
        return health;
    }

    /// <summary>Returns a boss as games see it. If it has no health left, its defeat is recorded first.</summary>
    WorldBoss UpdateAndDescribe(int boss)
    {
        long health = UpdateHealth(boss);
        bool isOver = health == 0 || clock.UtcNow > GetEnd(boss);
        string luckyId = store.GetTopPlaces(GetLuckyBoardName(boss), 1) is [var drawn] ? drawn.Id : "";
        return new()
        {
            Id = boss,
            StartTime = ServerClock.ToMilliseconds(GetStart(boss)),
            EndTime = ServerClock.ToMilliseconds(GetEnd(boss)),
            NextBossTime = ServerClock.ToMilliseconds(GetStart(boss + 1)),
            BossNumber = boss,
            StartHealth = GetFullHealth(boss),
            CurrentHealth = health,
            LuckyPlayerId = luckyId,
            LuckyPlayerName = luckyId == "" ? "" : store.Get<WorldBossFighter>(luckyId).Name,
            FighterCount = isOver
                ? 0
                : store.CountAtLeast(GetBoardName(boss), 1)
                    + GetSimulatedDamage(boss, clock.UtcNow).Count(static damage => damage > 0),
        };
    }

    /// <summary>
    /// Records the defeat of a past boss, if this has not happened yet. Defeats are only noticed when a player looks,
    /// but every boss falls by the end of its time.
    /// </summary>
    void RecordDefeat(int boss)
    {
        WorldBossState state = store.Get<WorldBossState>(GetBoardName(boss));
        if (state.DefeatTime > 0)
            return;
        state.DefeatTime = ServerClock.ToMilliseconds(GetEnd(boss));
        store.Put(GetBoardName(boss), state);
        PickLuckyPlayer(boss);
    }

    /// <summary>
    /// The lucky player is the only entry on a leaderboard of his own. So the entry disappears if he deletes his
    /// account.
    /// </summary>
    static string GetLuckyBoardName(int boss) => GetBoardName(boss) + ":luck";

    /// <summary>Draws a lucky player among all who have fought the boss, and sends him a prize.</summary>
    void PickLuckyPlayer(int boss)
    {
        IReadOnlyList<Place> fighters = store.GetTopPlaces(GetBoardName(boss), MaxDrawCandidates);
        if (fighters.Count == 0)
            return;
        string luckyId = fighters[Machine.Random.Next(fighters.Count)].Id;
        store.SetScore(GetLuckyBoardName(boss), luckyId, 1);
        mail.Deliver(
            luckyId,
            new()
            {
                Title = "world_boss",
                Text = "world_lucky_own",
                Items = [MailItem.ShipPiece],
                ItemAmounts = [1],
            }
        );
    }

    /// <summary>Returns what the player has done to this boss so far.</summary>
    WorldBossFighter GetFighter(Sender sender, int boss) =>
        store.Find<WorldBossFighter>(sender.PlayerId) is { } fighter && fighter.BossNumber == boss
            ? fighter
            : new() { BossNumber = boss };
}
