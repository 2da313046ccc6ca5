/*
 * Computes battle gold from the level or wave, the difficulty and a divisor, without storing
 * anything. Campaign and endless totals add a level or wave part to a boss part. Those parts
 * already contain the pilots' bonus when they are summed, and the sum receives it again, so the
 * bonus compounds.
 */
namespace Vantorix.Game;

/// <summary>What battles pay. Every sum ends with the pilots' bonus.</summary>
public static class EndGameGoldManager
{
    /// <summary>Gold at the first level of a span, and the levels for each further hundred.</summary>
    static readonly (int After, int Gold, int Step)[] LevelSpans = [(100, 6300, 4), (60, 5000, 3), (20, 3000, 2), (0, 1000, 1)];

    /// <summary>
    /// The pilot value is a percentage: 10 adds a tenth of the gold, with any fraction dropped.
    /// </summary>
    static int WithBonus(int gold) =>
        gold + (int)(PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_GOLD_RECEIVE] * gold * 0.01f);

    static int Harder(int gold, int difficulty) => (int)(gold * (1 + 0.25f * difficulty));

    /// <summary>A ratio of 0 leaves the gold whole.</summary>
    public static int LevelToGoldReward(int level, int difficulty, int divideRatio)
    {
        (int after, int first, int step) = Array.Find(LevelSpans, span => level > span.After);
        // Spans are sorted from high to low, so the first match is the right one. Level 25 gives
        // 3000 + 100 * (5 / 2) = 3200. Levels up to 0 match no span and would divide by a step of
        // 0, hence the fixed 1000.
        int gold = Harder(level <= 0 ? 1000 : first + 100 * ((level - after) / step), difficulty);
        if (divideRatio != 0)
            gold /= divideRatio;
        // Rounds down before the bonus is added: 1375 becomes 1300 at ratio 1, while at ratio 10
        // it is first 137, then 130.
        gold = divideRatio switch { 1 => gold / 100 * 100, 10 => gold / 10 * 10, _ => gold };
        return WithBonus(gold);
    }

    public static int LevelBossToGoldReward(int levelBoss, int divideRatio, int difficulty)
    {
        // Beyond boss 10 the gold rises only every second level: bosses 10 and 11 give 1200, boss
        // 12 gives 1300.
        int gold = levelBoss switch
        {
            <= 0 => 0,
            <= 10 => 200 + 100 * levelBoss,
            _ => 1200 + 100 * ((levelBoss - 10) / 2),
        };
        gold = Harder(gold, difficulty);
        return WithBonus(divideRatio != 0 ? gold / divideRatio : gold);
    }

    public static int CampainGoldBossReward(int levelScene, int difficultLevelCampaign, int divideRatio, int vip) =>
        levelScene % 4 != 0 ? 0 : WithBonus(LevelBossToGoldReward(levelScene / 4, divideRatio, 0) * (vip >= 4 ? 2 : 1));

    public static int TotalCampainGoldReward(int levelScene, int difficultLevelCampaign, int divideRatio, int vip) =>
        WithBonus(LevelToGoldReward(levelScene, difficultLevelCampaign, divideRatio) + CampainGoldBossReward(levelScene, difficultLevelCampaign, divideRatio, vip));

    /// <summary>
    /// Without a pilot bonus, wave 26 uses level 25: 3200 / 100 = 32, so the share is 21.
    /// Multiplied by 25 waves that is 525, paid as 520.
    /// </summary>
    static int EndlessShare(int wave) => wave <= 1 ? 5 : (LevelToGoldReward(wave - 1, 0, 100) + 10) / 2;

    public static int EndlessWaveGoldReward(int wave) => (wave - 1) * EndlessShare(wave) / 10 * 10;

    public static int EndlessGoldBossReward(IReadOnlyList<EndlessWave> passedBosses) =>
        WithBonus(passedBosses.Sum(static wave => LevelBossToGoldReward(wave.level / 4, 10, 0)));

    public static int TotalEndlessGoldReward(int wave, IReadOnlyList<EndlessWave> passedBosses) =>
        WithBonus(EndlessGoldBossReward(passedBosses) + EndlessWaveGoldReward(wave));
}
