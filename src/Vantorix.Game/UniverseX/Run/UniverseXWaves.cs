namespace Vantorix.Game;

/// <summary>
/// The waves of a chapter. Each is drawn from a range of campaign levels, which rises during the run. Every eighth wave
/// is a boss.
/// </summary>
public sealed class UniverseXWaves
{
    public const int WaveCount = 32;
    public const int WavesPerBoss = 8;

    /// <summary>Which boss comes in a boss wave, and how strong it is.</summary>
    public sealed class BossWave
    {
        /// <summary>Number of the boss in <see cref="BossCatalog"/>.</summary>
        public int BossNumber = 1;
        public int BossDifficulty = Difficulties.Normal;
        public float HealthFactor = 1;
        public float BulletSpeedFactor = 1;
    }

    // All curves depend on the number of the wave.

    /// <summary>Lowest campaign level from which the wave is drawn.</summary>
    public Curve MinLevel = Curve.Constant(1);

    /// <summary>Highest campaign level from which the wave is drawn.</summary>
    public Curve MaxLevel = Curve.Constant(1);

    /// <summary>
    /// The basic health of the wave. Normal enemies have twice as much, lucky ones five times, and bosses about ten
    /// times, if <see cref="BossHealthFactor"/> is 1.
    /// </summary>
    public Curve EnemyHealth = Curve.Constant(20);

    /// <summary>Factor for the health of bosses and lucky enemies. For normal enemies, it is one higher.</summary>
    public int BossHealthFactor = 1;

    /// <summary>Damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public Curve HitDamage = Curve.Constant(1);

    /// <summary>How much shorter the pauses between shots are than in the campaign.</summary>
    public Curve FireIntervalReductionPercent = Curve.Constant(0);

    /// <summary>How many of the enemies that do not fire in the campaign do so here.</summary>
    public Curve ExtraShooterPercent = Curve.Constant(0);

    public List<BossWave> Bosses = [];

    /// <summary>Units per second.</summary>
    public float BulletSpeed = 4;

    /// <summary>Weights of normal, homing and splitting bullets.</summary>
    public float[] BulletTypeWeights = [1, 0, 0];

    /// <summary>Weights of common, rare and epic lucky enemies.</summary>
    public float[] LuckyTierWeights = [1, 0, 0];

    /// <summary>Returns the health of a normal enemy.</summary>
    public int GetEnemyHealth(int wave) => (1 + BossHealthFactor) * (int)EnemyHealth.Evaluate(wave);
}
