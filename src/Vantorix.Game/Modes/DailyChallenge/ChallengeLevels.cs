namespace Vantorix.Game;

/// <summary>
/// The waves of the daily challenge. Each card uses its own range of campaign levels, with two alternatives for every
/// wave.
/// </summary>
static class ChallengeLevels
{
    const int WaveCount = 15;
    const int WavesPerLevel = 8;
    const int FirstBossWave = 8;
    const int BossesEarlier = 2;

    public static void Register() =>
        Templates.Register(
            "LevelDailyChallenge",
            static level =>
            {
                LevelManager waves = level.Add<LevelManager>();
                waves.WaveCount = WaveCount;
                waves.GoldChallengeWaves = WavesFrom(1);
                waves.CrystalChallengeWaves = WavesFrom(9);
                waves.TicketChallengeWaves = WavesFrom(10);
                waves.StoneChallengeWaves = WavesFrom(33);
                waves.PieceChallengeWaves = WavesFrom(49);
                level.Add<Outriders>();
            }
        );

    static List<ChallengeWaveChoice> WavesFrom(int level) =>
        [
            .. Enumerable
                .Range(1, WaveCount)
                .Select(wave =>
                    wave is FirstBossWave or WaveCount
                        ? new ChallengeWaveChoice
                        {
                            FirstChoice = Boss(level, wave),
                            SecondChoice = Boss(level + BossRecord.LevelsPerBoss, wave),
                        }
                        : new ChallengeWaveChoice
                        {
                            FirstChoice = OrdinaryWave(level + wave * 5 % 7, wave, wave == 1),
                            SecondChoice = OrdinaryWave(level + wave * 3 % 8, wave + 3, wave == 1),
                        }
                ),
        ];

    /// <summary>Returns a boss from a somewhat earlier level, because the drawn ship may be weak.</summary>
    static string Boss(int level, int wave) =>
        $"{Math.Max(1, (level + wave) / BossRecord.LevelsPerBoss - BossesEarlier) * BossRecord.LevelsPerBoss}-1";

    /// <summary>
    /// Returns an ordinary wave. Avoids boss levels, whose last wave is a boss, and does not start with a wave of
    /// rocks.
    /// </summary>
    static string OrdinaryWave(int level, int wave, bool isFirst)
    {
        level += LevelLibrary.IsBossLevel(level) ? 1 : 0;
        int place = 1 + wave % WavesPerLevel;
        while (isFirst && LevelLibrary.PlanOf(level, place).RockCount > 0)
            place++;
        return $"{level}-{place}";
    }
}
