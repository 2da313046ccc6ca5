namespace Vantorix.Game;

/// <summary>Results of special levels and bosses, and the player's stars.</summary>
public static class CampaignRecords
{
    internal static int GetNextLevel(int start = 1) => Counters.GetProtected(SaveKeys.CampaignLevel, start);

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

    public static int GetDroneMissionSteps(int level) => Counters.GetProtected(SaveKeys.DroneMissionPassed + level);

    public static void SetDroneMissionSteps(int level, int value, bool report)
    {
        Counters.SetProtected(SaveKeys.DroneMissionPassed + level, value);
        ReportLevel(report, level, value, ProfileLogMessageKind.PlayDroneLevel, null);
    }

    public static int GetMiniBossStage() => Counters.GetProtected(SaveKeys.MiniBossStage);

    public static void AdvanceMiniBossStage(string? bindingToken)
    {
        int stage = GetMiniBossStage() + 1;
        Counters.SetProtected(SaveKeys.MiniBossStage, stage);
        ReportLevel(true, stage, 1, ProfileLogMessageKind.PlayMiniBossLevel, bindingToken);
    }

    static void ReportLevel(bool report, int level, int difficulty, ProfileLogMessageKind message, string? bindingToken)
    {
        if (report)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(level, difficulty, message, bindingToken);
    }

    internal const int UnknownTries = -1;

    /// <summary>Returns -1 if the level has not been won yet.</summary>
    public static int GetTriesBeforeFirstWin(int level) =>
        Counters.GetProtected(SaveKeys.TriesUntilFirstWin + level, UnknownTries);

    public static void SetTriesBeforeFirstWin(int level, int tries) =>
        Counters.SetProtected(SaveKeys.TriesUntilFirstWin + level, tries);

    public static int GetBossMedals() =>
        Counters.GetPlain(SaveKeys.BossMedals + GameState.MiniEventName(MiniEvent.BOSS_HUNTER));

    public static void AddBossMedals(int value) =>
        Counters.SetPlain(
            SaveKeys.BossMedals + GameState.MiniEventName(MiniEvent.BOSS_HUNTER),
            GetBossMedals().AddSaturated(value)
        );

    public static int GetEndlessBoosterUsed(int item) => Counters.GetPlain(SaveKeys.ItemsUsedInEndless + item);

    public static void SetEndlessBoosterUsed(int item, int value) =>
        Counters.SetPlain(SaveKeys.ItemsUsedInEndless + item, value);

    public static int CountLevelStars()
    {
        int nextLevel = GetNextLevel();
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

    public static int CountAllStars()
    {
        const int MaxMiniBossStars = 19;
        int miniBossStars = Math.Min(GetMiniBossStage() - 1, MaxMiniBossStars);
        return CountLevelStars() + Counters.GetProtected(SaveKeys.PlanetLevel, 1) + miniBossStars;
    }

    /// <summary>Sets the records of the campaign's bosses, which older versions did not have.</summary>
    public static void MigrateBeatenBosses()
    {
        const string Flag = "LevelBossCheck_v2";
        if (GetNextLevel() <= BossRecord.LevelsPerBoss || Counters.GetPlain(Flag) != 0)
            return;
        int lastBossLevel = GetNextLevel() / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss;
        Counters.SetPlain(SaveKeys.HighestBossLevelBeaten, lastBossLevel);
        Counters.SetProtected(SaveKeys.HighestBossLevelSeen, lastBossLevel);
        Counters.SetPlain(Flag, 1);
    }

    /// <summary>
    /// Returns the medals for a boss. The boss rush has more bosses than the campaign; these are worth as much as the
    /// last one.
    /// </summary>
    /// <param name="difficulty">0 is the lowest.</param>
    public static int RollBossMedals(int boss, int difficulty)
    {
        boss = Math.Clamp(boss, 1, GameSession.MedalsByBoss.Length);
        int medals = GameSession.MedalsByBoss[boss - 1];
        medals = GameRandom.Range((int)(medals * 0.8f), (int)(medals * 1.2f));
        int bonusPercent = difficulty switch
        {
            2 => 65 - 4 * boss / 3,
            1 => 32 - 2 * boss / 3,
            _ => 0,
        };
        return medals + medals * bonusPercent / 100;
    }

    /// <summary>Returns whether the boss has dropped all its crystals on all three difficulties.</summary>
    public static bool HasBossDroppedAllCrystals(int boss)
    {
        int[] maxCrystals = GameNumbers.MaxCrystalsByBoss;
        if (boss < 1 || boss > maxCrystals.Length)
        {
            Log.Error($"Cannot check the crystals of boss {boss}: there are only {maxCrystals.Length} bosses");
            return false;
        }
        int level = boss * BossRecord.LevelsPerBoss;
        for (int difficulty = 1; difficulty <= 3; difficulty++)
        {
            if (Counters.GetPlain(BattleManager.CrystalKey(difficulty, level)) < maxCrystals[boss - 1])
                return false;
        }
        return true;
    }

    /// <summary>Exclusive upper limits for a random number from 1 to 99, and the wave that each selects.</summary>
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

    public static int DrawChallengeRewardWave()
    {
        int draw = GameRandom.Range(1, 100);
        return Array.Find(ChallengeRewardWaves, row => draw < row.End).Wave;
    }
}
