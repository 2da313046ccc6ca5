using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns the enemies of a wave. Its object represents the wave, and is destroyed when the last enemy is gone.
/// </summary>
public partial class EnemySpawner : BaseSpawner
{
    const string SwapEvent = "SwappedEnemy";
    const float SupportGunshipHeight = 12;
    const float EscapePodHeight = 8;
    const float EscapePodSpan = 4;
    const float EscapePodGap = 3;

    /// <summary>Whether the enemies swap places after <see cref="SecondsBeforeSwap"/> seconds.</summary>
    public bool ShouldSwapPlaces;
    public float SecondsBeforeSwap;

    public float FireIntervalDeviation;
    public float SecondsBetweenRestlessJumps = 5;

    /// <summary>
    /// Whether this is a small wave that comes beside the ordinary ones, so that the level does not wait for its end.
    /// </summary>
    public bool IsMiniWave;

    /// <summary>Whether some enemies throw bombs on the harder difficulties of the campaign.</summary>
    public bool HasBombThrowers;

    /// <summary>Whether laser bombs come with the wave on these difficulties.</summary>
    public bool HasLaserBombs;

    /// <summary>Whether a support gun drifts in with the wave.</summary>
    public bool HasSupportGunship;

    /// <summary>Number of escape pods that drift in with the wave.</summary>
    public int EscapePodCount;

    readonly HardCampaignBombs hardCampaignBombs = new();

    /// <summary>Number of enemies that have not spawned yet. Not counted in mini waves.</summary>
    int unspawnedCount;
    bool hasStartedSpawning;

    /// <summary>Number of enemies and other objects that must be gone before the wave ends.</summary>
    public static int RemainingCount => WaveTracker.Count;

    public int EnemyCount => Data.Enemies.Count;

    protected override void Start()
    {
        base.Start();
        if (Data.Enemies.Count != Data.Flights.Count)
            Log.Error($"The wave {WaveDataName} has {Data.Enemies.Count} enemies, but {Data.Flights.Count} flights.");
    }

    protected override void OnEnable() => StartSwapTimer();

    void StartSwapTimer()
    {
        if (!ShouldSwapPlaces)
            return;
        StopAllRoutines();
        CurrentBattle.RingSlotPositions.Clear();
        StartRoutine(SwapAfterDelay());
    }

    IEnumerator SwapAfterDelay()
    {
        yield return Wait.Seconds(SecondsBeforeSwap);
        NamedEvents.TriggerEvent(SwapEvent);
    }

    public override void StartSpawning()
    {
        // Restart the timer, because the wave may have been loaded long before its turn.
        StartSwapTimer();
        if (!IsMiniWave)
        {
            DropCounters.WaveKillCount = 0;
            // Keeps the wave from ending before the last enemy has spawned.
            WaveTracker.Enter(this);
            unspawnedCount = Data.Enemies.Count;
        }
        if (HasSupportGunship)
            Templates.Create("SupportGun", new Vector2(GameRandom.Range(-2f, 2f), SupportGunshipHeight));
        CreateEscapePods();
        SetTutorialDropKill();
        if (HasLaserBombs)
            HardCampaignBombs.SpawnLaserBombs();
        StartSpawningEnemies();
        if (Data.SpecialEnemy != null)
            BattleManager.Instance.Mode.SpawnSpecialEnemy(Data.SpecialEnemy, Transform, Data.SpecialEnemyStrength);
        if (unspawnedCount == 0)
            WaveTracker.Leave(this);
        hasStartedSpawning = true;
    }

    void StartSpawningEnemies()
    {
        PrepareFormations();
        for (int i = 0; i < Data.Enemies.Count; i++)
        {
            EnemyData enemyData = Data.Enemies[i].Copy();
            FlightData flight = i < Data.Flights.Count ? Data.Flights[i].Copy() : new FlightData();
            Adapt(enemyData, flight);
            StartRoutine(SpawnOne(enemyData, flight, i));
        }
    }

    /// <summary>Changes the wave's data of one enemy and its flight. Both are copies, made for this battle.</summary>
    void Adapt(EnemyData enemy, FlightData flight)
    {
        const float MinBulletSpeed = 2;
        const float MaxBulletSpeed = 12;
        const float MinJumpSeconds = 1.2f;
        if (flight.ShouldJumpWhenHit)
            flight.ShouldJumpAtShip = false;
        BattleManager.Instance.Mode.AdaptEnemy(this, enemy, flight);
        enemy.BulletSpeed = Math.Clamp(enemy.BulletSpeed, MinBulletSpeed, MaxBulletSpeed);
        flight.JumpSeconds = Math.Max(flight.JumpSeconds, MinJumpSeconds);
    }

    /// <summary>Creates the escape pods. Each has a lane of its own, and they come one after another.</summary>
    void CreateEscapePods()
    {
        for (int i = 0; i < EscapePodCount; i++)
        {
            float x = (GameRandom.Range(0, 1f) + i) * EscapePodSpan / EscapePodCount - EscapePodSpan / 2;
            Templates.Create("Enemies/EscapePod", new Vector2(x, EscapePodHeight + i * EscapePodGap));
        }
    }

    /// <summary>Spawns an enemy when its turn comes. At most one spawns per frame.</summary>
    IEnumerator SpawnOne(EnemyData enemyData, FlightData flight, int index)
    {
        for (int frame = 0; frame < index; frame++)
            yield return null;
        while (!IsCalled(flight.FormationIndex))
            yield return null;
        if (flight.SpawnDelay > 0)
            yield return Wait.Seconds(flight.SpawnDelay);
        if (HasBombThrowers)
            hardCampaignBombs.MakeThrowerIfDue(enemyData, Data.Enemies.Count);
        Vector2 outsideScreen = new(8, 0);
        GameObject spawned = Pools.Spawn(
            GetTemplate(flight),
            outsideScreen,
            Transform.Rotation,
            GetTransform(flight.FormationIndex)
        );
        if (spawned.Get<Enemy>() is { } enemy)
            SetUp(enemy, enemyData, flight);
        if (unspawnedCount > 0)
        {
            unspawnedCount--;
            if (unspawnedCount == 0)
                WaveTracker.Leave(this);
        }
        formations[flight.FormationIndex].UnspawnedCount--;
    }

    /// <summary>
    /// In the tutorial, sets the kill that drops the first power-up of the wave, and reports the player's progress.
    /// </summary>
    static void SetTutorialDropKill()
    {
        if (!GameContext.Instance.IsTutorial)
            return;
        bool isSecondWave = TutorialProgress.PassedWaves > 0;
        int[] kills = isSecondWave ? TutorialProgress.SecondWaveBonusKills : TutorialProgress.FirstWaveBonusKills;
        DropCounters.BonusKillNumber = kills[0];
        if (TutorialProgress.PassedWaves is 0 or 1)
            AnalyticsManager.Instance.PlayerProperties.SetTutorialStep(4 + TutorialProgress.PassedWaves);
        TutorialProgress.NextBonusIndex++;
    }

    static string GetTemplate(FlightData flight)
    {
        if (flight.ShouldLunge)
            return "Enemies/Squid";
        return flight.IsTeleporter ? "Enemies/Gun" : BattleManager.Instance.Mode.EnemyTemplate;
    }

    /// <summary>Gives a spawned enemy its data, and sends it on its flight.</summary>
    void SetUp(Enemy enemy, EnemyData enemyData, FlightData flight)
    {
        enemy.IsInExtraWave = IsMiniWave;
        enemy.ApplyWaveData(enemyData, FireIntervalDeviation);
        if (enemyData.TrailElement != ElementType.None)
            AddElementTrail(enemy, enemyData);
        enemy.StartInWave();
        enemy
            .Get<EnemyFlight>()!
            .StartFlight(flight, SecondsBetweenRestlessJumps, IsMiniWave || flight.ShouldFlyThrough);
    }

    static void AddElementTrail(Enemy enemy, EnemyData enemyData)
    {
        ElementalTrail trail = enemy.GameObject.GetOrAdd<ElementalTrail>();
        trail.Show(enemyData.TrailElement);
        enemy.ElementalTrail = trail;
        enemy.DeathBlastElement = enemyData.DeathBlastElement;
    }

    protected override void OnDestroy() => WaveTracker.Leave(this);

    protected override void Update()
    {
        CallNextFormation();
        if (!hasStartedSpawning)
            return;
        if (IsMiniWave && Array.TrueForAll(formations, IsGone))
            GameObject.Destroy();
        else if (!IsMiniWave && IsCleared())
            EndWave();
    }

    bool IsCleared()
    {
        if (WaveTracker.Count != 0 || BattleManager.State != BattleState.Playing)
            return false;
        return !BattleManager.Instance.Mode.WaitsForFormations || Array.TrueForAll(formations, IsEmpty);
    }

    void EndWave()
    {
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
