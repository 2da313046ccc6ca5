namespace Vantorix.Game;

/// <summary>How the waves of a mode come, and how strong their enemies are.</summary>
public partial class BattleMode
{
    // How the waves come. The parameter "waves" is the manager of all waves in the battle.

    /// <summary>
    /// Starts to load waves: the first ones, or the next ones in modes that load them bit by bit during the battle.
    /// </summary>
    public virtual void LoadWaves(LevelManager waves, bool areFirst) =>
        waves.StartRoutine(waves.LoadWaves(areFirst ? waves.OnLoadDone : null));

    /// <summary>Creates the waves, inactive at first.</summary>
    public virtual void CreateWaves(LevelManager waves) => waves.CreateCampaignWaves();

    /// <summary>
    /// Called when the first waves are loaded. Shows the first one, except in modes that wait for other players.
    /// </summary>
    public virtual void OnWavesLoaded(LevelManager waves)
    {
        // The tutorial shows its waves itself.
        if (!GameContext.Instance.IsTutorial)
            ShowNextWave(waves);
    }

    /// <summary>Starts a battle without end, or goes on with a saved one.</summary>
    public virtual void StartEndless(LevelManager waves, bool isResumed) => ShowNextWave(waves);

    /// <summary>Makes the next wave the current one, and announces its boss, if it has one.</summary>
    public virtual void ShowNextWave(LevelManager waves) => waves.ShowCampaignWave();

    /// <summary>
    /// Lets the enemies of the current wave come, two seconds after its number was announced. Some modes wait less.
    /// </summary>
    public virtual void StartAnnouncedWave(LevelManager waves) => waves.StartWaveSoon();

    /// <summary>The total number of waves, in modes that load them bit by bit during the battle.</summary>
    public virtual int ChunkedWaveCount => 0;

    /// <summary>
    /// Whether a wave also waits for enemies that are in its formations, but not in the <see cref="WaveTracker"/>.
    /// </summary>
    public virtual bool WaitsForFormations => false;

    // What the enemies are like.

    public virtual BossRules BossRules { get; } = new();

    /// <summary>How strong the enemies are, from 1, in modes where this depends on the player's combat power.</summary>
    public virtual int EnemyStrength => MatchDifficulty.GetPowerRange();

    /// <summary>The palette of enemies without colours of their own. Null for their usual colours.</summary>
    public virtual string? EnemyPalette => null;

    // The templates of ordinary enemies and of rocks.
    public virtual string EnemyTemplate => "Enemies/WaveEnemy";
    public virtual string RockTemplate => "Rock";

    /// <summary>The explosion of ordinary enemies. Null for one in the colours of the enemy.</summary>
    public virtual string? EnemyExplosion => null;

    /// <summary>How often enemies attack, in percent of the normal rate.</summary>
    public virtual int FireRatePercent => 100;

    /// <summary>Called before the first shot of an enemy, to change whether and how it fires.</summary>
    public virtual void PrepareFire(EnemyFire fire) { }

    /// <summary>Decides how likely the special attacks of a new enemy are.</summary>
    public virtual AttackChances ChooseAttacks(int wave)
    {
        if (!IsEndless)
            return default;
        float chance = Math.Min(0.2f * wave, 20);
        return new(Dive: chance, AimedDive: chance, DeathShot: chance);
    }

    /// <summary>The chance in percent that an enemy fires when it dies, although nothing has announced it.</summary>
    public virtual float SurpriseShotPercent => 0;

    /// <summary>Sets up the fly attacks at the start of the battle. Without this, there are none.</summary>
    public virtual void PlanFlyAttacks(FlyAttackPlanner planner) { }

    /// <summary>Returns how often the rocks of a wave fire, explode or are of iron.</summary>
    public virtual RockChances GetRockChances(int wave) => default;

    /// <summary>When the battle sends traps at random. Null for never.</summary>
    public virtual TrapSchedule? Traps => null;

    /// <summary>Changes the data of one enemy and its flight. Both are copies, made for this battle.</summary>
    /// <param name="spawner">The wave to which the enemy belongs.</param>
    public virtual void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) { }

    /// <summary>Changes the data of one rock. It is a copy, made for this battle.</summary>
    public virtual void AdaptRock(RockData rock) { }

    /// <summary>Called each time a wave sends an enemy, before it flies. It already has its full health.</summary>
    public virtual void SetUpEnemy(Enemy enemy) { }

    /// <summary>Spawns the special enemy that joins a wave.</summary>
    /// <param name="parent">The object of the wave.</param>
    /// <param name="strength">The strength of the wave, on which the health of the enemy depends.</param>
    public virtual void SpawnSpecialEnemy(SpecialEnemy enemy, Transform parent, float strength) =>
        enemy.Spawn(parent, strength);

    /// <summary>
    /// Fires a shot that only this mode has. Returns false if the enemy should fire its ordinary one.
    /// </summary>
    public virtual bool TryFire(Enemy enemy) => false;

    /// <summary>
    /// How much health enemies and bosses gain as a handicap for the player. Null in modes without a handicap.
    /// </summary>
    public virtual float? EnemyHandicapPercent => null;
}
