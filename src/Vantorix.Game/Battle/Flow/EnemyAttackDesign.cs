namespace Vantorix.Game;

/// <summary>Decides which enemies leave their formation for a fly attack, and on which path.</summary>
public partial class EnemyAttackDesign : Component
{
    static EnemyAttackDesign? current;

    /// <summary>Null outside a battle.</summary>
    public static EnemyAttackDesign? instance => current.IsAlive() ? current : null;

    /// <summary>Loops through the field, with five points each.</summary>
    public Vector2[][] path =
    [
        [new(-2.8f, 2), new(-1.5f, -2.5f), new(0, -4.6f), new(1.5f, -2.5f), new(2.8f, 2)],
        [new(2.8f, 2), new(1.5f, -2.5f), new(0, -4.6f), new(-1.5f, -2.5f), new(-2.8f, 2)],
        [new(-2.6f, 1), new(2.6f, -0.8f), new(-2.6f, -2.6f), new(2.4f, -4.2f), new(0, 0)],
        [new(0, 1), new(2.4f, -1), new(0, -3.6f), new(-2.4f, -1), new(0, 1.5f)],
        [new(2.9f, -1), new(2.5f, -4.4f), new(0, -5), new(-2.5f, -4.4f), new(-2.9f, -1)],
    ];

    /// <summary>Number of attackers chosen in this wave so far, and their maximum.</summary>
    public int countEnemy;
    public int maxEnemyFly;

    /// <summary>Chance of an enemy to make a fly attack, in percent.</summary>
    public int maxFlyAttack;

    /// <summary>1 if the enemies fly as a group.</summary>
    public int goGroup;

    /// <summary>Index in <see cref="path"/>; -1 for random paths.</summary>
    public int typeFlyPath = -1;

    /// <summary>Seconds of one flight, between two flights, and before the first one.</summary>
    public float timeFly;
    public float timeWaitNextFly;
    public float timeDelayFly;

    /// <summary>Speed of the bullets fired in flight, and seconds between them.</summary>
    public float speedFlyBullet;
    public float delayFlyBullet;
    public LevelDesign? levelDesign;

    /// <summary>
    /// Horizontal offsets within a group: the first enemy in the middle, the next one left, one right…
    /// </summary>
    static readonly float[] GroupOffsets = [0, -1, 1, -2, 2];

    /// <summary>
    /// Lowest point of an attack. Further down, enemies would come at the ship from where no gun reaches.
    /// </summary>
    const float MinAttackY = -2.6f;

    Vector2[] listPosPath = [];

    static GameManager? Battle => GameManager.Instance;

    static int Wave => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;

    /// <summary>
    /// Whether the wave keeps its formation: a fast one only passes through, a still one must remain still, and a ring
    /// needs all its members.
    /// </summary>
    static bool IsFormationFixed
    {
        get
        {
            if (!LevelManager.instanceExists)
                return false;
            LevelManager waves = LevelManager.Instance;
            BaseSpawner? spawner = waves.spawners.ElementAtOrDefault(waves.waveIndex);
            return spawner is { Sky: WaveSky.Fast or WaveSky.Still } or SpawnEnemy { isWaveSwap: true };
        }
    }

    protected override void Wake() => current = this;

    protected override void Start()
    {
        if (Battle is not { } battle)
            return;
        if (battle.isCampaign)
            SetUpCampaign();
        else if (battle.isEvent)
            SetUpEvent(GameManager.levelScene);
        else if (battle.multiPlayer || battle.fourPvP)
            SetUpMatch(Wave);
    }

    void SetUpCampaign()
    {
        levelDesign = LoadLevelDesign.Of(GameManager.levelScene);
        if (levelDesign == null)
            return;
        float factor = GameManager.CampaignDifficulty switch
        {
            CampaignDifficulty.Hard => 1.1f,
            CampaignDifficulty.Crazy => 1.2f,
            _ => 1,
        };
        timeFly = levelDesign.timeFly / factor;
        speedFlyBullet = levelDesign.speedFlyBullet * factor;
        delayFlyBullet = levelDesign.delayFlyBullet / factor;
        timeWaitNextFly = Rng.Range(2f, 4f);
        // The first wave may already have started.
        SetInfoNextWave();
    }

    void SetUpEvent(int level)
    {
        maxEnemyFly = level < 15 ? level / 5 + 1 : 3;
        maxFlyAttack = level / 2 + 4;
        timeFly = 10 - 0.125f * level;
        timeWaitNextFly = Rng.Range(2f, 5f);
        timeDelayFly = Rng.Range(1f, 3.5f);
        speedFlyBullet = level / 10f + 3;
        delayFlyBullet = 3 - level / 20f;
        SetInfoNextWave();
    }

    void SetUpMatch(int wave)
    {
        maxEnemyFly = wave < 15 ? wave / 3 + 1 : 5;
        maxFlyAttack = 2 * wave + 10;
        timeFly = 7;
        timeWaitNextFly = Rng.Range(2f, 4f);
        timeDelayFly = Rng.Range(0.5f, 3f);
        speedFlyBullet = 6;
        delayFlyBullet = 1.5f;
        SetInfoNextWave();
    }

    /// <summary>Applies the settings of the wave that begins.</summary>
    public void SetInfoNextWave()
    {
        countEnemy = 0;
        if (Battle is not { isCampaign: true })
        {
            typeFlyPath = Rng.Range(0, 101) > 29 ? Rng.Range(0, path.Length) : -1;
            goGroup = Rng.Range(0, 2);
        }
        else if (!IsFormationFixed && levelDesign?.listWave.Find(static wave => wave.wave == Wave) is { } plan)
        {
            typeFlyPath = plan.typeFlyPath;
            maxEnemyFly = plan.maxEnemyFly;
            maxFlyAttack = plan.maxFlyAttack;
            goGroup = plan.goGroup;
        }
        else
        {
            maxEnemyFly = 0;
        }
        if (goGroup == 1)
            SetPosGroup(typeFlyPath < 0);
    }

    /// <summary>Prepares for enemies launched by a mother ship, which attack as a group.</summary>
    public void PrepareGroup(int enemies)
    {
        countEnemy = 0;
        maxEnemyFly = enemies;
        goGroup = Rng.Range(0, 2);
        typeFlyPath = goGroup == 1 ? Rng.Range(0, path.Length) : -1;
    }

    public void SetPosGroup(bool isRandomPath) =>
        listPosPath = isRandomPath ? RandomPath(0, -8) : path[typeFlyPath % path.Length];

    /// <summary>Returns five random points below a height. The first two are not as far down as the others.</summary>
    static Vector2[] RandomPath(float startY, float lowest)
    {
        float[] depths = [-3, -5, lowest, lowest, lowest];
        return [.. depths.Select(depth => new Vector2(Rng.Range(-4f, 4f), startY + Rng.Range(depth, 0)))];
    }

    /// <summary>Decides whether the enemy gets a fly attack, and sets it up.</summary>
    public void CheckActiveFly(Transform enemyTrans, bool isMiniEnemy, Enemy enemy)
    {
        if (isMiniEnemy)
        {
            timeWaitNextFly = 4;
            timeDelayFly = 0.5f;
            timeFly = 7;
            maxFlyAttack = 100;
            if (goGroup == 1)
                SetPosGroup(typeFlyPath < 0);
        }
        if (countEnemy >= maxEnemyFly)
            return;
        enemy.isFlyAttack = Rng.Range(0, 101) <= maxFlyAttack;
        if (!enemy.isFlyAttack)
            return;
        // A mother ship launches many enemies, so each of them fires half as often.
        PrepareAttacker(enemy, isMiniEnemy ? 2 * delayFlyBullet : delayFlyBullet);
        Vector2[] points = enemy.posRandomFly;
        if (goGroup != 1)
        {
            timeDelayFly += 0.2f;
            points = typeFlyPath < 0 ? RandomPath(enemyTrans.Position.Y, -9) : path[typeFlyPath % path.Length];
        }
        else if (countEnemy < GroupOffsets.Length)
        {
            Vector2 offset = new(GroupOffsets[countEnemy], 0);
            points = [.. listPosPath.Select(point => point + offset)];
        }
        enemy.posRandomFly = [.. points.Select(static point => point with { Y = Math.Max(point.Y, MinAttackY) })];
        countEnemy++;
        enemy.delayFly = timeDelayFly;
    }

    void PrepareAttacker(Enemy enemy, float fireDelay)
    {
        enemy.maxHp *= 2;
        enemy.hp *= 2;
        if (enemy.skarvelShotFly == null || speedFlyBullet <= 0)
            return;
        enemy.skarvelShotFly._BulletSpeed = speedFlyBullet;
        if (enemy.flyWeapon is { _ShotList.Count: > 0 } gun)
            gun._ShotList[0]._AfterDelay = fireDelay * 100 / LevelDifficultController.FireRate;
    }
}
