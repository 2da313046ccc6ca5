namespace Vantorix.Game;

/// <summary>
/// Helps players who keep losing their newest level: enemies become weaker, and in some waves an early kill is sure to
/// drop power.
/// </summary>
public static class LevelDifficultController
{
    const string Key = "loseCounter";
    const int MaxDropKill = 15;

    /// <summary>The waves that can help, counted from 1.</summary>
    static readonly int[] waves = [1, 3, 5];

    /// <summary>Consecutive losses that each of these waves requires, by range of levels.</summary>
    static readonly (int UpTo, int[] Losses)[] maxLoses =
    [
        (5, [1, 2, 3]),
        (15, [3, 5, 7]),
        (35, [6, 9, 12]),
        (65, [10, 14, 18]),
        (105, [15, 20, 25]),
        (int.MaxValue, [21, 27, 33]),
    ];

    /// <summary>
    /// Adjustments by number of consecutive losses: enemies fire less, have less health and jump more slowly, and
    /// bosses are weaker and slower. Each further loss must make a noticeable difference.
    /// </summary>
    static readonly DataConfigLevelofDefficult?[] adjustmentsByLosses =
    [
        null,
        new()
        {
            hp = -15,
            fireRate = 70,
            durationJumChange = 0.2f,
            hpBoss = 90,
            paceBoss = 90,
        },
        new()
        {
            hp = -24,
            fireRate = 48,
            durationJumChange = 0.3f,
            hpBoss = 80,
            paceBoss = 83,
            speedBulletChange = -0.3f,
        },
        new()
        {
            hp = -36,
            fireRate = 32,
            durationJumChange = 0.4f,
            hpBoss = 70,
            paceBoss = 76,
            speedBulletChange = -0.5f,
        },
        new()
        {
            hp = -46,
            fireRate = 20,
            durationJumChange = 0.6f,
            hpBoss = 58,
            paceBoss = 70,
            speedBulletChange = -0.6f,
        },
        new()
        {
            hp = -54,
            fireRate = 13,
            durationJumChange = 0.8f,
            hpBoss = 48,
            paceBoss = 64,
            speedBulletChange = -0.7f,
        },
        new()
        {
            hp = -62,
            fireRate = 8,
            durationJumChange = 1,
            hpBoss = 38,
            paceBoss = 58,
            speedBulletChange = -0.7f,
        },
    ];

    public static int loseCount
    {
        get => MGEncryptedData.GetInt(Key);
        private set => MGEncryptedData.SetInt(Key, value);
    }

    /// <summary>
    /// The adjustments for this battle; null without losses, or if the battle does not affect the difficulty.
    /// </summary>
    public static DataConfigLevelofDefficult? Adjustments =>
        GameManager.Instance is { } battle && battle.IsAffectDifficulty() ? AdjustmentsAfter(loseCount) : null;

    /// <summary>Returns the adjustments after a number of consecutive losses; null without any.</summary>
    public static DataConfigLevelofDefficult? AdjustmentsAfter(int losses) =>
        adjustmentsByLosses[Math.Min(losses, adjustmentsByLosses.Length - 1)];

    /// <summary>How often enemies attack, in percent of the normal rate.</summary>
    public static int FireRate
    {
        get
        {
            if (Adjustments is { } adjustments)
                return adjustments.fireRate;
            return GameManager.Instance is { isEvent: true } ? EventLevels.EasierEnemies.fireRate : 100;
        }
    }

    /// <summary>Speed factor of rocks: where enemies fire less, rocks fall more slowly.</summary>
    public static float RockPace => 0.7f + 0.003f * FireRate;

    /// <summary>
    /// Whether to leave out another hazard, such as a small rock, a trap or a dying enemy's last shot. Random, in the
    /// same proportion as enemies fire less.
    /// </summary>
    public static bool SkipsHazard => Adjustments is { } adjustments && Rng.Range(0, 100) >= adjustments.fireRate;

    public static void Win() => loseCount = 0;

    public static void Lose() => loseCount++;

    static int GetLevelIndexRange(int level) => Array.FindIndex(maxLoses, range => level <= range.UpTo);

    /// <summary>Returns which kill of a wave is sure to drop an item; -1 for none. Waves count from 0.</summary>
    public static int GetEnemyNumberToAddPowerOrSuper(int level, int wave, int enemies)
    {
        int index = Array.IndexOf(waves, wave + 1);
        if (level <= 0 || index < 0)
            return -1;
        int range = GetLevelIndexRange(level);
        if (loseCount < maxLoses[range].Losses[index])
            return -1;
        // In the first wave of the first levels, the very first kill already drops it.
        if (index == 0 && range == 0)
            return 1;
        return Rng.Range(1, Math.Min(MaxDropKill, enemies));
    }
}
