using Vantorix.Game;

/// <summary>Statistics of one battle, collected update by update.</summary>
sealed class BattleStatistics
{
    const float EarlySeconds = 45;

    readonly HashSet<int> timedOutWaves = [];
    int updates;
    int allUpdates;
    int emptyUpdates;
    int enemiesSeen;
    int bossUpdates;
    double killsAtStart = -1;
    BotRun? run;
    bool wasDead;

    /// <summary>
    /// The wave in which each ship was lost, followed by a code for the cause (see <see cref="Killer"/>).
    /// </summary>
    public List<string> Deaths { get; } = [];
    public List<string> Killers { get; } = [];

    /// <summary>
    /// By id of the small boss: the updates spent fighting it, and what destroyed the ships lost to it.
    /// </summary>
    public Dictionary<int, (int Updates, string[] Killers)> SmallBosses { get; } = [];

    /// <summary>The ship's weapon level when the boss appeared, from 1.</summary>
    public int PowerAtBoss { get; private set; }

    /// <summary>Damage rate against the boss, as a multiple of the rate that it is designed for.</summary>
    public double BossPressure { get; private set; }

    public double EarlyKills { get; private set; }

    public bool IsOver => run?.Result != null;
    public bool IsWon => run?.Result == "won";

    /// <summary>Whether the battle was won with at most two revives. Further ones are expensive.</summary>
    public bool IsWonCheaply => IsWon && Deaths.Count <= 2;

    /// <summary>The highest wave reached.</summary>
    public int Reached { get; private set; }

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
    public double EnemiesInSight => enemiesSeen / (double)Math.Max(1, updates - emptyUpdates - bossUpdates);

    /// <summary>
    /// By wave: targets in sight, summed over all updates, and the number of updates. Includes the pause after the
    /// wave, but no boss fights.
    /// </summary>
    public SortedDictionary<int, (int Seen, int Updates)> Sky { get; } = [];

    /// <summary>
    /// Returns what hit the ship in this frame, as a short code and a name. For a boss, the code is what it was doing.
    /// </summary>
    static (string Letter, string Name) Killer()
    {
        if (GameObject.FindFirst<MGBossController>() is { } boss)
            return boss.trick is { IsAttacking: true }
                ? ("trick", boss.trick.GameObject.Name)
                : (boss.currentClipName, "a boss's " + (Player.Instance.ebull?.Name ?? "body"));
        if (Player.Instance.ebull is { } bullet)
            return ("b", bullet.Name);
        Vector2 ship = Player.Instance.Transform.Position;
        bool Touches(Component thing) => Vector2.Distance(thing.Transform.Position, ship) < 1;
        if (GameManager.aliveEnemies.Find(Touches) is { } enemy)
            return ("r", "enemy " + DescribeAction(enemy));
        return GameManager.aliveStones.Exists(Touches) ? ("s", "rock") : ("x", Hazard(ship));
    }

    static string DescribeAction(Enemy enemy) =>
        enemy.Get<EnemyFly>() is not { } flight ? enemy.Name
        : enemy.isMiniWave ? "crossing the field"
        : !flight.HasArrived ? "entering the field"
        : enemy.isFlyAttack ? "in a fly attack"
        : flight.Flight.moveToChar ? "chasing the ship"
        : flight.Flight.jumpToChar ? "diving at the ship"
        : flight.Flight.isSquidMove ? "lunging at the ship"
        : flight.Flight.isMoveRound ? "circling"
        : "that waited too long";

    static string Hazard(Vector2 ship)
    {
        Collider[] near = new Collider[64];
        int count = Physics.OverlapCircle(ship, 0.5f, near, ~0);
        return
            near.Take(count).FirstOrDefault(static shape => shape.GameObject.Tag is "Ebull" or "ShieldEnemy")
                is { } hazard
            ? (hazard.Transform.Parent?.GameObject ?? hazard.GameObject).Name
            : Player.Instance.struckBy?.Name ?? "something else";
    }

    /// <summary>Lists the enemies that kept a battle from ending: type, position and health.</summary>
    static IEnumerable<string> RemainingEnemies() =>
        GameManager.aliveEnemies.Select(static enemy =>
            $"wave {Wave}: enemy type {enemy.typeEnemy} at {enemy.Transform.Position.X:0.0},{enemy.Transform.Position.Y:0.0} with {enemy.hp:0} health{(enemy.Get<BoxCollider>() is { Enabled: false } ? ", cannot be hit" : "")}"
        );

    /// <summary>Boss rematches have no waves.</summary>
    static int Wave => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;

    void CountSmallBoss(int updates, params string[] killers)
    {
        if (
            !LevelManager.instanceExists
            || LevelManager.Instance.listMiniBoss.ElementAtOrDefault(Wave - 1) is not (> 0 and var boss)
        )
            return;
        (int before, string[] known) = SmallBosses.GetValueOrDefault(boss, (0, []));
        SmallBosses[boss] = (before + updates, killers.Length == 0 ? known : [.. known, .. killers]);
    }

    public void Sample()
    {
        allUpdates++;
        run ??= GameObject.FindFirst<BotRun>();
        if (run == null || !SideLevels.HasBegun)
            return;
        if (run.Result == "stuck")
            Deaths.AddRange([$"STUCK with {WaveTracker.Count} enemies left", .. RemainingEnemies()]);
        bool isDead = Player.instanceExists && Player.Instance.isDead;
        if (isDead && !wasDead)
        {
            (string letter, string name) = Killer();
            Deaths.Add(Wave + letter);
            Killers.Add(name);
            CountSmallBoss(0, name);
        }
        wasDead = isDead;
        if (GameManager.state != GameManager.State.Playing || (updates == 0 && GameManager.aliveEnemies.Count == 0))
            return;
        if (killsAtStart < 0)
            killsAtStart = GameManager.totalEnemiesKilled;
        updates++;
        Reached = Math.Max(Reached, Wave);
        bool hasBoss =
            GameObject.FindFirst<MGBossVariant>() != null
            || GameManager.aliveEnemies.Exists(static enemy => enemy.boss);
        if (GameObject.FindFirst<NWaveTerra>() is { waveTime: <= 0 } && !hasBoss)
            timedOutWaves.Add(Wave);
        int enemies = GameManager.aliveEnemies.Count(static enemy => enemy.isInsideScreen && !enemy.boss);
        int rocks = GameManager.aliveStones.Count(static rock => MathF.Abs(rock.Transform.Position.Y) < 6.4f);
        if (hasBoss && bossUpdates == 0)
            PowerAtBoss = PlayerController.Instance.levelBull + 1;
        if (GameObject.FindFirst<MGBossController>()?.endurance is { RelativeDamageRate: var pressure })
            BossPressure = pressure;
        CountSmallBoss(1);
        if (!hasBoss)
            Sky[Wave] = Sky.GetValueOrDefault(Wave) is var (seen, time) ? (seen + enemies + rocks, time + 1) : default;
        if (hasBoss)
            bossUpdates++;
        else if (enemies + rocks == 0)
            emptyUpdates++;
        else
            enemiesSeen += enemies + rocks;
        if (updates <= EarlySeconds * 60)
            EarlyKills = GameManager.totalEnemiesKilled - killsAtStart;
    }
}
