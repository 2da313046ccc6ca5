namespace Vantorix.Game;

/// <summary>
/// Three sets of rewards for progress: the seven days for new players, the campaign pass and the energy event. Each has
/// a file of its own.
/// </summary>
public static partial class MilestoneRewards
{
    // The seven days: each day's gift unlocks more quests, and their points open eight chests.

    const string UnlockedDaysKey = "NewbieEvent_DayTime";
    const string PointsKey = "NewbieEvent_EventItem";
    const string ChestStateKey = "NewbieEvent_ChestState";
    const string QuestClaimedKey = "NewbieEvent_Quest_IsClaimed";
    const string ProgressKey = "NewbieEvent_LastDayProgress";
    const int OpenedChestState = 2;
    const int MinPlayerLevel = 5;

    public const string EndedKey = "NewbieEvent_Ended";
    public const int LastPlayDay = 7;

    /// <summary>
    /// Number of days on which the player has played, including today. Days without the game do not count.
    /// </summary>
    public static int DaysPlayed => Math.Clamp(PlayHistory.GetDaysPlayed(), 1, LastPlayDay);

    public static SevenDaysTable SevenDays => Assets.LoadShared<SevenDaysTable>("Quests/SevenDays")!;

    // Days count from 1, as players see them. Only the save counts them from 0.

    public static List<SevenDaysQuest> GetQuests(int day) => SevenDays.Days[day - 1].Quests;

    public static int GetLatestUnlockedDay() => ProtectedData.Get(UnlockedDaysKey) + 1;

    /// <summary>Unlocks more days.</summary>
    public static void UnlockDays(int days) =>
        ProtectedData.Set(UnlockedDaysKey, Math.Min(SevenDays.Days.Count, GetLatestUnlockedDay() + days) - 1);

    static string GetClaimedKey(int day, int index) => $"{QuestClaimedKey}{day - 1}/{index}";

    /// <summary>
    /// Adds to the progress of a kind of quest. All quests of that kind share it from the first day on. Example: three
    /// battles on day 1 also count for the quest of day 2 that asks for ten.
    /// </summary>
    public static void AddQuestProgress(SevenDaysQuestKind type, int amount)
    {
        string key = ProgressKey + StoredNames.Get(type);
        ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(amount));
    }

    /// <summary>Returns the progress of a quest, which ends at its target.</summary>
    public static int GetProgress(SevenDaysQuest quest)
    {
        int total =
            quest.Kind == SevenDaysQuestKind.CompleteCampaignLevel
                ? AchievementManager.CampaignLevelsWon
                : ProtectedData.Get(ProgressKey + StoredNames.Get(quest.Kind));
        return Math.Min(total, quest.Target);
    }

    public static bool IsClaimed(int day, int index) => ProtectedData.Get(GetClaimedKey(day, index)) == 1;

    public static bool CanClaim(int day, int index)
    {
        if (day > GetLatestUnlockedDay() || IsClaimed(day, index))
            return false;
        SevenDaysQuest quest = GetQuests(day)[index];
        return GetProgress(quest) >= quest.Target;
    }

    /// <summary>Claims a finished quest of an unlocked day. Returns null if there is nothing to claim.</summary>
    public static RewardList? ClaimQuest(int day, int index)
    {
        if (!CanClaim(day, index))
            return null;
        SevenDaysQuest quest = GetQuests(day)[index];
        ProtectedData.Set(GetClaimedKey(day, index), 1);
        ProtectedData.Set(PointsKey, GetPoints() + quest.Points);
        return new RewardList { ShouldCloseByItself = true }.Grant(
            RewardType.Crystal,
            quest.Crystals,
            TransactionSource.Event
        );
    }

    /// <summary>Returns the points of all claimed quests.</summary>
    public static int GetPoints() => ProtectedData.Get(PointsKey);

    public static bool IsOpened(int chest) => ProtectedData.Get(ChestStateKey + chest) == OpenedChestState;

    public static bool CanOpen(int chest) => !IsOpened(chest) && GetPoints() >= SevenDays.Chests[chest].NeededPoints;

    /// <summary>Opens a chest. Returns null if it is already open or needs more points.</summary>
    public static RewardList? ClaimChest(int chest)
    {
        if (!CanOpen(chest))
            return null;
        ProtectedData.Set(ChestStateKey + chest, OpenedChestState);
        Prize prize = SevenDays.Chests[chest].Prize;
        return new RewardList().Grant(prize.Id, prize.Amount, TransactionSource.Event);
    }

    /// <summary>Returns whether the home screen offers the seven days.</summary>
    public static bool IsSevenDaysOffered() =>
        ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel && PlayHistory.GetDaysPlayed() <= LastPlayDay;

    /// <summary>
    /// Pays all unclaimed rewards once the seven days are over. This happens only once, because the totals keep
    /// growing, and later progress must not count.
    /// </summary>
    internal static void EndSevenDays()
    {
        if (PlayHistory.GetDaysPlayed() <= LastPlayDay || ProtectedData.Get(EndedKey) == 1)
            return;
        ProtectedData.Set(EndedKey, 1);
        for (int day = 1; day <= GetLatestUnlockedDay(); day++)
        {
            for (int quest = 0; quest < GetQuests(day).Count; quest++)
                UnclaimedRewards.Add(ClaimQuest(day, quest));
        }
        for (int chest = 0; chest < SevenDays.Chests.Count; chest++)
            UnclaimedRewards.Add(ClaimChest(chest));
    }

    /// <summary>Number of quests and chests that can be claimed.</summary>
    public static int ClaimableCount =>
        Enumerable.Range(1, GetLatestUnlockedDay()).Sum(CountClaimableQuests)
        + Enumerable.Range(0, SevenDays.Chests.Count).Count(CanOpen);

    public static bool HasClaimable() => ClaimableCount > 0;

    static int CountClaimableQuests(int day) =>
        Enumerable.Range(0, GetQuests(day).Count).Count(index => CanClaim(day, index));

    public static bool HasClaimableQuest(int day) => CountClaimableQuests(day) > 0;
}
