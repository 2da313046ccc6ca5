/*
 * Draws its view from NewbieEvents, and remembers only which day is open. Show labels the tabs,
 * picks the latest unlocked day and calls Refresh, which updates the tabs, the chest bar and the
 * quest list. A click on an unlocked tab changes the day, and a successful claim pays a quest or
 * chest; both end in Refresh. Other quests can send the player elsewhere, and the popup then
 * returns on the same day.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the seven days for new players: one tab for each day, and the chests that their points unlock.
/// </summary>
public sealed class NewbieEventPopup : SingletonPopup<NewbieEventPopup>
{
    /// <summary>
    /// A type without an entry, such as Login, gets no link and no lock, so its task reacts to
    /// clicks only while it is claimable.
    /// </summary>
    static readonly Dictionary<NewbieQuest, QuestPlace> PlacesByQuest = new()
    {
        [NewbieQuest.Consume_Energy] = QuestPlace.Campain,
        [NewbieQuest.Campaign] = QuestPlace.Campain,
        [NewbieQuest.Complete_Campaign_LV] = QuestPlace.Campain,
        [NewbieQuest.Boss] = QuestPlace.Boss,
        [NewbieQuest.Endless] = QuestPlace.Endless,
        [NewbieQuest.Upgrade_Ship] = QuestPlace.Upgrade,
        [NewbieQuest.PVP] = QuestPlace.Pvp,
        [NewbieQuest.Spin] = QuestPlace.Spin,
        [NewbieQuest.Open_Rare_Chest] = QuestPlace.Chest,
        [NewbieQuest.Open_Epic_Chest] = QuestPlace.Chest,
        [NewbieQuest.Watch_Video] = QuestPlace.WatchVideoItem,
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
            // Each handler needs its own copy: the loop variable is shared, so every tab would
            // otherwise pass DayTabs.Length to ShowDay.
            int day = i;
            DayTabs[i].Button.Get<Text>()!.Value = $"{day + 1}";
            DayTabs[i].Button.OnClick.SetOnlyListener(() => ShowDay(day));
        }
        openDay = NewbieEvents.GetLatestUnlockedDay();
        Refresh();
        ShowOnTop();
    }

    void ShowDay(int day)
    {
        SoundManager.PlayClick();
        // Days count from 0 but are shown from 1: if the latest is 2, a click on index 4 names day
        // 5 and leaves openDay unchanged.
        if (day > NewbieEvents.GetLatestUnlockedDay())
        {
            ToastManager.Instance.Show(Localize("seven_opens", day + 1));
            return;
        }
        openDay = day;
        QuestList.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        TimeLeftText.Value =
            NewbieEvents.Today == NewbieEvents.LastPlayDay
                ? Localize("seven_last")
                : Localize("seven_today", NewbieEvents.Today, NewbieEvents.LastPlayDay);
        for (int i = 0; i < DayTabs.Length; i++)
        {
            DayTabs[i].Show(i == openDay);
            DayTabs[i].BackgroundImage.Color =
                i <= NewbieEvents.GetLatestUnlockedDay() ? Color.White : new Color(0.33f, 0.33f, 0.33f);
            DayTabs[i].RedDot.SetActive(NewbieEvents.HasClaimableQuest(i));
        }
        ChestBar.Show(
            NewbieEvents.GetPoints(),
            [
                .. NewbieEvents.SevenDays.Chests.Select(
                    static (chest, i) =>
                        new Stage(chest.NeededPoints, chest.Prize, NewbieEvents.IsOpened(i), NewbieEvents.CanOpen(i))
                ),
            ],
            ClaimChest
        );
        // Select passes the position as the index under which a quest is claimed, so filtering or
        // sorting here would claim the wrong one.
        QuestList.ShowTasks(NewbieEvents.SevenDays.Days[openDay].Quests.Select(QuestEntry));
    }

    TaskEntry QuestEntry(NewbieQuestData quest, int index)
    {
        int day = openDay;
        TaskState state = TaskState.Open;
        if (NewbieEvents.IsClaimed(day, index))
            state = TaskState.Claimed;
        else if (NewbieEvents.CanClaim(day, index))
            state = TaskState.Claimable;
        bool hasPlace = PlacesByQuest.TryGetValue(quest.Type, out QuestPlace place);
        Action? onClick = null;
        // Claiming takes precedence over the link. Without either, onClick stays null.
        if (state == TaskState.Claimable)
            onClick = () => ShowRewards(NewbieEvents.ClaimQuest(day, index));
        else if (hasPlace && QuestDestinations.ActionFor(place) is { } go)
            onClick = () => HideAndOpen(go);
        TaskEntry entry = new(
            Localize(quest.TextKey, quest.Target),
            NewbieEvents.GetProgress(quest),
            quest.Target,
            state,
            [new Prize(RewardType.DAILY_QUEST_POINT, quest.Points), new Prize(RewardType.CRYSTAL, quest.Crystals)],
            onClick
        );
        return hasPlace ? QuestDestinations.LockIfNeeded(entry, place) : entry;
    }

    void HideAndOpen(Action go)
    {
        // Show jumps to the latest unlocked day, so the day is kept here, restored after Show and
        // drawn by a second Refresh.
        int day = openDay;
        HideUntilReturn(
            go,
            () =>
            {
                // The offer can end while the player is away.
                if (!NewbieEvents.IsSevenDaysOffered())
                    return;
                Instance.Show();
                Instance.openDay = day;
                Instance.Refresh();
            }
        );
    }

    void ClaimChest(int chest) => ShowRewards(NewbieEvents.ClaimChest(chest));

    void ShowRewards(RewardList? rewards)
    {
        // Null means that nothing was claimed, so there is nothing to save or show.
        if (rewards == null)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
