using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Spawns the enemies of a wave. Its object represents the wave, and is destroyed when the last enemy is gone.
/// </summary>
public partial class SpawnEnemy : BaseSpawner
{
    const string SwapEvent = "SwappedEnemy";
    const float SupportGunHeight = 12;
    const float EscapePodHeight = 8;
    const float EscapePodSpan = 4;
    const float EscapePodGap = 3;

    /// <summary>Whether the enemies swap places, and after how many seconds.</summary>
    public bool isWaveSwap;
    public float delayStartSwap;

    /// <summary>Whether enemies hold their fire until they have flown in.</summary>
    public bool checkMove;

    /// <summary>Whether all enemies fly in at once.</summary>
    public bool nowEndMove;
    public float randomTimeShot;
    public float speedBullBonus;
    public float timedelayMoveEndless = 5;

    /// <summary>Extra waves beside the real ones. The level does not wait for them.</summary>
    public bool isMiniWave;
    public bool isTrap;

    public int hpBonus;
    public int levelEndless;

    /// <summary>Whether a support gun drifts in with the wave.</summary>
    public bool hasSupportGun;

    /// <summary>Number of escape pods that drift in with the wave.</summary>
    public int escapePods;

    int unspawnedCount;
    bool startCheckEnd;

    /// <summary>Number of enemies and other objects that must be gone before the wave ends.</summary>
    public static int count => WaveTracker.Count;

    bool isExtraWave => isMiniWave || isTrap;

    protected override void Start()
    {
        base.Start();
        // The message means: "Check the data, this level is broken."
        if (data.Enemies.Count != data.Flights.Count)
            Log.Error("================ Cần xem lại Data, Level này bị lỗi: " + nameData);
    }

    protected override void OnEnable() => StartSwapTimer();

    void StartSwapTimer()
    {
        if (!isWaveSwap)
            return;
        StopAllRoutines();
        GAMESTATE.listSwapEnemy.Clear();
        StartRoutine(StartSwap());
    }

    IEnumerator StartSwap()
    {
        yield return Wait.Seconds(delayStartSwap);
        EventManager.TriggerEvent(SwapEvent);
    }

    public override void StartSpawn()
    {
        CheckCustomizeHP();
        // Restart the timer, because the wave may have been loaded long before its turn.
        StartSwapTimer();
        if (!isExtraWave)
        {
            ItemManager.enemyDeathCount = 0;
            // Keeps the wave from ending before the last enemy has spawned.
            WaveTracker.Enter(this);
            unspawnedCount = data.Enemies.Count;
        }
        if (hasSupportGun)
            Templates.Create("SupportGun", new Vector2(Rng.Range(-2f, 2f), SupportGunHeight));
        // Each pod has its own lane, and they come one after another.
        for (int i = 0; i < escapePods; i++)
        {
            float x = (Rng.Range(0, 1f) + i) * EscapePodSpan / escapePods - EscapePodSpan / 2;
            Templates.Create("EscapePod", new Vector2(x, EscapePodHeight + i * EscapePodGap));
        }
        CheckTutorialBonus();
        AttachRocket();
        HashSet<int> carriers = PickPrizeCarriers();
        PrepareFormations();
        for (int i = 0; i < data.Enemies.Count; i++)
        {
            EnemyObject ene = data.Enemies[i].Copy();
            EnemyFlyObject fly = i < data.Flights.Count ? data.Flights[i].Copy() : new EnemyFlyObject();
            ene.isDropBonusDailyChallenge = carriers.Contains(i);
            AdaptToMode(ene, fly, i);
            StartRoutine(SpawnOne(ene, fly, i));
        }
        if (GameManager.Instance.isUniverseX)
            SpawnSpecialEnemy();
        else
            data.SpecialEnemy?.Spawn(Transform, data.SpecialEnemyStrength);
        if (unspawnedCount == 0)
            WaveTracker.Leave(this);
        startCheckEnd = true;
    }

    /// <summary>Waits for its turn, so that at most one enemy spawns per frame.</summary>
    IEnumerator SpawnOne(EnemyObject ene, EnemyFlyObject fly, int index)
    {
        for (int frame = 0; frame < index; frame++)
            yield return null;
        while (!IsCalled(fly.formation))
            yield return null;
        if (fly.delayTimeStart > 0)
            yield return Wait.Seconds(fly.delayTimeStart);
        if (attachBomb)
            ModifyLevelHard(ene);
        Vector2 outsideScreen = new(8, 0);
        GameObject spawned = Pools.Spawn(
            TemplateFor(fly),
            outsideScreen,
            Transform.Rotation,
            TransformOf(fly.formation)
        );
        if (spawned.Get<Enemy>() is { } enemy)
            SetUp(enemy, ene, fly);
        if (unspawnedCount > 0 && --unspawnedCount == 0)
            WaveTracker.Leave(this);
        formations[fly.formation].UnspawnedCount--;
    }

    static string TemplateFor(EnemyFlyObject fly)
    {
        if (fly.isSquidMove)
            return "EnemySquid";
        return fly.isTeleEnemy ? "EnemyGun" : GameManager.Instance.Mode.EnemyTemplate;
    }

    void SetUp(Enemy enemy, EnemyObject ene, EnemyFlyObject fly)
    {
        GameManager battle = GameManager.Instance;
        enemy.isMiniWave = isExtraWave;
        ene.hp = HealthOf(ene);
        ene.speedBullet += speedBullBonus;
        enemy.SetInfo(ene, randomTimeShot);
        if (ene.elemTrailType != ElementType.None)
            AddElementTrail(enemy, ene);
        float entryFactor = PlayerController.HasSquad(PilotSquad.Snowflake) ? 0.8f : 1;
        enemy.StartNew(checkMove ? entryFactor * fly.durationMove : 0, 0);
        if (battle.isHeroMode)
            ResetEnemy(enemy.Transform);
        enemy.Get<EnemyFly>()!.StartFly(fly, timedelayMoveEndless, isExtraWave || fly.leaves);
        if (!battle.isUniverseX)
            return;
        enemy.Transform.LocalScale *= 0.9f;
        if (enemy.enemyOld)
            enemy.SetHp(enemy.hp / 10);
    }

    static void AddElementTrail(Enemy enemy, EnemyObject ene)
    {
        MGElementalTrail trail = enemy.GameObject.GetOrAdd<MGElementalTrail>();
        trail.elemType = ene.elemTrailType;
        trail.InitTrail();
        trail.ActivateTrail(true, -1);
        enemy.elemTrail = trail;
        enemy.elemDBombType = ene.elemDBombType;
    }

    protected override void OnDestroy() => WaveTracker.Leave(this);

    protected override void Update()
    {
        CallNextFormation();
        if (isMiniWave && startCheckEnd && Array.TrueForAll(formations, IsGone))
            GameObject.Destroy();
        if (isExtraWave || !startCheckEnd || GameManager.state != GameManager.State.Playing || WaveTracker.Count > 0)
            return;
        GameManager battle = GameManager.Instance;
        if ((battle.isHeroMode || battle.isUniverseX) && !Array.TrueForAll(formations, IsEmpty))
            return;
        if (battle.isHellMode)
            LoadWaveHellMode.StartNext(Transform.Parent);
        GameObject.Destroy();
    }

    static bool IsGone(WaveFormation formation) => formation.UnspawnedCount <= 0 && IsEmpty(formation);

    /// <summary>
    /// Returns whether a formation has no enemies left. An enemy that flies off the field during an attack leaves its
    /// slot marker behind, which must not keep the wave from ending. Only markers have no child objects.
    /// </summary>
    static bool IsEmpty(WaveFormation formation)
    {
        foreach (Transform child in formation.Transform.Children)
        {
            if (child.ChildCount > 0)
                return false;
        }
        return true;
    }
}
