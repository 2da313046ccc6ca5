namespace Vantorix.Game;

/// <summary>
/// The waves of the daily challenge. Each card uses its own range of campaign levels, with two alternatives for every
/// wave.
/// </summary>
static class ChallengeLevels
{
    const int Waves = 15;
    const int WavesPerLevel = 8;
    const int FirstBossWave = 8;
    const int BossOffset = 2;

    public static void Register() =>
        Templates.Register(
            "LevelDailyChallenge",
            static level =>
            {
                LevelManager waves = level.Add<LevelManager>();
                waves.waveLength = Waves;
                waves.dataChallengeGold = WavesFrom(1);
                waves.dataChallengeCrystal = WavesFrom(9);
                waves.dataChallengeTicket = WavesFrom(10);
                waves.dataChallengeStone = WavesFrom(33);
                waves.dataChallengePiece = WavesFrom(49);
                level.Add<Outriders>();
            }
        );

    static List<DataLevelChallenge> WavesFrom(int level) =>
        [
            .. Enumerable
                .Range(1, Waves)
                .Select(wave =>
                    wave is FirstBossWave or Waves
                        ? new DataLevelChallenge
                        {
                            random1 = Boss(level, wave),
                            random2 = Boss(level + BossRecord.LevelsPerBoss, wave),
                        }
                        : new DataLevelChallenge
                        {
                            random1 = OrdinaryWave(level + wave * 5 % 7, wave, wave == 1),
                            random2 = OrdinaryWave(level + wave * 3 % 8, wave + 3, wave == 1),
                        }
                ),
        ];

    /// <summary>Returns a boss from a somewhat earlier level, because the drawn ship may be weak.</summary>
    static string Boss(int level, int wave) =>
        $"{Math.Max(1, (level + wave) / BossRecord.LevelsPerBoss - BossOffset) * BossRecord.LevelsPerBoss}-1";

    /// <summary>
    /// Returns an ordinary wave. Avoids boss levels, whose last wave is a boss, and does not start with a wave of
    /// rocks.
    /// </summary>
    static string OrdinaryWave(int level, int wave, bool isFirst)
    {
        level += LevelLibrary.IsBossLevel(level) ? 1 : 0;
        int place = 1 + wave % WavesPerLevel;
        while (isFirst && LevelLibrary.Plan(level, place).Rocks > 0)
            place++;
        return $"{level}-{place}";
    }
}
