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

    public static int GoldForLevel(int level, int difficulty, int divideRatio)
    {
        int gold = AddDifficultyBonus(BaseGoldOfLevel(level), difficulty);
        if (divideRatio != 0)
            gold /= divideRatio;
        int step = divideRatio switch
        {
            1 => 100,
            10 => 10,
            _ => 1,
        };
        return AddPilotBonus(gold / step * step);
    }

    public static int GoldForBoss(int levelBoss, int divideRatio, int difficulty)
    {
        int gold =
            levelBoss <= 0 ? 0
            : levelBoss <= 10 ? 200 + 100 * levelBoss
            : 1200 + 100 * ((levelBoss - 10) / 2);
        gold = AddDifficultyBonus(gold, difficulty);
        return AddPilotBonus(divideRatio == 0 ? gold : gold / divideRatio);
    }

    public static int GoldForCampaignBoss(int levelScene, int difficultLevelCampaign, int divideRatio, int vip)
    {
        if (levelScene == 0 || levelScene % 4 != 0)
            return 0;
        int gold = GoldForBoss(levelScene / 4, divideRatio, 0);
        return AddPilotBonus(gold * BossGoldFactorOfVip(vip));
    }

    /// <summary>Returns the factor for the gold of campaign bosses.</summary>
    public static int BossGoldFactorOfVip(int vip) => vip >= 4 ? 2 : 1;

    public static int TotalGoldForLevel(int levelScene, int difficultLevelCampaign, int divideRatio, int vip) =>
        AddPilotBonus(
            GoldForLevel(levelScene, difficultLevelCampaign, divideRatio)
                + GoldForCampaignBoss(levelScene, difficultLevelCampaign, divideRatio, vip)
        );

    static int BaseGoldOfWave(int wave) => wave <= 1 ? 5 : (GoldForLevel(wave - 1, 0, 100) + 10) / 2;

    public static int GoldForEndlessWaves(int wave) => (wave - 1) * BaseGoldOfWave(wave) / 10 * 10;

    /// <summary>Returns the gold for the boss waves that were passed, given as levels.</summary>
    public static int GoldForEndlessBosses(IEnumerable<int> passedBosses) =>
        AddPilotBonus(passedBosses.Sum(level => GoldForBoss(level / 4, 10, 0)));

    public static int TotalGoldForEndlessRun(int wave, IEnumerable<int> passedBosses) =>
        AddPilotBonus(GoldForEndlessBosses(passedBosses) + GoldForEndlessWaves(wave));
}
