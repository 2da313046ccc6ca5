using System.Globalization;

namespace Vantorix.Server;

/// <summary>A player's damage to the boss that he fought last.</summary>
public sealed class WorldBossFighter
{
    public int boss;
    public int fights;
    public int told;
    public int avatar;
    public long since;
    public long total;
    public string name = "";
}

/// <summary>Total damage that real players have done to a boss, and when it was defeated.</summary>
public sealed class WorldBossState
{
    public long dealt;
    public long beaten;
}

/// <summary>
/// Requests for the world boss, which all players fight together for three days, followed by a day's rest. Simulated
/// players fight it too. Its health is set so that they would only just defeat it alone.
/// </summary>
public sealed class WorldBossRequests(
    ServerClock clock,
    Store store,
    SimulatedPlayers simulatedPlayers,
    Standings standings,
    PostOffice post
) : Requests
{
    const int CycleDays = 4;
    const int FightDays = 3;
    const int MaxRows = 20;
    const int MaxNameLength = 30;
    const int MaxDrawCandidates = 10_000;
    const long MaxSimulatedDamage = 500_000;

    /// <summary>
    /// Limits for reported damage. Per second: twice what the best ships do. Per fight: what they reach if hardly
    /// anything hits them.
    /// </summary>
    const long MaxDamagePerSecond = 2_500 * WorldBossConfig.Worth;
    const long MaxDamagePerFight = 400_000 * WorldBossConfig.Worth;

    static readonly DateTime FirstBossBegin = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Health of each boss. Cached, because it takes a pass over all simulated players.</summary>
    readonly Dictionary<int, long> healthByBoss = [];

    /// <summary>Damage of all simulated players, by their number. Cached for a minute.</summary>
    (int Boss, long Minute, long[] All) damageCache = (0, 0, []);

    int CurrentBoss => (int)((clock.UtcNow - FirstBossBegin).TotalDays / CycleDays) + 1;

    static DateTime Begin(int boss) => FirstBossBegin.AddDays(CycleDays * (boss - 1));

    static DateTime End(int boss) => Begin(boss).AddDays(FightDays);

    static string Name(int boss) => "world-boss:" + boss.ToString(CultureInfo.InvariantCulture);

    static long[] CalculateSimulatedDamage(IReadOnlyList<SimulatedPlayer> all, int boss, DateTime until) =>
        [.. all.Select(rival => rival.PointsAt(until, Begin(boss), End(boss), MaxSimulatedDamage, Name(boss)))];

    long[] SimulatedDamageAt(int boss, DateTime until)
    {
        long minute = until.Ticks / TimeSpan.TicksPerMinute;
        if (damageCache.Boss != boss || damageCache.Minute != minute)
            damageCache = (
                boss,
                minute,
                CalculateSimulatedDamage(
                    simulatedPlayers.All,
                    boss,
                    new DateTime(minute * TimeSpan.TicksPerMinute, DateTimeKind.Utc)
                )
            );
        return damageCache.All;
    }

    long FullHealthOf(int boss) =>
        healthByBoss.TryGetValue(boss, out long health)
            ? health
            : healthByBoss[boss] = CalculateSimulatedDamage(simulatedPlayers.All, boss, End(boss)).Sum();

    /// <summary>Returns the time up to which damage counts: the boss's defeat, or now if it is still alive.</summary>
    DateTime DamageCountsUntil(WorldBossState state) =>
        state.beaten > 0 ? DateTime.UnixEpoch.AddMilliseconds(state.beaten) : clock.UtcNow;

    WorldBossConfig Describe(int boss)
    {
        WorldBossState state = store.Get<WorldBossState>(Name(boss));
        if (!clock.HasBegun(state.beaten))
        {
            // It was defeated only according to a clock that ran ahead, so it is still alive.
            state.beaten = 0;
            store.ClearBoard(LuckyBoardOf(boss));
        }
        long health = 0;
        if (state.beaten == 0)
            health = Math.Max(0, FullHealthOf(boss) - state.dealt - SimulatedDamageAt(boss, clock.UtcNow).Sum());
        if (health == 0 && state.beaten == 0)
        {
            state.beaten = clock.UtcMilliseconds;
            store.Put(Name(boss), state);
            DrawLuckyPlayer(boss);
        }
        bool isOver = health == 0 || clock.UtcNow > End(boss);
        string luckyId = store.Top(LuckyBoardOf(boss), 1) is [var drawn] ? drawn.Id : "";
        return new()
        {
            id = boss,
            beginTime = ServerClock.ToMilliseconds(Begin(boss)),
            endTime = ServerClock.ToMilliseconds(End(boss)),
            nextTime = ServerClock.ToMilliseconds(Begin(boss + 1)),
            bossType = boss,
            startHp = FullHealthOf(boss),
            currHp = health,
            luckyId = luckyId,
            luckyName = luckyId == "" ? "" : store.Get<WorldBossFighter>(luckyId).name,
            userCount = isOver
                ? 0
                : store.CountFrom(Name(boss), 1)
                    + SimulatedDamageAt(boss, clock.UtcNow).Count(static damage => damage > 0),
        };
    }

    /// <summary>
    /// Records the defeat of a past boss if no player has looked since. It always falls by the end of its time.
    /// </summary>
    void Finish(int boss)
    {
        WorldBossState state = store.Get<WorldBossState>(Name(boss));
        if (state.beaten > 0)
            return;
        state.beaten = ServerClock.ToMilliseconds(End(boss));
        store.Put(Name(boss), state);
        DrawLuckyPlayer(boss);
    }

    static string LuckyBoardOf(int boss) => Name(boss) + ":luck";

    /// <summary>
    /// Draws a player who wins a prize. He is stored on a leaderboard, so that the entry disappears if he deletes his
    /// account.
    /// </summary>
    void DrawLuckyPlayer(int boss)
    {
        IReadOnlyList<Place> fighters = store.Top(Name(boss), MaxDrawCandidates);
        if (fighters.Count == 0)
            return;
        string lucky = fighters[Random.Shared.Next(fighters.Count)].Id;
        store.SetScore(LuckyBoardOf(boss), lucky, 1);
        post.Deliver(
            lucky,
            new()
            {
                title = "world_boss",
                text = "world_lucky_own",
                itemsType = [InboxItem.PIECE],
                itemsAmount = [1],
            }
        );
    }

    WorldBossFighter Own(Call call, int boss) =>
        store.Find<WorldBossFighter>(call.Id) is { } fighter && fighter.boss == boss ? fighter : new() { boss = boss };

    public ReadWorldBossConfigResponse Read(Call call, ReadWorldBossConfigRequest request)
    {
        int boss = CurrentBoss;
        WorldBossConfig config = Describe(boss);
        long[] simulatedDamage = SimulatedDamageAt(boss, DamageCountsUntil(store.Get<WorldBossState>(Name(boss))));
        WorldBossFighter last = store.Get<WorldBossFighter>(call.Id);
        if (last.boss > 0 && last.boss < boss)
            Finish(last.boss);
        return new()
        {
            boss = config,
            totalDamage = Own(call, boss).total,
            lastBoss = last.boss == boss ? 0 : last.boss,
            lastDamage = last.boss == boss ? 0 : last.total,
            rank = standings.PlaceOf(Name(boss), call.Id, rival => simulatedDamage[rival.Number]),
            records = [.. standings.Top(Name(boss), MaxRows, rival => simulatedDamage[rival.Number]).Select(Row)],
        };
    }

    WorldBossUser Row(Place place)
    {
        if (simulatedPlayers.Find(place.Id) is { } rival)
            return new()
            {
                id = place.Id,
                name = rival.Name,
                avaOff = rival.Card.offlineAvatar,
                totalDamage = place.Score,
            };
        WorldBossFighter fighter = store.Get<WorldBossFighter>(place.Id);
        return new()
        {
            id = place.Id,
            name = fighter.name,
            avaOff = fighter.avatar,
            totalDamage = place.Score,
        };
    }

    public JoinWorldBossResponse Join(Call call, JoinWorldBossRequest request)
    {
        int boss = CurrentBoss;
        WorldBossConfig config = Describe(boss);
        if (config.currHp == 0 || clock.UtcNow > End(boss))
            throw new Refusal(ReplyStatus.Refused);
        WorldBossFighter fighter = Own(call, boss);
        fighter.name = PlayerCards.CleanName(request.name, MaxNameLength);
        fighter.avatar = Math.Clamp(request.avaOff, 0, 99);
        fighter.since = clock.UtcMilliseconds;
        fighter.fights++;
        store.Put(call.Id, fighter);
        return new() { boss = config, fight = fighter.fights };
    }

    /// <summary>Each fight counts once. Damage that arrives too late is accepted but ignored.</summary>
    public BaseResponse Damage(Call call, DamageWorldBossRequest request)
    {
        int boss = CurrentBoss;
        WorldBossFighter fighter = Own(call, boss);
        if (request.bossId != boss || request.fight <= fighter.told || request.fight > fighter.fights)
            return new();
        long seconds = Math.Max(0, (clock.UtcMilliseconds - fighter.since) / 1000);
        long damage = Math.Clamp(request.damage, 0, Math.Min(MaxDamagePerFight, seconds * MaxDamagePerSecond));
        fighter.told = request.fight;
        fighter.total += damage;
        store.Put(call.Id, fighter);
        store.SetScore(Name(boss), call.Id, fighter.total);
        WorldBossState state = store.Get<WorldBossState>(Name(boss));
        state.dealt += damage;
        store.Put(Name(boss), state);
        return new();
    }
}
