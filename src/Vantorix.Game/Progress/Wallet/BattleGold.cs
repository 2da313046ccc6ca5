namespace Vantorix.Game;

/// <summary>
/// Calculates the gold for levels, bosses and endless runs. A divisor reduces the gold, for example to a tenth if a
/// level was passed before; 0 means the same as 1. Most formulas end with the pilots' bonus, so a sum of several
/// formulas contains it more than once.
/// </summary>
public static class BattleGold
{
    /// <summary>
    /// Each row applies from a level on. From there, the gold begins with the given amount, and rises by 100 whenever
    /// the given number of levels has passed.
    /// </summary>
    static readonly (int FromLevel, int Gold, int LevelsPerRise)[] GoldByLevel =
    [
        (101, 6300, 4),
        (61, 5000, 3),
        (21, 3000, 2),
        (0, 1000, 1),
    ];

    /// <summary>Whether the player has bought permanently doubled gold.</summary>
    public static bool IsDoubled
    {
        get => SaveData.GetInt("x2Gold") == 1;
        set => SaveData.SetInt("x2Gold", value ? 1 : 0);
    }

    /// <summary>Adds the bonus that the player has bought to gold from the campaign.</summary>
    public static int AddPurchasedBonus(int gold)
    {
        if (IsDoubled)
            return 2 * gold;
        if (Subscriptions.IsActive(SubscriptionKind.GoldenSubscription))
            return gold + gold * Subscriptions.GoldBonusPercent / 100;
        return gold;
    }

    static float PilotBonusPercent => PilotManager.Instance.SkillBonuses[(int)PilotSkill.BattleGold];

    public static int AddPilotBonus(int gold) => gold + (int)(PilotBonusPercent * gold * 0.01f);

    public static int RemovePilotBonus(int gold) => (int)MathF.Round(gold / (1 + PilotBonusPercent / 100));

    static int AddDifficultyBonus(int gold, int difficulty) =>
        (int)(gold * (1 + 0.25f * (difficulty - Difficulties.Normal)));

    /// <summary>
    /// Returns the gold for a level on the lowest difficulty, without its boss and without any bonus.
    /// </summary>
    public static int GetBaseLevelGold(int level)
    {
        (int fromLevel, int gold, int levelsPerRise) = Array.Find(GoldByLevel, row => level >= row.FromLevel);
        int levelsBefore = Math.Max(0, fromLevel - 1);
        return gold + 100 * ((level - levelsBefore) / levelsPerRise);
    }

    /// <summary>Returns the gold for a level without its boss, in round numbers.</summary>
    public static int GetLevelGold(int level, int difficulty, int divisor)
    {
        int gold = AddDifficultyBonus(GetBaseLevelGold(level), difficulty);
        if (divisor != 0)
            gold /= divisor;
        int roundTo = divisor switch
        {
            1 => 100,
            10 => 10,
            _ => 1,
        };
        return AddPilotBonus(gold / roundTo * roundTo);
    }

    /// <param name="boss">The number of the boss, from 1.</param>
    public static int GetBossGold(int boss, int difficulty, int divisor)
    {
        int gold = AddDifficultyBonus(GetBaseBossGold(boss), difficulty);
        return AddPilotBonus(divisor == 0 ? gold : gold / divisor);
    }

    /// <summary>Each boss gives 100 gold more than the last. Beyond boss 10, only every second one does.</summary>
    static int GetBaseBossGold(int boss) =>
        boss switch
        {
            <= 0 => 0,
            <= 10 => 200 + 100 * boss,
            _ => 1200 + 100 * ((boss - 10) / 2),
        };

    /// <summary>
    /// Returns the gold for the boss at the end of a level; 0 if there is none. It is the same on all difficulties.
    /// </summary>
    public static int GetCampaignBossGold(int level, int difficulty, int divisor, int vip)
    {
        if (level == 0 || level % BossRecord.LevelsPerBoss != 0)
            return 0;
        int gold = GetBossGold(level / BossRecord.LevelsPerBoss, Difficulties.Normal, divisor);
        return AddPilotBonus(gold * GetBossGoldFactor(vip));
    }

    /// <summary>Returns the factor for the gold of campaign bosses.</summary>
    public static int GetBossGoldFactor(int vip) => vip >= 4 ? 2 : 1;

    /// <summary>Returns the gold for a level and its boss.</summary>
    public static int GetTotalLevelGold(int level, int difficulty, int divisor, int vip) =>
        AddPilotBonus(GetLevelGold(level, difficulty, divisor) + GetCampaignBossGold(level, difficulty, divisor, vip));

    /// <summary>
    /// Wave 2 pays a small share of the gold of level 1, wave 3 the same share of level 2, and so on: half a hundredth,
    /// plus 5 gold.
    /// </summary>
    static int GetBaseWaveGold(int wave) =>
        wave <= 1 ? 5 : (GetLevelGold(wave - 1, Difficulties.Normal, divisor: 100) + 10) / 2;

    /// <summary>
    /// Returns the gold for all waves before this one, without bosses. Each of them pays as much as this one would.
    /// </summary>
    public static int GetEndlessWaveGold(int wave) => (wave - 1) * GetBaseWaveGold(wave) / 10 * 10;

    /// <summary>Returns the gold for the bosses that were beaten in an endless run.</summary>
    /// <param name="passedBosses">The campaign levels that end with these bosses.</param>
    public static int GetEndlessBossGold(IEnumerable<int> passedBosses) =>
        AddPilotBonus(
            passedBosses.Sum(static level =>
                GetBossGold(level / BossRecord.LevelsPerBoss, Difficulties.Normal, divisor: 10)
            )
        );

    public static int GetTotalEndlessGold(int wave, IEnumerable<int> passedBosses) =>
        AddPilotBonus(GetEndlessBossGold(passedBosses) + GetEndlessWaveGold(wave));
}
