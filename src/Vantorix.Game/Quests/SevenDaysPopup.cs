namespace Vantorix.Game;

/// <summary>
/// Shows the seven days for new players: one tab for each day, and the chests that their points unlock.
/// </summary>
public sealed class SevenDaysPopup : SingletonPopup<SevenDaysPopup>
{
    static readonly Dictionary<SevenDaysQuestKind, QuestPlace> PlacesByQuest = new()
    {
        [SevenDaysQuestKind.UseEnergy] = QuestPlace.Campaign,
        [SevenDaysQuestKind.Campaign] = QuestPlace.Campaign,
        [SevenDaysQuestKind.CompleteCampaignLevel] = QuestPlace.Campaign,
        [SevenDaysQuestKind.Boss] = QuestPlace.Boss,
        [SevenDaysQuestKind.Endless] = QuestPlace.Endless,
        [SevenDaysQuestKind.UpgradeShip] = QuestPlace.Upgrade,
        [SevenDaysQuestKind.Match] = QuestPlace.Pvp,
        [SevenDaysQuestKind.Spin] = QuestPlace.Spin,
        [SevenDaysQuestKind.OpenRareChest] = QuestPlace.Chest,
        [SevenDaysQuestKind.OpenEpicChest] = QuestPlace.Chest,
        [SevenDaysQuestKind.ClaimFreeReward] = QuestPlace.FreeRewards,
    };

    public HangarTab[] DayTabs = [];
    public TaskList QuestList = null!;
    public StageBar ChestBar = null!;
    public Text TimeLeftText = null!;

    int openDay;

    public void Show()
    {
        for (int i = 0; i < DayTabs.Length; i++)
        {
            int day = i + 1;
            DayTabs[i].Button.Get<Text>()!.Value = $"{day}";
            DayTabs[i].Button.Clicked.SetOnlyListener(() => ShowDay(day));
        }
        openDay = MilestoneRewards.GetLatestUnlockedDay();
        Refresh();
        ShowOnTop();
    }

    void ShowDay(int day)
    {
        SoundManager.PlayClick();
        if (day > MilestoneRewards.GetLatestUnlockedDay())
        {
            ToastManager.Instance.Show(Localize("seven_opens", day));
            return;
        }
        openDay = day;
        QuestList.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        TimeLeftText.Value =
            MilestoneRewards.Today == MilestoneRewards.LastPlayDay
                ? Localize("seven_last")
                : Localize("seven_today", MilestoneRewards.Today, MilestoneRewards.LastPlayDay);
        for (int i = 0; i < DayTabs.Length; i++)
        {
            int day = i + 1;
            DayTabs[i].SetOpen(day == openDay);
            DayTabs[i].BackgroundImage.Color =
                day <= MilestoneRewards.GetLatestUnlockedDay() ? Color.White : new Color(0.33f, 0.33f, 0.33f);
            DayTabs[i].RedDot.SetActive(MilestoneRewards.HasClaimableQuest(day));
        }
        ChestBar.Show(
            MilestoneRewards.GetPoints(),
            [
                .. MilestoneRewards.SevenDays.Chests.Select(
                    static (chest, i) =>
                        new Stage(
                            chest.NeededPoints,
                            chest.Prize,
                            MilestoneRewards.IsOpened(i),
                            MilestoneRewards.CanOpen(i)
                        )
                ),
            ],
            ClaimChest
        );
        QuestList.ShowTasks(MilestoneRewards.GetQuests(openDay).Select(CreateQuestEntry));
    }

    TaskEntry CreateQuestEntry(SevenDaysQuest quest, int index)
    {
        int day = openDay;
        TaskState state = TaskState.Open;
        if (MilestoneRewards.IsClaimed(day, index))
            state = TaskState.Claimed;
        else if (MilestoneRewards.CanClaim(day, index))
            state = TaskState.Claimable;
        bool hasPlace = PlacesByQuest.TryGetValue(quest.Type, out QuestPlace place);
        Action? onClick = null;
        if (state == TaskState.Claimable)
            onClick = () => ShowRewards(MilestoneRewards.ClaimQuest(day, index));
        else if (hasPlace && QuestDestinations.FindAction(place) is { } openPlace)
            onClick = () => HideAndOpen(openPlace);
        TaskEntry entry = new(
            Localize(quest.TextKey, quest.Target),
            MilestoneRewards.GetProgress(quest),
            quest.Target,
            state,
            [new Prize(RewardType.DailyQuestPoint, quest.Points), new Prize(RewardType.Crystal, quest.Crystals)],
            onClick
        );
        return hasPlace ? QuestDestinations.LockIfNeeded(entry, place) : entry;
    }

    void HideAndOpen(Action openPlace)
    {
        int day = openDay;
        HideUntilReturn(
            openPlace,
            () =>
            {
                if (!MilestoneRewards.IsSevenDaysOffered())
                    return;
                Instance.Show();
                Instance.openDay = day;
                Instance.Refresh();
            }
        );
    }

    void ClaimChest(int chest) => ShowRewards(MilestoneRewards.ClaimChest(chest));

    void ShowRewards(RewardList? rewards)
    {
        if (rewards == null)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
