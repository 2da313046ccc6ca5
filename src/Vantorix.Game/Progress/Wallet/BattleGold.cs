namespace Vantorix.Game;

/// <summary>
/// Calculates the gold for levels, bosses and endless runs. A divisor reduces the gold, for example to a tenth if a
/// level was passed before; 0 means the same as 1.
/// <para>
/// Methods called GetBase… return gold without any bonus. All others add the pilots' bonus, so a sum of several results
/// contains it more than once.
/// </para>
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

    /// <summary>
    /// Half the gold for the player's current campaign level. Free gold depends on it, and the price of gold in
    /// crystals.
    /// </summary>
    public static int HalfOfCurrentLevel =>
        // Five tenths, because these are rounded to 10 gold each.
        5 * GetLevelGold(ProtectedData.Get(SaveKeys.CampaignLevel), Difficulties.Normal, divisor: 10);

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
    static int GetCampaignBossGold(int level, int divisor, int vip)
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
        AddPilotBonus(GetLevelGold(level, difficulty, divisor) + GetCampaignBossGold(level, divisor, vip));

    /// <summary>
    /// A wave of an endless run pays a small share of the campaign level with the number before it. Level 30 pays 3500
    /// gold, for example, and wave 31 pays 35 / 2 + 5 = 22.
    /// </summary>
    static int GetWaveGold(int wave) =>
        wave <= 1 ? 5 : (GetLevelGold(wave - 1, Difficulties.Normal, divisor: 100) + 10) / 2;

    /// <summary>
    /// Returns the gold for all waves before this one, without bosses. Each of them pays as much as this one would.
    /// </summary>
    static int GetEndlessWaveGold(int wave) => (wave - 1) * GetWaveGold(wave) / 10 * 10;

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
