namespace Vantorix.Game;

/// <summary>The twenty levels of the big event. Each is a new mix of campaign waves with a boss at the end.</summary>
static class EventLevels
{
    const int FirstCampaignLevel = 10;
    const int CampaignLevelsPerEventLevel = 4;

    /// <summary>
    /// Makes the enemies easier. Waves from several campaign levels have no easy start, and every player should be able
    /// to finish the event.
    /// </summary>
    public static readonly EnemyAdjustments EasierEnemies = new()
    {
        FiredShotPercent = 28,
        BulletSpeedChange = -0.7f,
        JumpDurationChange = 1.2f,
        HealthChangePercent = -65,
    };

    /// <summary>
    /// The waves of a level come from seven campaign levels in a row, but not in their order. For each wave, this is
    /// how many levels after the first one it comes from.
    /// </summary>
    static readonly int[] LevelOffsetsByWave = [0, 5, 3, 1, 6, 4, 2, 0];

    /// <summary>
    /// How long each level's boss fight lasts, compared with a separate boss battle. A shorter fight is also slower. No
    /// boss should hold players up for days. "./bench modes Event" shows how many battles are won.
    /// </summary>
    static readonly float[] BossFightLengths =
    [
        0.45f,
        0.45f,
        0.45f,
        0.28f,
        0.45f,
        0.45f,
        0.45f,
        0.28f,
        0.28f,
        0.4f,
        0.12f,
        0.25f,
        0.18f,
        0.35f,
        0.3f,
        0.45f,
        0.45f,
        0.3f,
        0.3f,
        0.25f,
    ];

    public static float GetBossFightLength(int level) =>
        BossFightLengths[Math.Clamp(level, 1, EventProgress.LevelCount) - 1];

    public static void Register()
    {
        for (int i = 1; i <= EventProgress.LevelCount; i++)
        {
            int level = i;
            Templates.Register(
                "EventLevels/Level" + level,
                owner =>
                {
                    LevelManager manager = owner.Add<LevelManager>();
                    manager.Level = level;
                    manager.ListedWaves = GetWaves(level);
                    manager.WaveCount = manager.ListedWaves.Length;
                    owner.Add<ReinforcementSender>();
                }
            );
        }
    }

    /// <summary>Returns the health of an ordinary enemy.</summary>
    public static float GetEnemyHealth(int level, int wave) => LevelLibrary.GetStrength(GetCampaignLevel(level), wave);

    /// <summary>Returns the first campaign level from which an event level takes its waves.</summary>
    static int GetCampaignLevel(int level) => FirstCampaignLevel + CampaignLevelsPerEventLevel * (level - 1);

    /// <summary>
    /// Returns the waves of a level. Each level uses another part of the campaign, so that no two look alike.
    /// </summary>
    static string[] GetWaves(int level)
    {
        int firstCampaignLevel = GetCampaignLevel(level);
        List<string> waves = [];
        for (int wave = 0; wave < LevelOffsetsByWave.Length; wave++)
        {
            int campaignLevel = SkipBossLevel(firstCampaignLevel + LevelOffsetsByWave[wave]);
            waves.Add($"{campaignLevel}-{wave + 1}");
        }
        int boss = (firstCampaignLevel + CampaignLevelsPerEventLevel) / BossRecord.LevelsPerBoss;
        waves.Add($"{boss * BossRecord.LevelsPerBoss}");
        return [.. waves];
    }

    /// <summary>Returns the next level for a boss level, because the last waves of those are bosses.</summary>
    static int SkipBossLevel(int level) => LevelLibrary.IsBossLevel(level) ? level + 1 : level;
}
