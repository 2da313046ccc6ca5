namespace Vantorix.Game;

/// <summary>
/// Waves of a chapter. Each is a campaign wave from a range of levels that rises during the run; every eighth is a
/// boss.
/// </summary>
public sealed class UniverseXWaves
{
    public const int WaveCount = 32;
    public const int WavesPerBoss = 8;

    public sealed class UniverseXBoss
    {
        /// <summary>Number of the boss in <see cref="BossBook"/>.</summary>
        public int BossNumber = 1;
        public int BossDifficulty;
        public float HealthFactor = 1;
        public float BulletSpeedFactor = 1;
    }

    /// <summary>By wave: lowest and highest campaign level from which it is drawn.</summary>
    public Curve MinLevel = Curve.Constant(1);
    public Curve MaxLevel = Curve.Constant(1);

    /// <summary>By wave: health of the enemies.</summary>
    public Curve EnemyHealth = Curve.Constant(20);

    /// <summary>By wave: damage that the ship takes from a hit that would destroy it in other modes.</summary>
    public Curve HitDamage = Curve.Constant(1);

    /// <summary>
    /// By wave, in percent: how much shorter the pauses between shots are, and how many of the enemies that do not fire
    /// in the campaign do so here.
    /// </summary>
    public Curve FasterFirePercent = Curve.Constant(0);
    public Curve ExtraShooterPercent = Curve.Constant(0);

    public int LevelDifficulty;
    public List<UniverseXBoss> Bosses = [];

    /// <summary>Factor for the health of bosses. For other enemies, the factor is one higher.</summary>
    public int BossHealthFactor = 1;

    /// <summary>Units per second.</summary>
    public float BulletSpeed = 4;

    /// <summary>Weights of normal, homing and splitting bullets.</summary>
    public float[] BulletTypeWeights = [1, 0, 0];

    /// <summary>Weights of common, rare and epic lucky enemies.</summary>
    public float[] LuckyTierWeights = [1, 0, 0];

    public int EnemyHealthAt(int waveIndex) => (int)EnemyHealth.At(waveIndex + 1) * (1 + BossHealthFactor);
}
