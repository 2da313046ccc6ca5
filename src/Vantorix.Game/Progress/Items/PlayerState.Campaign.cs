/*
 * Records which special missions and mini bosses the player has beaten, and derives star totals,
 * boss medals and reward waves. The setters write to the save file first and then pass the result
 * to the profile log, where the caller may suppress that for missions. Star totals are not stored
 * but summed from the saved results on each call, so a changed result shows up in the next count.
 */
namespace Vantorix.Game;

// Results of special levels and bosses, and the player's stars.
public partial class PlayerState
{
    static int CampaignLevel(int start = 1) => GetProtected(SaveKeys.CampaignLevel, start);

    public static int GetShipMissionPassed(int level) => GetStored(SaveKeys.ShipMissionPassed + level);

    /// <summary>
    /// Stores 1 and not a number of wins, because CountLevelStars adds this value directly as one
    /// star.
    /// </summary>
    public static void SetShipMissionPassed(int level, bool report)
    {
        SetStored(SaveKeys.ShipMissionPassed + level, 1);
        ReportLevel(report, level, 1, ProfileLogMessageKind.PlayShipLevel, null);
    }

    public static int GetSkinMissionPassed(int level) => GetStored(SaveKeys.SkinMissionPassed + level);

    public static void SetSkinMissionPassed(int level, bool report)
    {
        SetStored(SaveKeys.SkinMissionPassed + level, 1);
        ReportLevel(report, level, 1, ProfileLogMessageKind.PlayShipSkinLevel, null);
    }

    public static int GetDroneMissionSteps(int level) => GetProtected(SaveKeys.DroneMissionPassed + level);

    /// <summary>
    /// Replaces the number of steps and does not add to it. The steps also go to the log as the
    /// difficulty. From 3 steps on, the mission is worth a star in CountLevelStars.
    /// </summary>
    public static void SetDroneMissionSteps(int level, int value, bool report)
    {
        SetProtected(SaveKeys.DroneMissionPassed + level, value);
        ReportLevel(report, level, value, ProfileLogMessageKind.PlayDroneLevel, null);
    }

    public static int GetMiniBossStage() => GetProtected(SaveKeys.MiniBossStage);

    public static void AdvanceMiniBossStage(string? bindingToken)
    {
        // The log gets the stage just reached, not the one that was left.
        int stage = GetMiniBossStage() + 1;
        SetProtected(SaveKeys.MiniBossStage, stage);
        ReportLevel(true, stage, 1, ProfileLogMessageKind.PlayMiniBossLevel, bindingToken);
    }

    static void ReportLevel(bool report, int level, int difficulty, ProfileLogMessageKind message, string? bindingToken)
    {
        if (report)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(level, difficulty, message, bindingToken);
    }

    /// <summary>
    /// The fallback of -1 tells a level without a record from one with 0 tries.
    /// </summary>
    public static int GetTriesBeforeFirstWin(int level) => GetProtected(SaveKeys.TriesUntilFirstWin + level, -1);

    public static void SetTriesBeforeFirstWin(int level, int tries) =>
        SetProtected(SaveKeys.TriesUntilFirstWin + level, tries);

    /// <summary>
    /// The name of the event is part of the key, so medals are counted separately for each name
    /// that GameState returns.
    /// </summary>
    public static int GetBossMedals() =>
        GetStored(SaveKeys.BossMedals + GameState.MiniEventName(MiniEvent.BOSS_HUNTER));

    public static void AddBossMedals(int value) =>
        SetStored(
            SaveKeys.BossMedals + GameState.MiniEventName(MiniEvent.BOSS_HUNTER),
            GetBossMedals().AddSaturated(value)
        );

    public static int GetEndlessBoosterUsed(int item) => GetStored(SaveKeys.ItemsUsedInEndless + item);

    public static void SetEndlessBoosterUsed(int item, int value) =>
        SetStored(SaveKeys.ItemsUsedInEndless + item, value);

    public static int CountLevelStars()
    {
        // The next level to play has no stars yet.
        int next = CampaignLevel();
        // Levels before the next one count 1 star if none are saved for them. With next at 4,
        // levels 1 to 3 give at least 3 stars when nothing is saved, and level 4 gives 0.
        int stars = Enumerable
            .Range(1, next)
            .Sum(level => GetProtected(SaveKeys.LevelStars + level, level < next ? 1 : 0));
        for (int level = 1; level <= GameNumbers.MissionLevelCount; level++)
            stars +=
                GetShipMissionPassed(level) + GetSkinMissionPassed(level) + (GetDroneMissionSteps(level) > 2 ? 1 : 0);
        return stars;
    }

    public static int CountAllStars()
    {
        // Each mini boss stage after the first adds a star, up to 19: stage 5 adds 4, and both
        // stage 20 and stage 30 add 19.
        int stage = GetMiniBossStage();
        return CountLevelStars() + GetProtected(SaveKeys.PlanetLevel, 1) + (stage > 20 ? 19 : stage - 1);
    }

    public static void MigrateBeatenBosses()
    {
        // The check mark is written only inside this branch, so a player at level 4 or below is
        // examined again on later calls, until the level is high enough.
        if (CampaignLevel() > 4 && GetStored("LevelBossCheck_v2") == 0)
        {
            // Integer division rounds down to a multiple of 4, the spacing of boss levels: level
            // 10 gives 8.
            int boss = CampaignLevel() / 4 * 4;
            SetStored(SaveKeys.HighestBossLevelBeaten, boss);
            SetProtected(SaveKeys.HighestBossLevelSeen, boss);
            SetStored("LevelBossCheck_v2", 1);
        }
    }

    /// <summary>
    /// Returns the medals for a boss. The boss rush has more bosses than the campaign; these are worth as much as the
    /// last one.
    /// </summary>
    public static int RollBossMedals(int boss, int difficult)
    {
        boss = Math.Clamp(boss, 1, MedalsByBoss.Length);
        int medals = MedalsByBoss[boss - 1];
        medals = GameRandom.Range((int)(medals * 0.8f), (int)(medals * 1.2f));
        // The bonus shrinks for later bosses, in whole percent. Boss 5 gives 65 - 20 / 3 = 59 on
        // difficulty 2, and 32 - 10 / 3 = 29 on difficulty 1, so a roll of 100 medals becomes 159
        // or 129.
        int percent = difficult switch
        {
            2 => 65 - 4 * boss / 3,
            1 => 32 - 2 * boss / 3,
            _ => 0,
        };
        return medals + medals * percent / 100;
    }

    /// <summary>Returns whether the boss has dropped all its crystals on all three difficulties.</summary>
    public static bool HasBossDroppedAllCrystals(int levelBoss)
    {
        int[] caps = GameNumbers.MaxCrystalsByBoss;
        if (levelBoss < 1 || levelBoss > caps.Length)
        {
            Log.Error($"ERROR: CheckBossCrystalDone OUT OF RANGE: length {caps.Length} levelBoss-1 {levelBoss - 1}");
            return false;
        }
        // Bosses are numbered from 1, but the crystal keys use the campaign level, so boss 3 is
        // looked up as level 12. The same cap applies to each difficulty.
        return Enumerable
            .Range(1, 3)
            .All(difficulty => GetStored(BattleManager.CrystalKey(difficulty, levelBoss * 4)) >= caps[levelBoss - 1]);
    }

    /// <summary>Exclusive upper limits for a random number from 1 to 99, and the wave that each selects.</summary>
    static readonly (int End, int Wave)[] RewardWaves =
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
        // Find takes the first row whose limit is above the draw, so the rows must stay in
        // ascending order and the last limit must exceed the highest draw. A draw of 21 is not
        // below 21 and therefore selects wave 7, as do all draws up to 33.
        int draw = GameRandom.Range(1, 100);
        return Array.Find(RewardWaves, row => draw < row.End).Wave;
    }
}
