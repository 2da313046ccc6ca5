namespace Vantorix.Game;

/// <summary>An achievement of six steps, each with a higher target.</summary>
public sealed class Achievement
{
    /// <summary>The keys of its texts, in which {0} is the target. The last one holds for all further steps.</summary>
    public string[] titles = [];

    public int[] targets = [];

    /// <summary>The only place where it can be reached.</summary>
    public GoSceneQuest goScene;

    public string TitleOf(int step) => titles[Math.Min(titles.Length - 1, step)];
}

public sealed class AchievementTable
{
    public List<Achievement> list = [];

    /// <summary>What each step pays.</summary>
    public int[] crystals = [];
}

// The achievements, in the order of their table.
public static partial class AchievementManager
{
    public const int Steps = 6, PassExperience = 100;

    /// <summary>The numbers that the achievements go by. The three of the bosses' stars have none.</summary>
    static readonly Func<int>[] Values =
    [
        static () => levelPassCampaignMode, static () => -1, static () => -2, static () => -3, static () => timesVictoryCampaign, static () => timesPlayEndless,
        static () => timesPlayPVP, static () => maxStagePassEndless, static () => timesPassWaveCampaign, static () => coutPluvetKill, static () => timesKillboss,
        static () => coutBoosterUse, static () => timesUpgradeSpaceship, static () => timesRollLuckySpin, ItemManager.GetUserStar, CountThreeStars,
        static () => timeJoinTournament, static () => timeJoinEvent, static () => timeWinPVPConsecutive, CountSkins, CountDrones, static () => collectQuestItem,
        static () => playWorldBoss, static () => getFBFriend, static () => PVPPointCalculator.GetLevelPvP(DecodeData.Get(GAMESTATE.PVP_POINT)),
        static () => getClanPoint, static () => donateToClan, static () => rewardCrystalArena, static () => playPVPSurvival, static () => passLevelHero,
        CountExpertItems,
    ];

    public static AchievementTable Table => Assets.Data<AchievementTable>("Quests/Achievements")!;

    static string Key(int achievement) => "Archiverment" + achievement;

    /// <summary>0 to 6.</summary>
    public static int StepsClaimed(int achievement) => MGEncryptedData.GetInt(Key(achievement));

    public static bool IsComplete(int achievement) => StepsClaimed(achievement) >= Steps;

    /// <summary>That of the next step; of the last one once all are claimed.</summary>
    public static int TargetOf(int achievement) => Table.list[achievement].targets[Math.Min(Steps - 1, StepsClaimed(achievement))];

    /// <summary>How far the next step has come, and how far it goes.</summary>
    public static (int Done, int Of) ProgressOf(int achievement)
    {
        int value = Values[achievement](), target = TargetOf(achievement);
        return value >= 0 ? (value, target) : (BossRecord.StarsOf(target) >= -value ? 1 : 0, 1);
    }

    public static bool CanClaim(int achievement) => !IsComplete(achievement) && ProgressOf(achievement) is var (done, of) && done >= of;

    /// <summary>How many can be claimed.</summary>
    public static int Waiting => Enumerable.Range(0, Table.list.Count).Count(CanClaim);

    public static bool CheckNoti() => Waiting > 0;

    /// <summary>What the next step pays.</summary>
    public static int CrystalsOf(int achievement) => Table.crystals[Math.Min(Steps - 1, StepsClaimed(achievement))] + BonusOfVip(ItemManager.vip);

    /// <summary>Crystals on top of every step.</summary>
    public static int BonusOfVip(int vip) => vip >= 6 ? 1 : 0;

    /// <summary>Pays the next step; nothing where it is not reached.</summary>
    public static RewardList? Claim(int achievement)
    {
        if (!CanClaim(achievement))
            return null;
        RewardList rewards = new() { IsBrief = true };
        int crystals = CrystalsOf(achievement), steps = StepsClaimed(achievement) + 1;
        MGEncryptedData.SetInt(Key(achievement), steps);
        rewards.Grant(TypeRewardAll.CRYSTAL, crystals, TransactionSource.Achievement);
        BattlePassManager.AddBattlePassEXP(PassExperience);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimAchievement(Key(achievement), steps, rewards.BindingToken);
        AnalyticsManager.Instance.LogEvent_UnlockAchievement(Table.list[achievement].TitleOf(steps - 1));
        AnalyticsManager.Instance.Achievement(Key(achievement), steps);
        return rewards;
    }

    /// <summary>Before a defeat or a new season takes back what they go by, steps that were reached are paid.</summary>
    /// <param name="points">Match points that it leaves: what they still reach waits for the player.</param>
    public static void PayBeforeLoss(int points)
    {
        const int WinsInARow = 18, MatchLevel = 24;
        bool closesLevel = MatchLevels.Of(points) < MatchLevels.Of(DecodeData.Get(GAMESTATE.PVP_POINT));
        foreach (int achievement in closesLevel ? [WinsInARow, MatchLevel] : new[] { WinsInARow })
        {
            while (Claim(achievement) is { } rewards)
                EarnedBefore.Add(rewards);
        }
    }

    static int CountThreeStars() => Enumerable.Range(1, levelPassCampaignMode).Count(static level => DecodeData.Get("PassCampaignDC" + level) == 3);

    static int CountSkins() => Enumerable.Range(1, 10).Sum(static ship => Enumerable.Range(1, 4).Count(skin => DecodeData.Get($"{GAMESTATE.SKIN}{ship}{skin}") == 1));

    static int CountDrones() => Enumerable.Range(1, 7).Count(static drone => ItemManager.GetMiniShip(drone) == 1);

    /// <summary>The first three steps count all of them, each later one a higher rarity.</summary>
    static int CountExpertItems()
    {
        const int Experts = 30, StepsOfAll = 3;
        int rarity = Math.Clamp(StepsClaimed(Experts) - StepsOfAll + 1, 0, (int)ExpertItemRarity.Mythical);
        return Inventory.listItem.Count(item => item.type >= rarity);
    }
}
