namespace Vantorix.Game;

/// <summary>Decides which enemies leave their formation for a fly attack, and on which path.</summary>
public partial class FlyAttackPlanner : Component
{
    static FlyAttackPlanner? current;

    /// <summary>Null outside a battle.</summary>
    public static FlyAttackPlanner? Instance => current.Exists() ? current : null;

    // The settings. The mode sets them at the start of the battle, each wave changes some of them, and so does a mother
    // ship that launches escorts.

    /// <summary>Flights around the field, with five points each.</summary>
    public Vector2[][] Paths =
    [
        [new(-2.8f, 2), new(-1.5f, -2.5f), new(0, -4.6f), new(1.5f, -2.5f), new(2.8f, 2)],
        [new(2.8f, 2), new(1.5f, -2.5f), new(0, -4.6f), new(-1.5f, -2.5f), new(-2.8f, 2)],
        [new(-2.6f, 1), new(2.6f, -0.8f), new(-2.6f, -2.6f), new(2.4f, -4.2f), new(0, 0)],
        [new(0, 1), new(2.4f, -1), new(0, -3.6f), new(-2.4f, -1), new(0, 1.5f)],
        [new(2.9f, -1), new(2.5f, -4.4f), new(0, -5), new(-2.5f, -4.4f), new(-2.9f, -1)],
    ];

    /// <summary>Maximum number of attackers in this wave.</summary>
    public int MaxAttackers;

    /// <summary>Chance of an enemy to make a fly attack, in percent.</summary>
    public int AttackChancePercent;

    /// <summary>Whether the attackers fly side by side, and not each on a path of its own.</summary>
    public bool AreAttackersGrouped;

    /// <summary>Index in <see cref="Paths"/>; -1 for random paths.</summary>
    public int PathIndex = -1;

    /// <summary>Duration of one flight.</summary>
    public float FlightSeconds;
    public float SecondsBetweenFlights;

    /// <summary>It grows with each attacker, so that they start one after another.</summary>
    public float SecondsBeforeFirstFlight;

    /// <summary>Speed of the bullets fired in flight.</summary>
    public float BulletSpeed;
    public float SecondsBetweenBullets;

    /// <summary>The attacks of each wave. Null if all waves attack alike, on random paths.</summary>
    public List<WaveFlyAttacks>? PlannedWaves;

    /// <summary>Number of attackers chosen in this wave so far.</summary>
    public int AttackerCount;

    /// <summary>The path that the enemies of a group share.</summary>
    Vector2[] groupPath = [];

    /// <summary>
    /// Whether no enemy may leave the formation. A fast wave only passes through, a still one must remain still, and
    /// enemies that swap places must all be there.
    /// </summary>
    static bool IsFormationFixed
    {
        get
        {
            if (!LevelManager.HasInstance)
                return false;
            LevelManager waves = LevelManager.Instance;
            BaseSpawner? spawner = waves.Spawners.ElementAtOrDefault(waves.WaveIndex);
            return spawner is { Sky: WaveSky.Fast or WaveSky.Still } or EnemySpawner { IsRing: true };
        }
    }

    protected override void Wake() => current = this;

    protected override void Start()
    {
        BattleMode.Current.PlanFlyAttacks(this);
        // The first wave may already have started.
        bool hasFlyAttacks = FlightSeconds > 0;
        if (hasFlyAttacks)
            ApplyWaveSettings();
    }

    /// <summary>Applies the settings of the wave that begins.</summary>
    public void ApplyWaveSettings()
    {
        const int RandomPathPercent = 30;
        AttackerCount = 0;
        if (PlannedWaves == null)
        {
            bool isPathRandom = GameRandom.Range(0, 101) < RandomPathPercent;
            PathIndex = isPathRandom ? -1 : GameRandom.Range(0, Paths.Length);
            AreAttackersGrouped = GameRandom.Range(0, 2) == 1;
        }
        else if (!IsFormationFixed && PlannedWaves.Find(IsCurrentWave) is { } plan)
        {
            PathIndex = plan.PathIndex;
            MaxAttackers = plan.MaxAttackers;
            AttackChancePercent = plan.AttackChancePercent;
            AreAttackersGrouped = plan.FliesAsGroup;
        }
        else
        {
            MaxAttackers = 0;
        }
        if (AreAttackersGrouped)
            ChooseGroupPath();
    }

    static bool IsCurrentWave(WaveFlyAttacks wave) => wave.WaveNumber == LevelManager.CurrentWaveNumber;

    /// <summary>Prepares for the enemies that a mother ship is about to launch.</summary>
    public void PrepareGroup(int enemies)
    {
        AttackerCount = 0;
        MaxAttackers = enemies;
        AreAttackersGrouped = GameRandom.Range(0, 2) == 1;
        PathIndex = AreAttackersGrouped ? GameRandom.Range(0, Paths.Length) : -1;
    }

    /// <summary>Decides whether the enemy gets a fly attack, and sets it up.</summary>
    /// <param name="isEscort">Whether a mother ship has launched the enemy.</param>
    public void RollFlyAttack(Enemy enemy, bool isEscort)
    {
        if (isEscort)
            ApplyEscortSettings();
        if (AttackerCount >= MaxAttackers || enemy.FormationAttacks is not { Fly: { } attack })
            return;
        attack.IsPlanned = GameRandom.Range(0, 101) <= AttackChancePercent;
        if (!attack.IsPlanned)
            return;
        // A mother ship launches many enemies, so each of them fires half as often.
        Strengthen(enemy, isEscort ? 2 * SecondsBetweenBullets : SecondsBetweenBullets);
        PlanFlight(enemy, attack);
        AttackerCount++;
    }

    /// <summary>Lets all escorts attack, whatever the settings of the wave are.</summary>
    void ApplyEscortSettings()
    {
        SecondsBetweenFlights = 4;
        SecondsBeforeFirstFlight = 0.5f;
        FlightSeconds = 7;
        AttackChancePercent = 100;
        if (AreAttackersGrouped)
            ChooseGroupPath();
    }

    /// <summary>Gives an attacker more health, and sets up its gun.</summary>
    void Strengthen(Enemy enemy, float fireDelay)
    {
        enemy.MaxHealth *= 2;
        enemy.Health *= 2;
        if (BulletSpeed > 0)
            enemy.FormationAttacks!.Fly.SetUpGun(BulletSpeed, fireDelay * 100 / LosingStreakHelp.FireRatePercent);
    }

    /// <summary>Sets when the attacker starts, and where it flies.</summary>
    void PlanFlight(Enemy enemy, FlyAttack attack)
    {
        const float SecondsBetweenStarts = 0.2f;
        // Below this height, enemies would come at the ship from where no gun reaches.
        const float MinAttackY = -2.6f;
        if (!AreAttackersGrouped)
            SecondsBeforeFirstFlight += SecondsBetweenStarts;
        attack.SecondsBeforeFlight = SecondsBeforeFirstFlight;
        Vector2[] path = ChooseAttackPath(enemy) ?? attack.Path;
        attack.Path = [.. path.Select(static point => point with { Y = Math.Max(point.Y, MinAttackY) })];
    }

    /// <summary>
    /// Returns the path of the next attacker: its own, or one beside the path of the group. Returns null if the group
    /// is full.
    /// </summary>
    Vector2[]? ChooseAttackPath(Enemy enemy)
    {
        if (!AreAttackersGrouped)
            return ChoosePath(startY: enemy.Transform.Position.Y, maxDepth: 9);
        if (AttackerCount >= GroupOffsets.Length)
            return null;
        Vector2 offset = new(GroupOffsets[AttackerCount], 0);
        return [.. groupPath.Select(point => point + offset)];
    }

    /// <summary>
    /// Horizontal distances from the path of the group: the first enemy follows it, the others fly beside it.
    /// </summary>
    static readonly float[] GroupOffsets = [0, -1, 1, -2, 2];

    public void ChooseGroupPath() => groupPath = ChoosePath(startY: 0, maxDepth: 8);

    /// <summary>Returns the path chosen for the wave, or a random one.</summary>
    Vector2[] ChoosePath(float startY, float maxDepth) =>
        PathIndex < 0 ? CreateRandomPath(startY, maxDepth) : Paths[PathIndex % Paths.Length];

    /// <summary>Returns five random points below a height. The first two are not as far down as the others.</summary>
    /// <param name="maxDepth">How far below the height the last three points may be.</param>
    static Vector2[] CreateRandomPath(float startY, float maxDepth)
    {
        float[] depths = [3, 5, maxDepth, maxDepth, maxDepth];
        return
        [
            .. depths.Select(depth => new Vector2(GameRandom.Range(-4f, 4f), startY + GameRandom.Range(-depth, 0))),
        ];
    }
}
