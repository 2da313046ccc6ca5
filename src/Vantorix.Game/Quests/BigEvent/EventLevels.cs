namespace Vantorix.Game;

/// <summary>The twenty levels of the event: waves of the whole campaign, mixed anew, and a boss at the end of each.</summary>
static class EventLevels
{
    const int Waves = 8, FirstCampaignLevel = 10, Step = 4;

    /// <summary>Waves from eight levels in a row have no quiet beginning, and everybody is to see the end of a festival.</summary>
    public static readonly DataConfigLevelofDefficult Calmer = new() { fireRate = 28, speedBulletChange = -0.7f, durationJumChange = 1.2f, hp = -65 };

    /// <summary>
    /// Of the time and the pace of a boss that is met alone, by level. Nobody shall stand before one of them for days: ./bench modes
    /// Event tells how many flights come home.
    /// </summary>
    static readonly float[] BossShares = [0.45f, 0.45f, 0.45f, 0.28f, 0.45f, 0.45f, 0.45f, 0.28f, 0.28f, 0.4f, 0.12f, 0.25f, 0.18f, 0.35f, 0.3f, 0.45f, 0.45f, 0.3f, 0.3f, 0.25f];

    public static float BossShare(int level) => BossShares[Math.Clamp(level, 1, EventProgress.Levels) - 1];

    public static void Register()
    {
        for (int i = 1; i <= EventProgress.Levels; i++)
        {
            int level = i;
            Templates.Register("DataEvent/Level" + level, thing =>
            {
                LevelManager sequencer = thing.Add<LevelManager>();
                sequencer.level = level;
                sequencer.levelEvent = WavesOf(level);
                sequencer.waveLength = sequencer.levelEvent.Length;
                thing.Add<Outriders>();
            });
        }
    }

    /// <summary>What an ordinary enemy withstands there.</summary>
    public static float Strength(int level, int wave) => LevelLibrary.Strength(FirstCampaignLevel + Step * (level - 1), wave);

    /// <summary>Each level takes its waves from a stretch of the campaign, so that no two of them look alike.</summary>
    static string[] WavesOf(int level)
    {
        int from = FirstCampaignLevel + Step * (level - 1);
        IEnumerable<string> waves = Enumerable.Range(0, Waves).Select(wave => $"{Ordinary(from + wave * 5 % 7)}-{wave + 1}");
        return [.. waves, $"{(from + Step) / BossRecord.LevelsEach * BossRecord.LevelsEach}"];
    }

    /// <summary>The last waves of boss levels are bosses.</summary>
    static int Ordinary(int level) => LevelLibrary.IsBossLevel(level) ? level + 1 : level;
}
