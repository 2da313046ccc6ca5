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
        new() { hp = -15, fireRate = 70, durationJumChange = 0.2f, hpBoss = 90, paceBoss = 90 },
        new() { hp = -24, fireRate = 48, durationJumChange = 0.3f, hpBoss = 80, paceBoss = 83, speedBulletChange = -0.3f },
        new() { hp = -36, fireRate = 32, durationJumChange = 0.4f, hpBoss = 70, paceBoss = 76, speedBulletChange = -0.5f },
        new() { hp = -46, fireRate = 20, durationJumChange = 0.6f, hpBoss = 58, paceBoss = 70, speedBulletChange = -0.6f },
        new() { hp = -54, fireRate = 13, durationJumChange = 0.8f, hpBoss = 48, paceBoss = 64, speedBulletChange = -0.7f },
        new() { hp = -62, fireRate = 8, durationJumChange = 1, hpBoss = 38, paceBoss = 58, speedBulletChange = -0.7f },
    ];

    public static int loseCount
    {
        get => MGEncryptedData.GetInt(Key);
        private set => MGEncryptedData.SetInt(Key, value);
    }

    /// <summary>None as long as the battle goes its usual way.</summary>
    public static DataConfigLevelofDefficult? Calmer =>
        GameManager.Instance is { } battle && battle.IsAffectDifficulty() ? After(loseCount) : null;

    /// <summary>None without a loss.</summary>
    public static DataConfigLevelofDefficult? After(int losses) => calmer[Math.Min(losses, calmer.Length - 1)];

    /// <summary>Of all attacks, in percent.</summary>
    public static int FireRate => Calmer?.fireRate ?? (GameManager.Instance is { isEvent: true } ? EventLevels.Calmer.fireRate : 100);

    /// <summary>Times the usual: where enemies fire less, rocks fall slower.</summary>
    public static float RockPace => 0.7f + 0.003f * FireRate;

    /// <summary>The same share of what else flies about stays away: small rocks, traps, the last shots of the dying.</summary>
    public static bool Spares => Calmer is { } calmer && Rng.Range(0, 100) >= calmer.fireRate;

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
