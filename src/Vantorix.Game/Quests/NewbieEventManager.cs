namespace Vantorix.Game;

/// <summary>
/// Quests for a limited time. This part contains the seven days for new players: each day's gift unlocks more quests,
/// and their points open eight chests.
/// </summary>
public static partial class NewbieEventManager
{
    const string DayKey = "NewbieEvent_DayTime";
    const string PointsKey = "NewbieEvent_EventItem";
    const string ChestKey = "NewbieEvent_ChestState";
    const string ClaimKey = "NewbieEvent_Quest_IsClaimed";
    const string TotalKey = "NewbieEvent_LastDayProgress";
    const int Opened = 2;
    const int FirstLevel = 5;

    public const int LastPlayDay = 7;

    /// <summary>Number of days on which the player has played, including today.</summary>
    public static int Today => Math.Clamp(ItemManager.GetDayTotalPlay(), 1, LastPlayDay);

    public static NewbieEvent SevenDays => Assets.Data<NewbieEvent>("Quests/SevenDays")!;

    /// <summary>Returns the latest unlocked day, from 0.</summary>
    public static int GetDayTime() => DecodeData.Get(DayKey);

    /// <summary>Unlocks more days.</summary>
    public static void AddDayTime(int days) =>
        DecodeData.Set(DayKey, Math.Min(SevenDays.days.Count - 1, GetDayTime() + days));

    /// <summary>
    /// Adds to the total of a kind of quest. All quests of that kind share it from the first day on, so that earlier
    /// progress counts for later days, too.
    /// </summary>
    public static void CompleteQuest(NewbieQuest type, int value)
    {
        string key = TotalKey + type;
        DecodeData.Set(key, DecodeData.Get(key).AddSaturated(value));
    }

    public static int GetProgress(QuestData7DaySO quest) =>
        Math.Min(
            quest.totalProgress,
            quest.type == NewbieQuest.Complete_Campaign_LV
                ? AchievementManager.levelPassCampaignMode
                : DecodeData.Get(TotalKey + quest.type)
        );

    public static bool IsClaimed(int day, int index) => DecodeData.Get($"{ClaimKey}{day}/{index}") == 1;

    public static bool CanClaim(int day, int index) =>
        day <= GetDayTime()
        && !IsClaimed(day, index)
        && SevenDays.days[day].quests[index] is var quest
        && GetProgress(quest) >= quest.totalProgress;

    /// <summary>Claims a finished quest of an unlocked day. Returns null if there is nothing to claim.</summary>
    public static RewardList? ClaimNewbieQuest(int day, int index)
    {
        if (!CanClaim(day, index))
            return null;
        QuestData7DaySO quest = SevenDays.days[day].quests[index];
        DecodeData.Set($"{ClaimKey}{day}/{index}", 1);
        DecodeData.Set(PointsKey, GetCurrentEventItem() + quest.eventItem);
        return new RewardList { IsBrief = true }.Grant(
            TypeRewardAll.CRYSTAL,
            quest.crystalItem,
            TransactionSource.Event
        );
    }

    /// <summary>Returns the points of all claimed quests.</summary>
    public static int GetCurrentEventItem() => DecodeData.Get(PointsKey);

    public static bool IsOpened(int chest) => DecodeData.Get(ChestKey + chest) == Opened;

    public static bool CanOpen(int chest) =>
        !IsOpened(chest) && GetCurrentEventItem() >= SevenDays.chests[chest].requirementValue;

    /// <summary>Opens a chest. Returns null if it is already open or needs more points.</summary>
    public static RewardList? ClaimNewbieChest(int chest)
    {
        if (!CanOpen(chest))
            return null;
        DecodeData.Set(ChestKey + chest, Opened);
        Prize prize = SevenDays.chests[chest].prize;
        return new RewardList().Grant(prize.Id, prize.Amount, TransactionSource.Event);
    }

    /// <summary>Returns whether the home screen offers the seven days.</summary>
    public static bool IsNewbieEvent() =>
        DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel && ItemManager.GetDayTotalPlay() <= LastPlayDay;

    public const string EndedKey = "NewbieEvent_Ended";

    /// <summary>
    /// Pays all unclaimed rewards once the seven days are over. This happens only once, because the totals keep
    /// growing, and later progress must not count.
    /// </summary>
    internal static void EndSevenDays()
    {
        if (ItemManager.GetDayTotalPlay() <= LastPlayDay || DecodeData.Get(EndedKey) == 1)
            return;
        DecodeData.Set(EndedKey, 1);
        for (int day = 0; day <= GetDayTime(); day++)
        {
            for (int quest = 0; quest < SevenDays.days[day].quests.Count; quest++)
                UnclaimedRewards.Add(ClaimNewbieQuest(day, quest));
        }
        for (int chest = 0; chest < SevenDays.chests.Count; chest++)
            UnclaimedRewards.Add(ClaimNewbieChest(chest));
    }

    /// <summary>Number of quests and chests that can be claimed.</summary>
    public static int ClaimableCount =>
        Enumerable.Range(0, GetDayTime() + 1).Sum(CountClaims)
        + Enumerable.Range(0, SevenDays.chests.Count).Count(CanOpen);

    public static bool IsNotiNewbieEvent() => ClaimableCount > 0;

    static int CountClaims(int day) =>
        Enumerable.Range(0, SevenDays.days[day].quests.Count).Count(index => CanClaim(day, index));

    public static bool HasClaim(int day) => CountClaims(day) > 0;
}
