namespace Vantorix.Game;

/// <summary>The waves of a chapter. A wave is one of the campaign's, drawn from a span of levels that rises with the waves; every eighth is a boss.</summary>
public sealed class LevelPathSO
{
    public const int Waves = 32, BossEvery = 8;

    public sealed class BossData
    {
        /// <summary>Its number in the book of bosses.</summary>
        public int BossIndex = 1;
        public int BossDifficulty;
        public float bossHpMulti = 1, bossBullSpeedMulti = 1;
    }

    /// <summary>By wave: the lowest and the highest campaign level that it may come from.</summary>
    public Curve LevelFrom = Curve.Constant(1), LevelTo = Curve.Constant(1);

    /// <summary>By wave.</summary>
    public Curve WaveHP = Curve.Constant(20);

    /// <summary>By wave: hit points that a lethal hit costs the ship.</summary>
    public Curve WaveDamage = Curve.Constant(1);

    /// <summary>By wave: by how many percent the pauses between shots shrink, and how many of a hundred peaceful enemies fire.</summary>
    public Curve TimeLoopPercent = Curve.Constant(0), IsFirePercent = Curve.Constant(0);

    public int LevelDifficulty;
    public List<BossData> BossList = [];

    /// <summary>Enemies take once more than this, bosses exactly this.</summary>
    public int HPPercent = 1;

    /// <summary>Units a second.</summary>
    public float BulletSpeed = 4;

    /// <summary>Weights: plain, chasing, splitting.</summary>
    public float[] SpecialBulletRate = [1, 0, 0];

    /// <summary>Weights: ordinary, rare, epic.</summary>
    public float[] luckyRate = [1, 0, 0];

    public int HealthOf(int waveIndex) => (int)WaveHP.At(waveIndex + 1) * (1 + HPPercent);
}
