namespace Vantorix.Game;

/// <summary>
/// Calculates the gold for levels, bosses and endless runs. Every formula adds the pilots' bonus at the end, so a total
/// of several formulas contains it more than once.
/// </summary>
public static class BattleGold
{
    /// <summary>Rows by level: the first level, its gold, and the number of levels for each 100 gold more.</summary>
    static readonly (int From, int Gold, int Every)[] GoldByLevel =
    [
        (101, 6300, 4),
        (61, 5000, 3),
        (21, 3000, 2),
        (0, 1000, 1),
    ];

    static float PilotBonusPercent => PilotManager.Instance.SkillBonuses[(int)PilotSkill.INCREASE_GOLD_RECEIVE];

    public static int AddPilotBonus(int gold) => gold + (int)(PilotBonusPercent * gold * 0.01f);

    public static int RemovePilotBonus(int gold) => (int)MathF.Round(gold / (1 + PilotBonusPercent / 100));

    static int AddDifficultyBonus(int gold, int difficulty) => (int)(gold * (1 + 0.25f * difficulty));

    /// <summary>
    /// Returns the gold for a level on the lowest difficulty, without its boss and without any bonus.
    /// </summary>
    public static int BaseGoldOfLevel(int level)
    {
        (int from, int start, int every) = Array.Find(GoldByLevel, row => level >= row.From);
        int levelsBefore = Math.Max(0, from - 1);
        return start + 100 * ((level - levelsBefore) / every);
    }

    /// <param name="divisor">Reduces the gold: 10 for a tenth of it.</param>
    public static int GoldForLevel(int level, int difficulty, int divisor)
    {
        int gold = AddDifficultyBonus(BaseGoldOfLevel(level), difficulty);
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

    public static int GoldForBoss(int boss, int divisor, int difficulty)
    {
        int gold = AddDifficultyBonus(BaseGoldOfBoss(boss), difficulty);
        return AddPilotBonus(divisor == 0 ? gold : gold / divisor);
    }

    /// <summary>Each boss gives 100 gold more than the last. Beyond boss 10, only every second one does.</summary>
    static int BaseGoldOfBoss(int boss) =>
        boss switch
        {
            <= 0 => 0,
            <= 10 => 200 + 100 * boss,
            _ => 1200 + 100 * ((boss - 10) / 2),
        };

    /// <summary>Returns 0 if the level has no boss.</summary>
    public static int GoldForCampaignBoss(int level, int difficulty, int divisor, int vip)
    {
        if (level == 0 || level % BossRecord.LevelsPerBoss != 0)
            return 0;
        int gold = GoldForBoss(level / BossRecord.LevelsPerBoss, divisor, 0);
        return AddPilotBonus(gold * BossGoldFactorOfVip(vip));
    }

    /// <summary>Returns the factor for the gold of campaign bosses.</summary>
    public static int BossGoldFactorOfVip(int vip) => vip >= 4 ? 2 : 1;

    public static int TotalGoldForLevel(int level, int difficulty, int divisor, int vip) =>
        AddPilotBonus(GoldForLevel(level, difficulty, divisor) + GoldForCampaignBoss(level, difficulty, divisor, vip));

    static int BaseGoldOfWave(int wave) => wave <= 1 ? 5 : (GoldForLevel(wave - 1, 0, 100) + 10) / 2;

    public static int GoldForEndlessWaves(int wave) => (wave - 1) * BaseGoldOfWave(wave) / 10 * 10;

    /// <summary>Returns the gold for the boss waves that were passed, given as levels.</summary>
    public static int GoldForEndlessBosses(IEnumerable<int> passedBosses) =>
        AddPilotBonus(passedBosses.Sum(static level => GoldForBoss(level / BossRecord.LevelsPerBoss, 10, 0)));

    public static int TotalGoldForEndlessRun(int wave, IEnumerable<int> passedBosses) =>
        AddPilotBonus(GoldForEndlessBosses(passedBosses) + GoldForEndlessWaves(wave));
}
