using Vantorix.Game;

/// <summary>Statistics of one battle, collected update by update.</summary>
sealed class BattleStatistics
{
    const float EarlySeconds = 45;

    readonly HashSet<int> timedOutWaves = [];
    int updates;
    int allUpdates;
    int emptyUpdates;
    int targetsSeen;
    int bossUpdates;
    double killsAtStart = -1;
    BotRun? run;
    bool wasDead;

    /// <summary>
    /// The wave in which each ship was lost, followed by a code for the cause (see <see cref="FindKiller"/>).
    /// </summary>
    public List<string> Deaths { get; } = [];
    public List<string> Killers { get; } = [];

    /// <summary>
    /// By id of the small boss: the updates spent fighting it, and what destroyed the ships lost to it.
    /// </summary>
    public Dictionary<int, (int Updates, string[] Killers)> SmallBosses { get; } = [];

    /// <summary>The ship's weapon level when the boss appeared, from 1.</summary>
    public int WeaponLevelAtBoss { get; private set; }

    /// <summary>Damage rate against the boss, as a multiple of the rate that it is designed for.</summary>
    public double RelativeBossDamageRate { get; private set; }

    public double EarlyKills { get; private set; }

    public bool IsOver => run?.Result != null;
    public bool IsWon => run?.Result == BotRunResult.Won;

    /// <summary>Whether the battle was won with at most two revives. Further ones are expensive.</summary>
    public bool IsWonCheaply => IsWon && Deaths.Count <= 2;

    /// <summary>The highest wave reached.</summary>
    public int HighestWave { get; private set; }

    /// <summary>Seconds of actual fighting, without the approach, the pauses after lost ships and the ending.</summary>
    public double Seconds => updates / 60.0;

    /// <summary>Seconds that pass for the player, including the approach, lost ships and the ending.</summary>
    public double TotalSeconds => allUpdates / 60.0;
    public double BossSeconds => bossUpdates / 60.0;

    /// <summary>Number of waves that ran out of time, in modes with a time limit.</summary>
    public int TimedOutWaves => timedOutWaves.Count;

    /// <summary>Share of the time without a target in sight.</summary>
    public double EmptyTimeShare => emptyUpdates / (double)Math.Max(1, updates);

    /// <summary>Average number of targets in sight, not counting empty moments and boss fights.</summary>
    public double TargetsInSight => targetsSeen / (double)Math.Max(1, updates - emptyUpdates - bossUpdates);

    /// <summary>
    /// By wave: targets in sight, summed over all updates, and the number of updates. Includes the pause after the
    /// wave, but no boss fights.
    /// </summary>
    public SortedDictionary<int, (int Seen, int Updates)> TargetsByWave { get; } = [];

    /// <summary>
    /// Returns what hit the ship in this frame, as a short code and a name. For a boss, the code is what it was doing.
    /// </summary>
    static (string Letter, string Name) FindKiller()
    {
        if (GameObject.FindFirst<BossController>() is { } boss)
            return boss.Trick is { ReplacesAttacks: true }
                ? ("trick", boss.Trick.GameObject.Name)
                : (boss.CurrentClipName, "a boss's " + (PlayerShip.Instance.StrikingBullet?.Name ?? "body"));
        if (PlayerShip.Instance.StrikingBullet is { } bullet)
            return ("b", bullet.Name);
        Vector2 ship = PlayerShip.Instance.Transform.Position;
        bool Touches(Component thing) => Vector2.Distance(thing.Transform.Position, ship) < 1;
        if (Battlefield.Enemies.Find(Touches) is { } enemy)
            return ("r", "enemy " + DescribeAction(enemy));
        return Battlefield.Rocks.Exists(Touches) ? ("s", "rock") : ("x", FindHazard(ship));
    }

    static string DescribeAction(Enemy enemy) =>
        enemy.Get<EnemyFlight>() is not { } flight ? enemy.Name
        : enemy.IsInExtraWave ? "crossing the field"
        : !flight.HasArrived ? "entering the field"
        : enemy.FormationAttacks is { Fly.IsPlanned: true } ? "in a fly attack"
        : flight.FlightData.ShouldHuntShip ? "chasing the ship"
        : flight.FlightData.ShouldJumpAtShip ? "diving at the ship"
        : flight.FlightData.ShouldLunge ? "lunging at the ship"
        : flight.FlightData.ShouldFlyPast ? "circling"
        : "that waited too long";

    static string FindHazard(Vector2 ship)
    {
        Collider[] nearColliders = new Collider[64];
        int count = Physics.FindInCircle(ship, 0.5f, nearColliders, ~0);
        return
            nearColliders.Take(count).FirstOrDefault(static shape => shape.GameObject.Tag is "Deadly" or "EnemyShield")
                is { } hazard
            ? (hazard.Transform.Parent?.GameObject ?? hazard.GameObject).Name
            : PlayerShip.Instance.StrikingObject?.Name ?? "something else";
    }

    /// <summary>Lists the enemies that kept a battle from ending: type, position and health.</summary>
    static IEnumerable<string> DescribeRemainingEnemies() =>
        Battlefield.Enemies.Select(static enemy =>
            $"wave {Wave}: enemy type {enemy.Kind} at {enemy.Transform.Position.X:0.0},{enemy.Transform.Position.Y:0.0} with {enemy.Health:0} health{(enemy.Get<BoxCollider>() is { Enabled: false } ? ", cannot be hit" : "")}"
        );

    /// <summary>Boss rematches have no waves.</summary>
    static int Wave => LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;

    void CountSmallBoss(int updates, params string[] killers)
    {
        if (!LevelManager.HasInstance || MiniBossMode.BossOrder.ElementAtOrDefault(Wave - 1) is not (> 0 and var boss))
            return;
        (int before, string[] known) = SmallBosses.GetValueOrDefault(boss, (0, []));
        SmallBosses[boss] = (before + updates, killers.Length == 0 ? known : [.. known, .. killers]);
    }

    public void AddUpdate()
    {
        allUpdates++;
        run ??= GameObject.FindFirst<BotRun>();
        if (run == null || !SideMode.HasBattleBegun)
            return;
        if (run.Result == BotRunResult.Stuck)
            Deaths.AddRange([$"STUCK with {WaveTracker.Count} enemies left", .. DescribeRemainingEnemies()]);
        bool isDead = PlayerShip.HasInstance && PlayerShip.Instance.IsDead;
        if (isDead && !wasDead)
        {
            (string letter, string name) = FindKiller();
            Deaths.Add(Wave + letter);
            Killers.Add(name);
            CountSmallBoss(0, name);
        }
        wasDead = isDead;
        if (BattleManager.State != BattleState.Playing || (updates == 0 && Battlefield.Enemies.Count == 0))
            return;
        if (killsAtStart < 0)
            killsAtStart = Battlefield.TotalKills;
        updates++;
        HighestWave = Math.Max(HighestWave, Wave);
        bool hasBoss =
            GameObject.FindFirst<BossVariant>() != null
            || Battlefield.Enemies.Exists(static enemy => enemy.IsBossOrPart);
        if (GameObject.FindFirst<PlanetWaveTimer>() is { SecondsLeft: <= 0 } && !hasBoss)
            timedOutWaves.Add(Wave);
        int enemies = Battlefield.Enemies.Count(static enemy => enemy.IsInsideScreen && !enemy.IsBossOrPart);
        int rocks = Battlefield.Rocks.Count(static rock => MathF.Abs(rock.Transform.Position.Y) < 6.4f);
        if (hasBoss && bossUpdates == 0)
            WeaponLevelAtBoss = PlayerController.Instance.Power.Level + 1;
        if (GameObject.FindFirst<BossController>()?.Endurance is { RelativeDamageRate: var pressure })
            RelativeBossDamageRate = pressure;
        CountSmallBoss(1);
        if (!hasBoss)
            TargetsByWave[Wave] = TargetsByWave.GetValueOrDefault(Wave) is var (seen, time)
                ? (seen + enemies + rocks, time + 1)
                : default;
        if (hasBoss)
            bossUpdates++;
        else if (enemies + rocks == 0)
            emptyUpdates++;
        else
            targetsSeen += enemies + rocks;
        if (updates <= EarlySeconds * 60)
            EarlyKills = Battlefield.TotalKills - killsAtStart;
    }
}
