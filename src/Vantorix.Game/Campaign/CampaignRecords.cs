namespace Vantorix.Game;

/// <summary>
/// What the player has achieved in the campaign and in the modes around it: levels, missions, mini-bosses, medals for
/// bosses, and the stars for all of them.
/// </summary>
public static class CampaignRecords
{
    internal const int UnknownTries = -1;

    /// <summary>Returns the highest open level of the campaign.</summary>
    /// <param name="defaultLevel">The result for a player who has not won any level yet.</param>
    internal static int GetHighestOpenLevel(int defaultLevel = 1) =>
        PlayerValues.GetProtected(SaveKeys.CampaignLevel, defaultLevel);

    /// <summary>
    /// Returns how many battles the player lost before the first win of a level, or <see cref="UnknownTries"/>.
    /// </summary>
    public static int GetTriesBeforeFirstWin(int level) =>
        PlayerValues.GetProtected(SaveKeys.TriesBeforeFirstWin + level, UnknownTries);

    public static void SetTriesBeforeFirstWin(int level, int tries) =>
        PlayerValues.SetProtected(SaveKeys.TriesBeforeFirstWin + level, tries);

    public static bool IsShipMissionPassed(int mission) =>
        PlayerValues.GetPlain(SaveKeys.ShipMissionPassed + mission) != 0;

    /// <summary>Records a passed mission, and reports it to the server.</summary>
    public static void PassShipMission(int mission)
    {
        PlayerValues.SetPlain(SaveKeys.ShipMissionPassed + mission, 1);
        ReportWin(mission, LoggedLevelKind.ShipMission);
    }

    public static bool IsSkinMissionPassed(int mission) =>
        PlayerValues.GetPlain(SaveKeys.SkinMissionPassed + mission) != 0;

    /// <inheritdoc cref="PassShipMission"/>
    public static void PassSkinMission(int mission)
    {
        PlayerValues.SetPlain(SaveKeys.SkinMissionPassed + mission, 1);
        ReportWin(mission, LoggedLevelKind.SkinMission);
    }

    /// <summary>Returns how many steps of a drone mission are passed. Other missions have only one.</summary>
    public static int GetDroneMissionSteps(int mission) =>
        PlayerValues.GetProtected(SaveKeys.DroneMissionSteps + mission);

    /// <param name="report">Whether to report the last step to the server.</param>
    public static void SetDroneMissionSteps(int mission, int steps, bool report)
    {
        PlayerValues.SetProtected(SaveKeys.DroneMissionSteps + mission, steps);
        if (report)
            ReportWin(mission, LoggedLevelKind.DroneMission, difficulty: steps);
    }

    /// <summary>Returns how many stages of the mini-boss mode the player has won.</summary>
    public static int GetWonMiniBossStages() => PlayerValues.GetProtected(SaveKeys.MiniBossStage);

    /// <summary>Records the first win of the next stage.</summary>
    /// <param name="bindingToken">The token that connects this win with its reward.</param>
    public static void CountWonMiniBossStage(string? bindingToken)
    {
        int stage = GetWonMiniBossStages() + 1;
        PlayerValues.SetProtected(SaveKeys.MiniBossStage, stage);
        ReportWin(stage, LoggedLevelKind.MiniBoss, bindingToken: bindingToken);
    }

    static void ReportWin(
        int level,
        LoggedLevelKind message,
        int difficulty = Difficulties.Normal,
        string? bindingToken = null
    ) => ProfileChangeLog.Instance.LogFirstLevelWin(level, difficulty, message, bindingToken);

    /// <summary>Whether a booster was brought into the saved endless run.</summary>
    public static bool IsEndlessBoosterUsed(int item) => PlayerValues.GetPlain(SaveKeys.ItemsUsedInEndless + item) == 1;

    public static void SetEndlessBoosterUsed(int item, bool value) =>
        PlayerValues.SetPlain(SaveKeys.ItemsUsedInEndless + item, value ? 1 : 0);

    /// <summary>Counts the stars of the campaign's levels, and one for each mission that is passed.</summary>
    public static int CountLevelStars()
    {
        int nextLevel = GetHighestOpenLevel();
        int stars = 0;
        for (int level = 1; level <= nextLevel; level++)
        {
            // Every level that was won has at least one star.
            int minStars = level < nextLevel ? 1 : 0;
            stars += PlayerValues.GetProtected(SaveKeys.LevelStars + level, minStars);
        }
        for (int mission = 1; mission <= GameNumbers.MissionLevelCount; mission++)
        {
            if (IsShipMissionPassed(mission))
                stars++;
            if (IsSkinMissionPassed(mission))
                stars++;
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
        int nextPlanetLevel = PlayerValues.GetProtected(SaveKeys.PlanetLevel, 1);
        return CountLevelStars() + nextPlanetLevel - 1 + miniBossStars;
    }

    /// <summary>
    /// Returns how many medals the player has won from bosses in the current event. Each event has a count of its own.
    /// </summary>
    public static int GetBossMedals() => PlayerValues.GetPlain(BossMedalKey);

    public static void AddBossMedals(int value) =>
        PlayerValues.SetPlain(BossMedalKey, GetBossMedals().AddSaturated(value));

    static string BossMedalKey => SaveKeys.BossMedals + EventRuns.GetMiniEventName(MiniEvent.Bosses);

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
            if (PlayerValues.GetPlain(BossCrystals.GetKey(difficulty, level)) < GameNumbers.GetMaxCrystals(boss))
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
        if (GetHighestOpenLevel() <= BossRecord.LevelsPerBoss || PlayerValues.GetPlain(Flag) != 0)
            return;
        int lastBossLevel = GetHighestOpenLevel() / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss;
        PlayerValues.SetPlain(SaveKeys.HighestBossLevelBeaten, lastBossLevel);
        PlayerValues.SetProtected(SaveKeys.HighestBossLevelSeen, lastBossLevel);
        PlayerValues.SetPlain(Flag, 1);
    }
}
