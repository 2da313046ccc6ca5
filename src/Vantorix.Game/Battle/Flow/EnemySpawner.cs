using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns the enemies of a wave. Its object represents the wave, and is destroyed when the last enemy is gone.
/// </summary>
public partial class EnemySpawner : BaseSpawner
{
    /// <summary>The event that sets the ring in motion. RingMove waits for it.</summary>
    const string RingEvent = "SwappedEnemy";
    const float SupportGunshipHeight = 12;
    const float EscapePodHeight = 8;
    const float EscapePodSpan = 4;
    const float EscapePodGap = 3;

    /// <summary>Whether the enemies form a ring, in which each moves on to the slot of the next one.</summary>
    public bool IsRing;

    /// <summary>Seconds until the ring starts to move.</summary>
    public float SecondsBeforeRingMoves;

    /// <summary>How much the interval between an enemy's shots may differ from the wave's data, in seconds.</summary>
    public float FireIntervalDeviation;

    /// <summary>Seconds that an enemy stays in its slot between two flights at the ship.</summary>
    public float SecondsBetweenRestlessJumps = 5;

    /// <summary>
    /// Whether this is a small wave that comes beside the ordinary ones, so that the level does not wait for its end.
    /// </summary>
    public bool IsExtraWave;

    /// <summary>Whether some enemies throw bombs on the harder difficulties of the campaign.</summary>
    public bool HasBombThrowers;

    /// <summary>Whether laser bombs come with the wave on the harder difficulties of the campaign.</summary>
    public bool HasLaserBombs;

    /// <summary>Whether a support gun drifts in with the wave.</summary>
    public bool HasSupportGunship;

    /// <summary>Number of escape pods that drift in with the wave.</summary>
    public int EscapePodCount;

    readonly HardCampaignBombs hardCampaignBombs = new();

    /// <summary>Number of enemies that have not spawned yet. Not counted in extra waves.</summary>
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

    protected override void OnEnable() => StartRingTimer();

    void StartRingTimer()
    {
        if (!IsRing)
            return;
        StopAllRoutines();
        CurrentBattle.RingSlotPositions.Clear();
        StartRoutine(MoveRingAfterDelay());
    }

    IEnumerator MoveRingAfterDelay()
    {
        yield return Wait.Seconds(SecondsBeforeRingMoves);
        NamedEvents.TriggerEvent(RingEvent);
    }

    public override void StartSpawning()
    {
        // Restart the timer, because the wave may have been loaded long before its turn.
        StartRingTimer();
        if (!IsExtraWave)
            KeepWaveFromEnding();
        CreateHelpers();
        if (GameContext.Instance.IsTutorial)
            PrepareTutorialWave();
        if (HasLaserBombs)
            HardCampaignBombs.SpawnLaserBombs();
        StartSpawningEnemies();
        if (Data.SpecialEnemy != null)
            BattleManager.Instance.Mode.SpawnSpecialEnemy(Data.SpecialEnemy, Transform, Data.SpecialEnemyStrength);
        // A wave without enemies can end at once.
        if (unspawnedCount == 0)
            WaveTracker.Leave(this);
        hasStartedSpawning = true;
    }

    /// <summary>Lets the level wait for this wave until its last enemy has spawned and all of them are gone.</summary>
    void KeepWaveFromEnding()
    {
        BattleDrops.WaveKillCount = 0;
        WaveTracker.Enter(this);
        unspawnedCount = Data.Enemies.Count;
    }

    /// <summary>
    /// Creates what helps the player in this wave: a gun, and escape pods. Each pod has a lane of its own, and they
    /// come one after another.
    /// </summary>
    void CreateHelpers()
    {
        if (HasSupportGunship)
            Templates.Create("SupportGun", new Vector2(GameRandom.Range(-2f, 2f), SupportGunshipHeight));
        for (int i = 0; i < EscapePodCount; i++)
        {
            float x = (GameRandom.Range(0, 1f) + i) * EscapePodSpan / EscapePodCount - EscapePodSpan / 2;
            Templates.Create("Enemies/EscapePod", new Vector2(x, EscapePodHeight + i * EscapePodGap));
        }
    }

    /// <summary>Sets the kill that drops the first power-up of the wave, and reports the player's progress.</summary>
    static void PrepareTutorialWave()
    {
        const int FirstWaveStep = 4;
        bool isSecondWave = TutorialProgress.PassedWaves > 0;
        int[] kills = isSecondWave ? TutorialProgress.SecondWaveBonusKills : TutorialProgress.FirstWaveBonusKills;
        BattleDrops.BonusKillNumber = kills[0];
        if (TutorialProgress.PassedWaves is 0 or 1)
            AnalyticsManager.Instance.PlayerProperties.SetTutorialStep(FirstWaveStep + TutorialProgress.PassedWaves);
        TutorialProgress.NextBonusIndex++;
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

    /// <summary>Spawns an enemy as soon as its formation comes. At most one spawns per frame.</summary>
    IEnumerator SpawnOne(EnemyData enemyData, FlightData flight, int index)
    {
        for (int frame = 0; frame < index; frame++)
            yield return null;
        while (!HasFormationStarted(flight.FormationIndex))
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

    static string GetTemplate(FlightData flight)
    {
        if (flight.ShouldLunge)
            return "Enemies/Squid";
        return flight.IsTeleporter ? "Enemies/Gun" : BattleManager.Instance.Mode.EnemyTemplate;
    }

    /// <summary>Gives a spawned enemy its data, and sends it on its flight.</summary>
    void SetUp(Enemy enemy, EnemyData enemyData, FlightData flight)
    {
        enemy.IsInExtraWave = IsExtraWave;
        enemy.ApplyWaveData(enemyData, FireIntervalDeviation);
        if (enemyData.TrailElement != ElementType.None)
            AddElementTrail(enemy, enemyData);
        enemy.StartInWave();
        enemy
            .Get<EnemyFlight>()!
            .StartFlight(flight, SecondsBetweenRestlessJumps, IsExtraWave || flight.ShouldFlyThrough);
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
        StartNextFormationIfDue();
        if (!hasStartedSpawning)
            return;
        if (IsExtraWave && Array.TrueForAll(formations, IsGone))
            GameObject.Destroy();
        else if (!IsExtraWave && IsCleared())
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
