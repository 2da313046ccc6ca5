namespace Vantorix.Game;

/// <summary>
/// The waves of the daily challenge: thirteen ordinary ones and two bosses. They come from the campaign, for each card
/// from other levels. Every wave is picked at random from two.
/// </summary>
static class ChallengeLevels
{
    const int FirstBossWave = 8;
    const int LastBossWave = 15;

    /// <summary>
    /// How many bosses earlier in the campaign the bosses are taken from, because the drawn ship may be weak. For
    /// example, a card with waves from the levels 33 to 40, whose bosses are 9 and 10, begins with boss 8 or 9.
    /// </summary>
    const int BossOffset = 2;

    /// <summary>
    /// The two campaign waves from which each ordinary wave is picked. Level 0 is the first level of the card.
    /// Neighbouring waves come from different levels, so that they look different.
    /// </summary>
    static readonly Dictionary<int, (int Level, int Wave)[]> OrdinaryWaves = new()
    {
        [1] = [(5, 2), (3, 5)],
        [2] = [(3, 3), (6, 6)],
        [3] = [(1, 4), (1, 7)],
        [4] = [(6, 5), (4, 8)],
        [5] = [(4, 6), (7, 1)],
        [6] = [(2, 7), (2, 2)],
        [7] = [(0, 8), (5, 3)],
        [9] = [(3, 2), (3, 5)],
        [10] = [(1, 3), (6, 6)],
        [11] = [(6, 4), (1, 7)],
        [12] = [(4, 5), (4, 8)],
        [13] = [(2, 6), (7, 1)],
        [14] = [(0, 7), (2, 2)],
    };

    /// <summary>Whether a wave is a boss. Waves count from 1.</summary>
    internal static bool IsBossWave(int wave) => wave is FirstBossWave or LastBossWave;

    /// <summary>Whether the second of the two bosses has come, with which the battle ends.</summary>
    internal static bool IsLastBossReached => LevelManager.CurrentOrNextWave >= LastBossWave;

    public static void Register() =>
        Templates.Register(
            "DailyChallengeLevel",
            static level =>
            {
                LevelManager waves = level.Add<LevelManager>();
                waves.WaveCount = LastBossWave;
                level.Add<ReinforcementSender>();
            }
        );

    /// <summary>Draws the waves for the chosen prize, and creates them.</summary>
    internal static void CreateWaves(LevelManager waves)
    {
        int firstLevel = DailyChallenge.Of(CurrentChallenge.Prize).FirstLevel;
        // All are drawn first, because creating a wave may use random numbers, too.
        string[] names =
        [
            .. Enumerable
                .Range(1, LastBossWave)
                .Select(wave => GetWaveName(wave, firstLevel, choice: GameRandom.Range(0, 2))),
        ];
        waves.ForEachWave(wave => waves.LoadWave(names[wave - 1], IsBossWave(wave)));
    }

    /// <param name="choice">Which of the two possible waves to take: 0 or 1.</param>
    static string GetWaveName(int wave, int firstLevel, int choice)
    {
        if (IsBossWave(wave))
            return GetBossWaveName((firstLevel + wave) / BossRecord.LevelsPerBoss - BossOffset + choice);
        (int level, int place) = OrdinaryWaves[wave][choice];
        return GetOrdinaryWaveName(firstLevel + level, place, isFirst: wave == 1);
    }

    static string GetBossWaveName(int boss) =>
        $"{LevelManager.BossFolder}{Math.Max(1, boss) * BossRecord.LevelsPerBoss}-1";

    /// <summary>
    /// Returns the name of a wave of a campaign level, such as "Level21-3" for the third wave of level 21.
    /// </summary>
    /// <param name="isFirst">Whether the battle starts with this wave. It then avoids waves of rocks.</param>
    static string GetOrdinaryWaveName(int level, int wave, bool isFirst)
    {
        // The last wave of a boss level is a boss, so take a wave of the next level.
        if (LevelLibrary.IsBossLevel(level))
            level++;
        while (isFirst && LevelLibrary.GetPlan(level, wave).RockCount > 0)
            wave++;
        return $"Level{level}-{wave}";
    }
}
