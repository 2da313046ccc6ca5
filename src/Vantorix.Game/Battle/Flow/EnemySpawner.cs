using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Spawns the enemies of a wave. Its object represents the wave, and is destroyed when the last enemy is gone.
/// </summary>
public partial class EnemySpawner : BaseSpawner
{
    const string SwapEvent = "SwappedEnemy";
    const float SupportGunHeight = 12;
    const float EscapePodHeight = 8;
    const float EscapePodSpan = 4;
    const float EscapePodGap = 3;

    /// <summary>Whether the enemies swap places, and after how many seconds.</summary>
    public bool ShouldSwapPlaces;
    public float SecondsBeforeSwap;

    /// <summary>Whether enemies hold their fire until they have flown in.</summary>
    public bool ShouldHoldFireInFlight;

    /// <summary>Whether all enemies fly in at once.</summary>
    public bool ShouldFlyInTogether;
    public float FireIntervalDeviation;
    public float BulletSpeedBonus;
    public float SecondsBetweenRestlessJumps = 5;

    /// <summary>Extra waves beside the real ones. The level does not wait for them.</summary>
    public bool IsMiniWave;
    public bool IsTrap;

    public int HpBonus;
    public int EndlessLevel;

    /// <summary>Whether a support gun drifts in with the wave.</summary>
    public bool HasSupportGun;

    /// <summary>Number of escape pods that drift in with the wave.</summary>
    public int EscapePodCount;

    int unspawnedCount;
    bool hasStartedSpawning;

    /// <summary>Number of enemies and other objects that must be gone before the wave ends.</summary>
    public static int RemainingCount => WaveTracker.Count;

    bool IsExtraWave => IsMiniWave || IsTrap;

    protected override void Start()
    {
        base.Start();
        // The message means: "Check the data, this level is broken."
        if (Data.Enemies.Count != Data.Flights.Count)
            Log.Error("================ Cần xem lại Data, Level này bị lỗi: " + WaveDataName);
    }

    protected override void OnEnable() => StartSwapTimer();

    void StartSwapTimer()
    {
        if (!ShouldSwapPlaces)
            return;
        StopAllRoutines();
        GameState.SwappedEnemyPositions.Clear();
        StartRoutine(SwapAfterDelay());
    }

    IEnumerator SwapAfterDelay()
    {
        yield return Wait.Seconds(SecondsBeforeSwap);
        NamedEvents.TriggerEvent(SwapEvent);
    }

    public override void StartSpawn()
    {
        SetHpBonus();
        // Restart the timer, because the wave may have been loaded long before its turn.
        StartSwapTimer();
        if (!IsExtraWave)
        {
            PlayerState.KilledEnemyCount = 0;
            // Keeps the wave from ending before the last enemy has spawned.
            WaveTracker.Enter(this);
            unspawnedCount = Data.Enemies.Count;
        }
        if (HasSupportGun)
            Templates.Create("SupportGun", new Vector2(GameRandom.Range(-2f, 2f), SupportGunHeight));
        // Each pod has its own lane, and they come one after another.
        for (int i = 0; i < EscapePodCount; i++)
        {
            float x = (GameRandom.Range(0, 1f) + i) * EscapePodSpan / EscapePodCount - EscapePodSpan / 2;
            Templates.Create("EscapePod", new Vector2(x, EscapePodHeight + i * EscapePodGap));
        }
        SetTutorialDropKill();
        AddLaserBombs();
        HashSet<int> carriers = PickPrizeCarriers();
        PrepareFormations();
        for (int i = 0; i < Data.Enemies.Count; i++)
        {
            EnemyData ene = Data.Enemies[i].Copy();
            FlightData fly = i < Data.Flights.Count ? Data.Flights[i].Copy() : new FlightData();
            ene.HasExtraChallengeGold = carriers.Contains(i);
            AdaptToMode(ene, fly, i);
            StartRoutine(SpawnOne(ene, fly, i));
        }
        if (BattleManager.Instance.IsUniverseX)
            SpawnSpecialEnemy();
        else
            Data.SpecialEnemy?.Spawn(Transform, Data.SpecialEnemyStrength);
        if (unspawnedCount == 0)
            WaveTracker.Leave(this);
        hasStartedSpawning = true;
    }

    /// <summary>Waits for its turn, so that at most one enemy spawns per frame.</summary>
    IEnumerator SpawnOne(EnemyData ene, FlightData fly, int index)
    {
        for (int frame = 0; frame < index; frame++)
            yield return null;
        while (!IsCalled(fly.FormationIndex))
            yield return null;
        if (fly.SpawnDelay > 0)
            yield return Wait.Seconds(fly.SpawnDelay);
        if (HasBombThrowers)
            TryMakeBombThrower(ene);
        Vector2 outsideScreen = new(8, 0);
        GameObject spawned = Pools.Spawn(
            TemplateFor(fly),
            outsideScreen,
            Transform.Rotation,
            TransformOf(fly.FormationIndex)
        );
        if (spawned.Get<Enemy>() is { } enemy)
            SetUp(enemy, ene, fly);
        if (unspawnedCount > 0 && --unspawnedCount == 0)
            WaveTracker.Leave(this);
        formations[fly.FormationIndex].UnspawnedCount--;
    }

    static string TemplateFor(FlightData fly)
    {
        if (fly.ShouldLunge)
            return "EnemySquid";
        return fly.IsTeleporter ? "EnemyGun" : BattleManager.Instance.Mode.EnemyTemplate;
    }

    void SetUp(Enemy enemy, EnemyData ene, FlightData fly)
    {
        BattleManager battle = BattleManager.Instance;
        enemy.IsInExtraWave = IsExtraWave;
        ene.Hp = HpOf(ene);
        ene.BulletSpeed += BulletSpeedBonus;
        enemy.ApplyWaveData(ene, FireIntervalDeviation);
        if (ene.TrailElement != ElementType.None)
            AddElementTrail(enemy, ene);
        float entryFactor = PlayerController.HasSquad(PilotSquad.Snowflake) ? 0.8f : 1;
        enemy.StartInWave(ShouldHoldFireInFlight ? entryFactor * fly.EntrySeconds : 0, 0);
        if (battle.IsHeroMode)
            RemovePlanetBehaviours(enemy.Transform);
        enemy.Get<EnemyFlight>()!.StartFlight(fly, SecondsBetweenRestlessJumps, IsExtraWave || fly.ShouldFlyThrough);
        if (!battle.IsUniverseX)
            return;
        enemy.Transform.LocalScale *= 0.9f;
        if (enemy.IsMiniBoss)
            enemy.SetFullHp(enemy.Hp / 10);
    }

    static void AddElementTrail(Enemy enemy, EnemyData ene)
    {
        ElementalTrail trail = enemy.GameObject.GetOrAdd<ElementalTrail>();
        trail.Element = ene.TrailElement;
        trail.CreateTrail();
        trail.SwitchTrail(true, -1);
        enemy.ElementalTrail = trail;
        enemy.DeathBlastElement = ene.DeathBlastElement;
    }

    protected override void OnDestroy() => WaveTracker.Leave(this);

    protected override void Update()
    {
        CallNextFormation();
        if (IsMiniWave && hasStartedSpawning && Array.TrueForAll(formations, IsGone))
            GameObject.Destroy();
        if (
            IsExtraWave
            || !hasStartedSpawning
            || BattleManager.State != BattleManager.BattleState.Playing
            || WaveTracker.Count > 0
        )
            return;
        BattleManager battle = BattleManager.Instance;
        if ((battle.IsHeroMode || battle.IsUniverseX) && !Array.TrueForAll(formations, IsEmpty))
            return;
        if (battle.IsHellMode)
            HellMap.StartNextWaveIn(Transform.Parent);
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
