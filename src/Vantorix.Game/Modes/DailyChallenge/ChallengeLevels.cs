namespace Vantorix.Game;

/// <summary>
/// The waves of the daily challenge. They come from the campaign, for each card from other levels. Every wave is picked
/// at random from two.
/// </summary>
static class ChallengeLevels
{
    const int WaveCount = 15;

    /// <summary>The first wave with a boss. The last wave is the other one.</summary>
    const int FirstBossWave = 8;

    /// <summary>
    /// A boss comes from this many bosses earlier in the campaign than the other waves, because the drawn ship may be
    /// weak.
    /// </summary>
    const int BossOffset = 2;

    const int WavesPerCampaignLevel = 8;

    /// <summary>Whether a wave is a boss. Waves count from 1.</summary>
    internal static bool IsBossWave(int wave) => wave is FirstBossWave or WaveCount;

    public static void Register() =>
        Templates.Register(
            "LevelDailyChallenge",
            static level =>
            {
                LevelManager waves = level.Add<LevelManager>();
                waves.WaveCount = WaveCount;
                level.Add<ReinforcementSender>();
            }
        );

    /// <summary>Draws the waves for the chosen prize, and creates them.</summary>
    internal static void CreateWaves(LevelManager waves)
    {
        int firstLevel = DailyChallenge.Of(CurrentChallenge.Prize).FirstLevel;
        string[] names =
        [
            .. Enumerable
                .Range(1, WaveCount)
                .Select(wave => GetWaveName(wave, firstLevel, isFirstChoice: GameRandom.Range(0, 2) == 0)),
        ];
        waves.ForEachWave(wave =>
        {
            bool isBoss = IsBossWave(wave);
            waves.LoadWave((isBoss ? LevelManager.BossFolder : "Level") + names[wave - 1], isBoss);
        });
    }

    static string GetWaveName(int wave, int firstLevel, bool isFirstChoice)
    {
        if (IsBossWave(wave))
            return GetBossWaveName(firstLevel + wave + (isFirstChoice ? 0 : BossRecord.LevelsPerBoss));
        // The remainders mix the levels, so that neighbouring waves look different.
        return isFirstChoice
            ? GetOrdinaryWaveName(firstLevel + wave * 5 % 7, wave, isFirst: wave == 1)
            : GetOrdinaryWaveName(firstLevel + wave * 3 % 8, wave + 3, isFirst: wave == 1);
    }

    /// <summary>Returns the name of the wave with a boss from before a campaign level, such as "24-1".</summary>
    static string GetBossWaveName(int level)
    {
        int boss = Math.Max(1, level / BossRecord.LevelsPerBoss - BossOffset);
        return $"{boss * BossRecord.LevelsPerBoss}-1";
    }

    /// <summary>
    /// Returns the name of a wave of a campaign level, such as "21-3" for the third wave of level 21.
    /// </summary>
    /// <param name="isFirst">Whether the battle starts with this wave. It then avoids waves of rocks.</param>
    static string GetOrdinaryWaveName(int level, int wave, bool isFirst)
    {
        // The last wave of a boss level is a boss, so take a wave of the next level.
        if (LevelLibrary.IsBossLevel(level))
            level++;
        int place = 1 + wave % WavesPerCampaignLevel;
        while (isFirst && LevelLibrary.GetPlan(level, place).RockCount > 0)
            place++;
        return $"{level}-{place}";
    }
}
