namespace Vantorix.Game;

/// <summary>An achievement of six steps, each with a higher target.</summary>
public sealed class Achievement
{
    /// <summary>Text keys of the steps, where {0} is the target. Further steps use the last one.</summary>
    public string[] titles = [];

    public int[] targets = [];

    /// <summary>The place where it is earned; None if there are several.</summary>
    public GoSceneQuest goScene;

    public string TitleOf(int step) => titles[Math.Min(titles.Length - 1, step)];
}

public sealed class AchievementTable
{
    public List<Achievement> list = [];

    /// <summary>Reward for each step.</summary>
    public int[] crystals = [];
}

// The achievements, numbered in the order of their table.
public static partial class AchievementManager
{
    public const int Steps = 6;
    public const int PassExperience = 100;

    /// <summary>
    /// Current value of each achievement. The negative ones stand for boss stars: -2 means that the boss given as
    /// target needs two stars.
    /// </summary>
    static readonly Func<int>[] Values =
    [
        static () => levelPassCampaignMode,
        static () => -1,
        static () => -2,
        static () => -3,
        static () => timesVictoryCampaign,
        static () => timesPlayEndless,
        static () => timesPlayPVP,
        static () => maxStagePassEndless,
        static () => timesPassWaveCampaign,
        static () => coutPluvetKill,
        static () => timesKillboss,
        static () => coutBoosterUse,
        static () => timesUpgradeSpaceship,
        static () => timesRollLuckySpin,
        ItemManager.GetUserStar,
        CountThreeStars,
        static () => timeJoinTournament,
        static () => timeJoinEvent,
        static () => timeWinPVPConsecutive,
        CountSkins,
        CountDrones,
        static () => collectQuestItem,
        static () => playWorldBoss,
        static () => getFBFriend,
        static () => PVPPointCalculator.GetLevelPvP(DecodeData.Get(SaveKeys.PVP_POINT)),
        static () => getClanPoint,
        static () => donateToClan,
        static () => rewardCrystalArena,
        static () => playPVPSurvival,
        static () => passLevelHero,
        CountExpertItems,
    ];

    public static AchievementTable Table => Assets.Data<AchievementTable>("Quests/Achievements")!;

    static string Key(int achievement) => "Archiverment" + achievement;

    /// <summary>Returns the number of claimed steps, from 0 to 6.</summary>
    public static int StepsClaimed(int achievement) => MGEncryptedData.GetInt(Key(achievement));

    public static bool IsComplete(int achievement) => StepsClaimed(achievement) >= Steps;

    /// <summary>Returns the target of the next step, or of the last one if all are claimed.</summary>
    public static int TargetOf(int achievement) =>
        Table.list[achievement].targets[Math.Min(Steps - 1, StepsClaimed(achievement))];

    /// <summary>Returns the progress of the next step and its target.</summary>
    public static (int Done, int Of) ProgressOf(int achievement)
    {
        int value = Values[achievement]();
        int target = TargetOf(achievement);
        if (value >= 0)
            return (value, target);
        int neededStars = -value;
        return (BossRecord.StarsOf(target) >= neededStars ? 1 : 0, 1);
    }

    public static bool CanClaim(int achievement)
    {
        if (IsComplete(achievement))
            return false;
        (int done, int target) = ProgressOf(achievement);
        return done >= target;
    }

    /// <summary>Number of achievements with a step to claim.</summary>
    public static int ClaimableCount => Enumerable.Range(0, Table.list.Count).Count(CanClaim);

    public static bool CheckNoti() => ClaimableCount > 0;

    /// <summary>Returns the crystals for the next step.</summary>
    public static int CrystalsOf(int achievement) =>
        Table.crystals[Math.Min(Steps - 1, StepsClaimed(achievement))] + BonusOfVip(ItemManager.vip);

    /// <summary>Returns the extra crystals that VIP players get for every step.</summary>
    public static int BonusOfVip(int vip)
    {
        const int FirstLevelWithBonus = 6;
        return vip >= FirstLevelWithBonus ? 1 : 0;
    }

    /// <summary>Claims the next step. Returns null if it is not reached.</summary>
    public static RewardList? Claim(int achievement)
    {
        if (!CanClaim(achievement))
            return null;
        RewardList rewards = new() { IsBrief = true };
        int crystals = CrystalsOf(achievement);
        int steps = StepsClaimed(achievement) + 1;
        MGEncryptedData.SetInt(Key(achievement), steps);
        rewards.Grant(TypeRewardAll.CRYSTAL, crystals, TransactionSource.Achievement);
        BattlePassManager.AddBattlePassEXP(PassExperience);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimAchievement(Key(achievement), steps, rewards.BindingToken);
        AnalyticsManager.Instance.LogEvent_UnlockAchievement(Table.list[achievement].TitleOf(steps - 1));
        AnalyticsManager.Instance.Achievement(Key(achievement), steps);
        return rewards;
    }

    /// <summary>Claims reached steps that a defeat or a new season would take away.</summary>
    /// <param name="points">
    /// Match points left afterwards. The achievement for match levels is claimed only if the player drops to a lower
    /// level.
    /// </param>
    public static void PayBeforeLoss(int points)
    {
        // Numbers of the achievements.
        const int WinsInARow = 18;
        const int MatchLevel = 24;
        ClaimAllSteps(WinsInARow);
        if (MatchLevels.Of(points) < MatchLevels.Of(DecodeData.Get(SaveKeys.PVP_POINT)))
            ClaimAllSteps(MatchLevel);
    }

    static void ClaimAllSteps(int achievement)
    {
        while (Claim(achievement) is { } rewards)
            UnclaimedRewards.Add(rewards);
    }

    static int CountThreeStars() =>
        Enumerable
            .Range(1, levelPassCampaignMode)
            .Count(static level => DecodeData.Get(SaveKeys.PASS_CAMPAIGN + level) == 3);

    static int CountSkins() =>
        Enumerable
            .Range(1, 10)
            .Sum(static ship =>
                Enumerable.Range(1, 4).Count(skin => DecodeData.Get($"{SaveKeys.SKIN}{ship}{skin}") == 1)
            );

    static int CountDrones() => Enumerable.Range(1, 7).Count(static drone => ItemManager.GetMiniShip(drone) == 1);

    /// <summary>
    /// Returns the number of expert items for the next step. The first three steps count all items, each later one only
    /// those of a higher rarity.
    /// </summary>
    static int CountExpertItems()
    {
        const int Achievement = 30;
        const int StepsForAll = 3;
        int rarity = Math.Clamp(StepsClaimed(Achievement) - StepsForAll + 1, 0, (int)ExpertItemRarity.Mythical);
        return Inventory.listItem.Count(item => item.type >= rarity);
    }
}
