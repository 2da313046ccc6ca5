using Vantorix.Game;

/// <summary>What a battle was like, counted update by update.</summary>
sealed class BattleCensus
{
    const float EarlyPart = 45;

    readonly HashSet<int> lateWaves = [];
    int updates, allUpdates, emptyUpdates, enemiesSeen, bossUpdates;
    double killsAtStart = -1;
    BotRun? run;
    bool wasDead;

    /// <summary>The wave at which each ship was lost, and to what.</summary>
    public List<string> Deaths { get; } = [];
    public List<string> Killers { get; } = [];

    /// <summary>Of each small boss the updates that it was fought, and what struck the ships that it took.</summary>
    public Dictionary<int, (int Updates, string[] Killers)> SmallBosses { get; } = [];

    /// <summary>The ship's power when a boss comes.</summary>
    public int PowerAtBoss { get; private set; }

    /// <summary>The ship's fire on the boss, in multiples of the usual.</summary>
    public double BossPressure { get; private set; }

    public double EarlyKills { get; private set; }

    public bool IsOver => run?.Result != null;
    public bool IsWon => run?.Result == "won";

    /// <summary>With the lives that cost little: the later ones of a battle are dear.</summary>
    public bool IsWonCheaply => IsWon && Deaths.Count <= 2;

    /// <summary>The last one that came.</summary>
    public int Reached { get; private set; }

    /// <summary>From the first wave to the last kill, as long as the ship flies.</summary>
    public double Seconds => updates / 60.0;

    /// <summary>What a player's clock says: with the way in, each lost ship and the end.</summary>
    public double WholeSeconds => allUpdates / 60.0;
    public double BossSeconds => bossUpdates / 60.0;

    /// <summary>Waves whose time ran out, where there is a clock.</summary>
    public int LateWaves => lateWaves.Count;

    /// <summary>The part of the time with nothing in sight to shoot at.</summary>
    public double Emptiness => emptyUpdates / (double)Math.Max(1, updates);

    /// <summary>On average, while there were any.</summary>
    public double EnemiesInSight => enemiesSeen / (double)Math.Max(1, updates - emptyUpdates - bossUpdates);

    /// <summary>The same, wave by wave: who is in sight while it is fought, together with the pause after it. Bosses have none.</summary>
    public SortedDictionary<int, (int Seen, int Updates)> Sky { get; } = [];

    /// <summary>What strikes the ship in this very frame, in a letter and by name. Of a boss, what he is doing.</summary>
    static (string Letter, string Name) Killer()
    {
        if (GameObject.FindFirst<MGBossController>() is { } boss)
            return boss.trick is { IsWorking: true } ? ("trick", boss.trick.GameObject.Name) : (boss.currentClipName, "a boss's " + (Player.Instance.ebull?.Name ?? "body"));
        if (Player.Instance.ebull is { } bullet)
            return ("b", bullet.Name);
        Vector2 ship = Player.Instance.Transform.Position;
        bool Touches(Component thing) => Vector2.Distance(thing.Transform.Position, ship) < 1;
        if (GameManager.aliveEnemies.Find(Touches) is { } enemy)
            return ("r", "enemy " + Doing(enemy));
        return GameManager.aliveStones.Exists(Touches) ? ("s", "rock") : ("x", Hazard(ship));
    }

    static string Doing(Enemy enemy) => enemy.Get<EnemyFly>() is not { } flight ? enemy.Name
        : enemy.isMiniWave ? "that crosses the field"
        : !flight.IsThere ? "on its way in"
        : enemy.isFlyAttack ? "on a fly attack"
        : flight.moveToChar ? "that hunts"
        : flight.jumpToChar ? "that dives"
        : flight.isSquidMove ? "that lunges"
        : flight.isMoveRound ? "on its round"
        : "that waited too long";

    static string Hazard(Vector2 ship)
    {
        Collider[] near = new Collider[64];
        int count = Physics.OverlapCircle(ship, 0.5f, near, ~0);
        return near.Take(count).FirstOrDefault(static shape => shape.GameObject.Tag is "Ebull" or "ShieldEnemy") is { } hazard
            ? (hazard.Transform.Parent?.GameObject ?? hazard.GameObject).Name : Player.Instance.struckBy?.Name ?? "something else";
    }

    /// <summary>Who kept a battle from ending: kinds of enemies and where they are.</summary>
    static IEnumerable<string> Holders() => GameManager.aliveEnemies
        .Select(static enemy => $"{Wave}: kind {enemy.typeEnemy} at {enemy.Transform.Position.X:0.0},{enemy.Transform.Position.Y:0.0} with {enemy.hp:0}{(enemy.Get<BoxCollider>() is { Enabled: false } ? ", untouchable" : "")}");

    /// <summary>A boss fought again has none.</summary>
    static int Wave => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;

    void CountSmallBoss(int updates, params string[] killers)
    {
        if (!LevelManager.instanceExists || LevelManager.Instance.listMiniBoss.ElementAtOrDefault(Wave - 1) is not (> 0 and var boss))
            return;
        (int before, string[] known) = SmallBosses.GetValueOrDefault(boss, (0, []));
        SmallBosses[boss] = (before + updates, killers.Length == 0 ? known : [.. known, .. killers]);
    }

    public void Count()
    {
        allUpdates++;
        run ??= GameObject.FindFirst<BotRun>();
        if (run == null || !SideLevels.HasBegun)
            return;
        if (run.Result == "stuck")
            Deaths.AddRange([$"STUCK with {WaveCount.Count}", .. Holders()]);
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
        bool hasBoss = GameObject.FindFirst<MGBossVariant>() != null || GameManager.aliveEnemies.Exists(static enemy => enemy.boss);
        if (GameObject.FindFirst<NWaveTerra>() is { waveTime: <= 0 } && !hasBoss)
            lateWaves.Add(Wave);
        int enemies = GameManager.aliveEnemies.Count(static enemy => enemy.isInsideScreen && !enemy.boss);
        int rocks = GameManager.aliveStones.Count(static rock => MathF.Abs(rock.Transform.Position.Y) < 6.4f);
        if (hasBoss && bossUpdates == 0)
            PowerAtBoss = PlayerController.Instance.levelBull + 1;
        if (GameObject.FindFirst<MGBossController>()?.endurance is { Pressure: var pressure })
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
        if (updates <= EarlyPart * 60)
            EarlyKills = GameManager.totalEnemiesKilled - killsAtStart;
    }
}
