/*
 * Keeps the results of special levels, mini bosses and bosses, and derives star totals, boss
 * medals and reward waves from them. Most setters save a result first and then pass it to
 * ReportLevel, which tells the profile log. Some counters go through GetEncoded and others through
 * GetStored; these are separate stores, so a getter and its setter must use the same one. The star
 * totals are not saved but added up again from the single results on each call.
 */
namespace Vantorix.Game;

// Results of special levels and bosses, and the player's stars.
public partial class ItemManager
{
    /// <summary>
    /// The next campaign level to play; without a saved value it is the given start.
    /// </summary>
    static int CampaignLevel(int start = 1) => GetEncoded(SaveKeys.LEVEL, start);

    public static int GetPassLevelSpecial(int level) => GetStored(SaveKeys.PASS_SHIP_MISSION + level);

    public static void SetPassLevelSpecial(int level, bool report)
    {
        SetStored(SaveKeys.PASS_SHIP_MISSION + level, 1);
        ReportLevel(report, level, 1, UpdateProfileMessageId.PlayShipLevel, null);
    }

    public static int GetPassSkinSpecial(int level) => GetStored(SaveKeys.PASS_SKIN_MISSION + level);

    public static void SetPassSkinSpecial(int level, bool report)
    {
        SetStored(SaveKeys.PASS_SKIN_MISSION + level, 1);
        ReportLevel(report, level, 1, UpdateProfileMessageId.PlayShipSkinLevel, null);
    }

    public static int GetPassDroneSpecial(int level) => GetEncoded(SaveKeys.PASS_DRONE_MISSION + level);

    /// <summary>
    /// Unlike the ship and skin missions, this keeps a graded value, and GetUserStar gives a star
    /// only for a value above 2.
    /// </summary>
    public static void SetPassDroneSpecial(int level, int value, bool report)
    {
        SetEncoded(SaveKeys.PASS_DRONE_MISSION + level, value);
        ReportLevel(report, level, value, UpdateProfileMessageId.PlayDroneLevel, null);
    }

    public static int GetMiniBossStage() => GetEncoded(SaveKeys.MINI_BOSS_STAGE);

    /// <summary>
    /// The stage after the increase is both saved and reported, so the first call reports stage 1.
    /// </summary>
    public static void AddMiniBossStage(string? bindingToken)
    {
        int stage = GetMiniBossStage() + 1;
        SetEncoded(SaveKeys.MINI_BOSS_STAGE, stage);
        ReportLevel(true, stage, 1, UpdateProfileMessageId.PlayMiniBossLevel, bindingToken);
    }

    /// <summary>
    /// The callers save before they call this, so a reported result is already in the progress.
    /// </summary>
    static void ReportLevel(
        bool report,
        int level,
        int difficulty,
        UpdateProfileMessageId message,
        string? bindingToken
    )
    {
        if (report)
            UpdateProfileBehaviour.instance.OnCampaignLevelEnds(level, difficulty, message, bindingToken);
    }

    /// <summary>
    /// Returns -1 if nothing was recorded, which keeps that case apart from a recorded 0.
    /// </summary>
    public static int GetFirstWinLevel(int level) => GetEncoded(SaveKeys.FIRST_WIN_LEVEL + level, -1);

    public static void SetFirstWinLevel(int level, int tries) => SetEncoded(SaveKeys.FIRST_WIN_LEVEL + level, tries);

    public static int GetBossMedal() => GetStored(SaveKeys.BOSS_MEDAL + GAMESTATE.NameOf(MiniEvent.BOSS_HUNTER));

    public static void AddBossMedal(int value) =>
        SetStored(SaveKeys.BOSS_MEDAL + GAMESTATE.NameOf(MiniEvent.BOSS_HUNTER), GetBossMedal().AddSaturated(value));

    public static int GetItemUsedEndless(int item) => GetStored(SaveKeys.ITEM_USED_ENDLESS + item);

    public static void SetItemUsedEndless(int item, int value) => SetStored(SaveKeys.ITEM_USED_ENDLESS + item, value);

    public static int GetUserStar()
    {
        // The next level to play has no stars yet.
        int next = CampaignLevel();
        // A passed level without a star entry counts as one star. With next = 4 and no entries,
        // levels 1 to 3 give 3 stars and level 4 gives 0.
        int stars = Enumerable
            .Range(1, next)
            .Sum(level => GetEncoded(SaveKeys.PASS_CAMPAIGN + level, level < next ? 1 : 0));
        // Each special level adds up to three stars: one each for the ship and skin missions, and
        // one for the drone mission.
        for (int level = 1; level <= GameNumbers.MAX_LEVEL_SPECIAL; level++)
            stars += GetPassLevelSpecial(level) + GetPassSkinSpecial(level) + (GetPassDroneSpecial(level) > 2 ? 1 : 0);
        return stars;
    }

    public static int GetAllCurrentStar()
    {
        int stage = GetMiniBossStage();
        // With nothing saved, the hero level counts 1 and stage 0 counts -1, so the total starts
        // at 0. The mini boss part stops growing at 19, which stage 20 reaches.
        return GetUserStar() + GetEncoded(SaveKeys.LEVEL_HERO, 1) + (stage > 20 ? 19 : stage - 1);
    }

    public static void UpdateValueBoss()
    {
        // Runs once per save. The flag is set only after both values are written, and a player at
        // level 4 or below stays unflagged, so that a later call can still do the work.
        if (CampaignLevel() > 4 && GetStored("LevelBossCheck_v2") == 0)
        {
            // The integer division rounds down to a multiple of 4: level 11 gives 8.
            int boss = CampaignLevel() / 4 * 4;
            SetStored(SaveKeys.LEVEL_BOSS_BEATEN, boss);
            SetEncoded(SaveKeys.LEVEL_BOSS, boss);
            SetStored("LevelBossCheck_v2", 1);
        }
    }

    /// <summary>
    /// Returns the medals for a boss. The boss rush has more bosses than the campaign; these are worth as much as the
    /// last one.
    /// </summary>
    public static int GetMedalByBoss(int boss, int difficult)
    {
        boss = Math.Clamp(boss, 1, bossMedal.Length);
        int medals = bossMedal[boss - 1];
        // The upper bound is exclusive, so a base of 100 gives 80 to 119.
        medals = Rng.Range((int)(medals * 0.8f), (int)(medals * 1.2f));
        // The bonus shrinks as the boss number rises, with integer division. For boss 6 it is 65 -
        // 8 = 57 percent on difficulty 2 and 32 - 4 = 28 percent on difficulty 1; other
        // difficulties get none. The clamped boss number is used here, too.
        int percent = difficult switch
        {
            2 => 65 - 4 * boss / 3,
            1 => 32 - 2 * boss / 3,
            _ => 0,
        };
        return medals + medals * percent / 100;
    }

    /// <summary>Returns whether the boss has dropped all its crystals on all three difficulties.</summary>
    public static bool CheckBossCrystalDone(int levelBoss)
    {
        int[] caps = GameNumbers.maxValueCr;
        if (levelBoss < 1 || levelBoss > caps.Length)
        {
            Log.Error($"ERROR: CheckBossCrystalDone OUT OF RANGE: length {caps.Length} levelBoss-1 {levelBoss - 1}");
            return false;
        }
        // The crystals are saved under the campaign level, four per boss, while the limits are
        // indexed from 0: boss 2 reads the keys of level 8 and compares them with caps[1].
        return Enumerable
            .Range(1, 3)
            .All(difficulty => GetStored(GameManager.CrystalKey(difficulty, levelBoss * 4)) >= caps[levelBoss - 1]);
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

    public static int ChooseRewardWaveDailyChallenge()
    {
        int draw = Rng.Range(1, 100);
        // Find returns the first matching row, so the limits must rise and the last must stay
        // above the highest draw; otherwise the result would be wave 0. A draw of 21 is not below
        // 21 and falls to the next row, wave 7, which covers 21 to 33.
        return Array.Find(RewardWaves, row => draw < row.End).Wave;
    }
}
