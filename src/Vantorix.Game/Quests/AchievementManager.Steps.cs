namespace Vantorix.Game;

/// <summary>An achievement of six steps, each with a higher target.</summary>
public sealed class Achievement
{
    public AchievementKind Kind;

    /// <summary>Text keys of the steps, where {0} is the target. Further steps use the last one.</summary>
    public string[] StepTitleKeys = [];

    public int[] StepTargets = [];

    /// <summary>Where the player can make progress; None if there are several places.</summary>
    public QuestPlace PlaceToEarn;

    public string GetStepTitleKey(int step) => StepTitleKeys[Math.Min(StepTitleKeys.Length - 1, step)];
}

public sealed class AchievementTable
{
    public List<Achievement> Achievements = [];

    /// <summary>Reward for each step.</summary>
    public int[] CrystalsByStep = [];
}

// The steps of the achievements. The number of an achievement is its AchievementKind, and its place in the table.
public static partial class AchievementManager
{
    public const int StepsPerAchievement = 6;
    public const int BattlePassExperiencePerStep = 100;

    public static AchievementTable Table => Assets.LoadShared<AchievementTable>("Quests/Achievements")!;

    /// <summary>Returns what is wrong with the number of achievements or of their steps, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        const string File = "Quests/Achievements.xml";
        List<Achievement> achievements = Table.Achievements;
        int kindCount = Enum.GetValues<AchievementKind>().Length;
        if (achievements.Count != kindCount)
            yield return $"{File}: there are {achievements.Count} achievements instead of {kindCount}";
        for (int i = 0; i < achievements.Count; i++)
        {
            if (achievements[i].Kind != (AchievementKind)i)
                yield return $"{File}: achievement {i + 1} is {achievements[i].Kind} instead of {(AchievementKind)i}";
            if (achievements[i].StepTargets.Length != StepsPerAchievement)
                yield return $"{File}: achievement {i + 1} has {achievements[i].StepTargets.Length} step targets instead of {StepsPerAchievement}";
        }
    }

    static string GetClaimedStepsKey(int achievement) => "Archiverment" + achievement;

    /// <summary>Returns the number of claimed steps, from 0 to 6.</summary>
    public static int GetClaimedSteps(int achievement) => SaveData.GetInt(GetClaimedStepsKey(achievement));

    public static bool IsComplete(int achievement) => GetClaimedSteps(achievement) >= StepsPerAchievement;

    /// <summary>Returns the target of the next step, or of the last one if all are claimed.</summary>
    public static int GetTarget(int achievement) =>
        Table.Achievements[achievement].StepTargets[Math.Min(StepsPerAchievement - 1, GetClaimedSteps(achievement))];

    /// <summary>Returns the progress of the next step and its target.</summary>
    public static (int Progress, int Target) GetProgress(int achievement)
    {
        AchievementKind kind = (AchievementKind)achievement;
        int target = GetTarget(achievement);
        int neededStars = kind switch
        {
            AchievementKind.BossWithOneStar => 1,
            AchievementKind.BossWithTwoStars => 2,
            AchievementKind.BossWithThreeStars => 3,
            _ => 0,
        };
        if (neededStars == 0)
            return (GetValue(kind), target);
        // These achievements ask for a certain boss, and the target is its number.
        bool hasStars = BossRecord.GetHighestWonDifficulty(target) >= neededStars;
        return (hasStars ? 1 : 0, 1);
    }

    /// <summary>Returns what the player has reached, to be compared with the target of a step.</summary>
    static int GetValue(AchievementKind kind) =>
        kind switch
        {
            AchievementKind.CampaignLevels => CampaignLevelsWon,
            AchievementKind.CampaignWins => CampaignVictories,
            AchievementKind.EndlessRuns => EndlessRunsPlayed,
            AchievementKind.Matches => MatchesPlayed,
            AchievementKind.EndlessStage => HighestEndlessStage,
            AchievementKind.Waves => CampaignWavesPassed,
            AchievementKind.Enemies => EnemiesDestroyed,
            AchievementKind.Bosses => BossesDefeated,
            AchievementKind.Boosters => BoostersUsed,
            AchievementKind.ShipUpgrades => ShipUpgrades,
            AchievementKind.WheelSpins => WheelSpins,
            AchievementKind.LevelStars => CampaignRecords.CountLevelStars(),
            AchievementKind.ThreeStarLevels => CountLevelsWithThreeStars(),
            AchievementKind.Tournaments => TournamentsJoined,
            AchievementKind.Events => EventsJoined,
            AchievementKind.WinsInARow => MatchesWonInARow,
            AchievementKind.Skins => CountSkins(),
            AchievementKind.Drones => CountDrones(),
            AchievementKind.QuestItems => QuestItemsCollected,
            AchievementKind.WorldBossBattles => WorldBossBattles,
            AchievementKind.Friends => FriendsAdded,
            AchievementKind.MatchLevel => MatchPointCalculator.GetLevel(ProtectedData.Get(SaveKeys.PvpPoints)),
            AchievementKind.ClanPoints => ClanPointsEarned,
            AchievementKind.ClanDonations => ClanDonations,
            AchievementKind.ArenaCrystals => ArenaCrystalsEarned,
            AchievementKind.SurvivalRaces => SurvivalMatchesPlayed,
            AchievementKind.PlanetLevel => HighestPlanetLevelWon,
            AchievementKind.ExpertItems => CountExpertItems(),
            _ => 0,
        };

    public static bool CanClaim(int achievement)
    {
        if (IsComplete(achievement))
            return false;
        (int progress, int target) = GetProgress(achievement);
        return progress >= target;
    }

    /// <summary>Number of achievements with a step to claim.</summary>
    public static int ClaimableCount => Enumerable.Range(0, Table.Achievements.Count).Count(CanClaim);

    public static bool HasClaimableStep() => ClaimableCount > 0;

    /// <summary>Returns the crystals for the next step.</summary>
    public static int GetNextStepCrystals(int achievement) =>
        Table.CrystalsByStep[Math.Min(StepsPerAchievement - 1, GetClaimedSteps(achievement))]
        + GetVipBonusCrystals(VipStatus.Level);

    /// <summary>Returns the extra crystals that VIP players get for every step.</summary>
    public static int GetVipBonusCrystals(int vip)
    {
        const int FirstLevelWithBonus = 6;
        return vip >= FirstLevelWithBonus ? 1 : 0;
    }

    /// <summary>Claims the next step. Returns null if it is not reached.</summary>
    public static RewardList? ClaimNextStep(int achievement)
    {
        if (!CanClaim(achievement))
            return null;
        RewardList rewards = new() { ShouldCloseByItself = true };
        int crystals = GetNextStepCrystals(achievement);
        int steps = GetClaimedSteps(achievement) + 1;
        SaveData.SetInt(GetClaimedStepsKey(achievement), steps);
        rewards.Grant(RewardType.Crystal, crystals, TransactionSource.Achievement);
        BattlePassManager.AddExperience(BattlePassExperiencePerStep);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogAchievementReward(
                GetClaimedStepsKey(achievement),
                steps,
                rewards.BindingToken
            );
        AnalyticsManager.Instance.ReportAchievementUnlocked(Table.Achievements[achievement].GetStepTitleKey(steps - 1));
        AnalyticsManager.Instance.ReportAchievementSteps(GetClaimedStepsKey(achievement), steps);
        return rewards;
    }

    /// <summary>
    /// Claims the steps that are reached now, but no longer after a defeat or at the start of a season.
    /// </summary>
    /// <param name="points">
    /// Match points left afterwards. The achievement for match levels is claimed only if the player drops to a lower
    /// level.
    /// </param>
    public static void ClaimStepsBeforePointLoss(int points)
    {
        ClaimAllSteps(AchievementKind.WinsInARow);
        int currentLevel = MatchPointLevels.GetLevel(ProtectedData.Get(SaveKeys.PvpPoints));
        if (MatchPointLevels.GetLevel(points) < currentLevel)
            ClaimAllSteps(AchievementKind.MatchLevel);
    }

    static void ClaimAllSteps(AchievementKind achievement)
    {
        while (ClaimNextStep((int)achievement) is { } rewards)
            UnclaimedRewards.Add(rewards);
    }

    static int CountLevelsWithThreeStars() =>
        Enumerable
            .Range(1, CampaignLevelsWon)
            .Count(static level => ProtectedData.Get(SaveKeys.LevelStars + level) == 3);

    static int CountSkins()
    {
        const int CountedShips = 10;
        const int SkinsPerShip = 4;
        int count = 0;
        for (int ship = 1; ship <= CountedShips; ship++)
        {
            for (int skin = 1; skin <= SkinsPerShip; skin++)
            {
                if (ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
                    count++;
            }
        }
        return count;
    }

    static int CountDrones()
    {
        const int CountedDrones = 7;
        return Enumerable.Range(1, CountedDrones).Count(static drone => Drones.IsOwned(drone));
    }

    /// <summary>
    /// Returns the number of expert items for the next step. The first three steps count all items, the fourth those
    /// that are at least rare, the fifth those that are at least epic, and the last one mythical ones.
    /// </summary>
    static int CountExpertItems()
    {
        int stepsBefore = GetClaimedSteps((int)AchievementKind.ExpertItems);
        ExpertItemRarity minRarity = stepsBefore switch
        {
            < 3 => ExpertItemRarity.Common,
            3 => ExpertItemRarity.Rare,
            4 => ExpertItemRarity.Epic,
            _ => ExpertItemRarity.Mythical,
        };
        return Inventory.Items.Count(item => item.Rarity >= (int)minRarity);
    }
}
