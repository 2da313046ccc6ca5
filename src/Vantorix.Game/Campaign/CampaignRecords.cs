namespace Vantorix.Game;

/// <summary>
/// What the player has achieved in the campaign and in the modes around it: levels, missions, mini-bosses, medals for
/// bosses, and the stars for all of them.
/// </summary>
public static class CampaignRecords
{
    internal const int UnknownTries = -1;

    /// <summary>
    /// The waves in which a daily challenge can drop its reward. A random number from 1 to 99 selects the first row
    /// whose end is higher.
    /// </summary>
    static readonly (int End, int Wave)[] ChallengeRewardWaves =
    [
        (2, 1),
        (4, 2),
        (7, 3),
        (11, 4),
        (16, 5),
        (21, 6),
        (34, 7),
        (42, 9),
        (51, 10),
        (61, 11),
        (71, 12),
        (81, 13),
        (100, 14),
    ];

    /// <summary>Returns the highest open level of the campaign.</summary>
    /// <param name="defaultLevel">The result for a player who has not won any level yet.</param>
    internal static int GetHighestOpenLevel(int defaultLevel = 1) =>
        Counters.GetProtected(SaveKeys.CampaignLevel, defaultLevel);

    /// <summary>
    /// Returns how many battles the player lost before the first win of a level, or <see cref="UnknownTries"/>.
    /// </summary>
    public static int GetTriesBeforeFirstWin(int level) =>
        Counters.GetProtected(SaveKeys.TriesBeforeFirstWin + level, UnknownTries);

    public static void SetTriesBeforeFirstWin(int level, int tries) =>
        Counters.SetProtected(SaveKeys.TriesBeforeFirstWin + level, tries);

    // Missions for ships and skins are either passed (1) or not (0). Those for drones have several steps. In all
    // methods, "report" means to send the result to the server.

    public static int GetShipMissionPassed(int level) => Counters.GetPlain(SaveKeys.ShipMissionPassed + level);

    public static void SetShipMissionPassed(int level, bool report)
    {
        Counters.SetPlain(SaveKeys.ShipMissionPassed + level, 1);
        ReportLevel(report, level, 1, ProfileLogMessageKind.PlayShipLevel, null);
    }

    public static int GetSkinMissionPassed(int level) => Counters.GetPlain(SaveKeys.SkinMissionPassed + level);

    public static void SetSkinMissionPassed(int level, bool report)
    {
        Counters.SetPlain(SaveKeys.SkinMissionPassed + level, 1);
        ReportLevel(report, level, 1, ProfileLogMessageKind.PlayShipSkinLevel, null);
    }

    public static int GetDroneMissionSteps(int level) => Counters.GetProtected(SaveKeys.DroneMissionSteps + level);

    public static void SetDroneMissionSteps(int level, int value, bool report)
    {
        Counters.SetProtected(SaveKeys.DroneMissionSteps + level, value);
        ReportLevel(report, level, value, ProfileLogMessageKind.PlayDroneLevel, null);
    }

    /// <summary>Returns how many stages of the mini-boss mode the player has won.</summary>
    public static int GetWonMiniBossStages() => Counters.GetProtected(SaveKeys.MiniBossStage);

    /// <summary>Records the first win of the next stage.</summary>
    /// <param name="bindingToken">The token that connects this win with its reward.</param>
    public static void CountWonMiniBossStage(string? bindingToken)
    {
        int stage = GetWonMiniBossStages() + 1;
        Counters.SetProtected(SaveKeys.MiniBossStage, stage);
        ReportLevel(true, stage, 1, ProfileLogMessageKind.PlayMiniBossLevel, bindingToken);
    }

    static void ReportLevel(bool report, int level, int difficulty, ProfileLogMessageKind message, string? bindingToken)
    {
        if (report)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(level, difficulty, message, bindingToken);
    }

    /// <summary>Whether a booster was brought into the saved endless run.</summary>
    public static bool IsEndlessBoosterUsed(int item) => Counters.GetPlain(SaveKeys.ItemsUsedInEndless + item) == 1;

    public static void SetEndlessBoosterUsed(int item, bool value) =>
        Counters.SetPlain(SaveKeys.ItemsUsedInEndless + item, value ? 1 : 0);

    /// <summary>Counts the stars of the campaign's levels, and one for each mission that is passed.</summary>
    public static int CountLevelStars()
    {
        int nextLevel = GetHighestOpenLevel();
        int stars = 0;
        for (int level = 1; level <= nextLevel; level++)
        {
            // Every level that was won has at least one star.
            int minStars = level < nextLevel ? 1 : 0;
            stars += Counters.GetProtected(SaveKeys.LevelStars + level, minStars);
        }
        for (int mission = 1; mission <= GameNumbers.MissionLevelCount; mission++)
        {
            stars += GetShipMissionPassed(mission) + GetSkinMissionPassed(mission);
            if (GetDroneMissionSteps(mission) >= Mission.DroneStepCount)
                stars++;
        }
        return stars;
    }

    /// <summary>
    /// Counts the stars of levels and missions, and one for each level of a planet and each stage of the mini-boss
    /// mode.
    /// </summary>
    public static int CountAllStars()
    {
        const int MaxMiniBossStars = 20;
        int miniBossStars = Math.Min(GetWonMiniBossStages(), MaxMiniBossStars);
        int nextPlanetLevel = Counters.GetProtected(SaveKeys.PlanetLevel, 1);
        return CountLevelStars() + nextPlanetLevel - 1 + miniBossStars;
    }

    /// <summary>
    /// Returns how many medals the player has won from bosses in the current event. Each event has a count of its own.
    /// </summary>
    public static int GetBossMedals() => Counters.GetPlain(BossMedalKey);

    public static void AddBossMedals(int value) => Counters.SetPlain(BossMedalKey, GetBossMedals().AddSaturated(value));

    static string BossMedalKey => SaveKeys.BossMedals + EventRuns.GetMiniEventName(MiniEvent.BossHunter);

    /// <summary>
    /// Returns the medals for beating a boss. The boss rush has more bosses than the campaign. The additional ones are
    /// worth as much as the campaign's last boss.
    /// </summary>
    public static int RollBossMedals(int boss, int difficulty)
    {
        boss = Math.Clamp(boss, 1, GameNumbers.BossCount);
        int medals = 10 + 2 * (boss - 1);
        medals = GameRandom.Range((int)(medals * 0.8f), (int)(medals * 1.2f));
        // The later the boss, the smaller is the bonus for a higher difficulty.
        int bonusPercent = difficulty switch
        {
            Difficulties.Crazy => 65 - 4 * boss / 3,
            Difficulties.Hard => 32 - 2 * boss / 3,
            _ => 0,
        };
        return medals + medals * bonusPercent / 100;
    }

    /// <summary>Returns whether the boss has dropped all its crystals on all three difficulties.</summary>
    public static bool HasBossDroppedAllCrystals(int boss)
    {
        if (boss is < 1 or > GameNumbers.BossCount)
        {
            Log.Error($"Cannot check the crystals of boss {boss}: there are only {GameNumbers.BossCount} bosses");
            return false;
        }
        int level = boss * BossRecord.LevelsPerBoss;
        for (int difficulty = Difficulties.Normal; difficulty <= Difficulties.Count; difficulty++)
        {
            if (Counters.GetPlain(BossCrystals.GetKey(difficulty, level)) < GameNumbers.GetMaxCrystals(boss))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Records the bosses that the player has met in the campaign. Saves of older versions do not contain them.
    /// </summary>
    public static void MigrateBeatenBosses()
    {
        const string Flag = "LevelBossCheck_v2";
        if (GetHighestOpenLevel() <= BossRecord.LevelsPerBoss || Counters.GetPlain(Flag) != 0)
            return;
        int lastBossLevel = GetHighestOpenLevel() / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss;
        Counters.SetPlain(SaveKeys.HighestBossLevelBeaten, lastBossLevel);
        Counters.SetProtected(SaveKeys.HighestBossLevelSeen, lastBossLevel);
        Counters.SetPlain(Flag, 1);
    }

    /// <summary>Chooses the wave in which a daily challenge drops its reward.</summary>
    public static int PickChallengeRewardWave()
    {
        int roll = GameRandom.Range(1, 100);
        return Array.Find(ChallengeRewardWaves, row => roll < row.End).Wave;
    }
}
