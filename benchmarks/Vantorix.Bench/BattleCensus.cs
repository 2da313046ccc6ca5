using Vantorix.Game;

/// <summary>What a battle was like, counted update by update.</summary>
sealed class BattleCensus
{
    const float EarlyPart = 45;

    int updates, emptyUpdates, enemiesSeen, bossUpdates;
    double killsAtStart = -1;
    BotRun? run;

    /// <summary>The wave at which each ship was lost, and to what.</summary>
    public List<string> Deaths { get; } = [];

    /// <summary>The ship's power when a boss comes.</summary>
    public int PowerAtBoss { get; private set; }

    /// <summary>The ship's fire on the boss, in multiples of the usual.</summary>
    public double BossPressure { get; private set; }

    public double EarlyKills { get; private set; }

    public bool IsOver => run?.Result != null;
    public bool IsWon => run?.Result == "won";

    /// <summary>From the first wave to the last kill.</summary>
    public double Seconds => updates / 60.0;
    public double BossSeconds => bossUpdates / 60.0;

    /// <summary>The part of the time with nothing in sight to shoot at.</summary>
    public double Emptiness => emptyUpdates / (double)Math.Max(1, updates);

    /// <summary>On average, while there were any.</summary>
    public double EnemiesInSight => enemiesSeen / (double)Math.Max(1, updates - emptyUpdates - bossUpdates);

    /// <summary>What still touches the place where the ship was: an enemy, a rock, or else a bullet. Of a boss, what it was doing.</summary>
    static string Killer()
    {
        if (GameObject.FindFirst<MGBossController>() is { } boss)
            return boss.trick is { IsWorking: true } ? "trick" : boss.currentClipName;
        if (GameManager.Instance.Mode == BattleMode.SmallBosses)
            return ":M" + LevelManager.Instance.listMiniBoss.ElementAtOrDefault(LevelManager.Instance.waveIndex);
        Vector2 ship = Player.Instance.Transform.Position;
        bool Touches(Component thing) => Vector2.Distance(thing.Transform.Position, ship) < 0.8f;
        return GameManager.aliveEnemies.Exists(Touches) ? "r" : GameManager.aliveStones.Exists(Touches) ? "s" : "b";
    }

    /// <summary>Who kept a battle from ending: kinds of enemies and where they are.</summary>
    static IEnumerable<string> Holders() => GameManager.aliveEnemies
        .Select(static enemy => $"{LevelManager.Instance.coutWave}: kind {enemy.typeEnemy} at {enemy.Transform.Position.X:0.0},{enemy.Transform.Position.Y:0.0} with {enemy.hp:0}{(enemy.Get<BoxCollider>() is { Enabled: false } ? ", untouchable" : "")}");

    public void Count()
    {
        run ??= GameObject.FindFirst<BotRun>();
        if (run == null || !LevelManager.instanceExists)
            return;
        if (run.Result == "stuck")
            Deaths.AddRange([$"STUCK with {WaveCount.Count}", .. Holders()]);
        while (Deaths.Count < run.Deaths)
            Deaths.Add(LevelManager.Instance.coutWave + Killer());
        if (GameManager.state != GameManager.State.Playing || (updates == 0 && GameManager.aliveEnemies.Count == 0))
            return;
        if (killsAtStart < 0)
            killsAtStart = GameManager.totalEnemiesKilled;
        updates++;
        bool hasBoss = GameManager.aliveEnemies.Exists(static enemy => enemy.boss);
        int enemies = GameManager.aliveEnemies.Count(static enemy => enemy.isInsideScreen && !enemy.boss);
        int rocks = GameManager.aliveStones.Count(static rock => MathF.Abs(rock.Transform.Position.Y) < 6.4f);
        if (hasBoss && bossUpdates == 0)
            PowerAtBoss = PlayerController.Instance.levelBull + 1;
        if (GameObject.FindFirst<MGBossController>()?.endurance is { Pressure: var pressure })
            BossPressure = pressure;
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
