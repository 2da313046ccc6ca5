namespace Vantorix.Game;

/// <summary>Helps players who keep losing the level they have come to: in some of its waves an early kill drops power for sure, and its enemies grow calmer.</summary>
public static class LevelDifficultController
{
    const string Key = "loseCounter";
    const int LastHelper = 15;

    /// <summary>Which waves can help.</summary>
    static readonly int[] waves = [1, 3, 5];

    /// <summary>Losses in a row that each of these waves wants, up to a level.</summary>
    static readonly (int UpTo, int[] Losses)[] maxLoses =
    [
        (5, [1, 2, 3]), (15, [3, 5, 7]), (35, [6, 9, 12]), (65, [10, 14, 18]), (105, [15, 20, 25]), (int.MaxValue, [21, 27, 33]),
    ];

    /// <summary>By losses in a row: enemies fire less, withstand less and take longer to come, and the boss is worn and slower. Who fails must see it go better, not the same again.</summary>
    static readonly DataConfigLevelofDefficult?[] calmer =
    [
        null,
        new() { fireRate = 85, hpBoss = 95, paceBoss = 94 },
        new() { hp = -8, fireRate = 65, durationJumChange = 0.2f, hpBoss = 88, paceBoss = 88 },
        new() { hp = -16, fireRate = 45, durationJumChange = 0.3f, hpBoss = 80, paceBoss = 82, speedBulletChange = -0.3f },
        new() { hp = -24, fireRate = 30, durationJumChange = 0.4f, hpBoss = 70, paceBoss = 76, speedBulletChange = -0.5f },
        new() { hp = -32, fireRate = 20, durationJumChange = 0.5f, hpBoss = 60, paceBoss = 70, speedBulletChange = -0.5f },
    ];

    public static int loseCount
    {
        get => MGEncryptedData.GetInt(Key);
        private set => MGEncryptedData.SetInt(Key, value);
    }

    /// <summary>None as long as the battle goes its usual way.</summary>
    public static DataConfigLevelofDefficult? Calmer =>
        GameManager.Instance is { } battle && battle.IsAffectDiffiult() ? calmer[Math.Min(loseCount, calmer.Length - 1)] : null;

    /// <summary>Of all attacks, in percent.</summary>
    public static int FireRate => Calmer?.fireRate ?? (GameManager.Instance is { isEvent: true } ? EventLevels.Calmer.fireRate : 100);

    /// <summary>Times the usual: where enemies fire less, rocks fall slower.</summary>
    public static float RockPace => 0.7f + 0.003f * FireRate;

    public static void Win() => loseCount = 0;

    public static void Lose() => loseCount++;

    static int GetLevelIndexRange(int level) => Array.FindIndex(maxLoses, range => level <= range.UpTo);

    /// <summary>The kill of a wave that drops an item for sure; -1 for none. Waves count from 0.</summary>
    public static int GetEnemyNumberToAddPowerOrSuper(int level, int wave, int enemies)
    {
        int place = Array.IndexOf(waves, wave + 1);
        if (level <= 0 || place < 0)
            return -1;
        int range = GetLevelIndexRange(level);
        if (loseCount < maxLoses[range].Losses[place])
            return -1;
        return place == 0 && range == 0 ? 1 : Rng.Range(1, Math.Min(LastHelper, enemies));
    }
}
