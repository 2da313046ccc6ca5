/*
 * Fills the popup from MilestoneRewards and sends the player's presses back to it. Show sets up
 * the tabs, picks a day and draws through Refresh, which reads points, chests and quests again and
 * builds entries whose actions hold the day and index they act on. Claims end in ShowRewards,
 * which saves, shows the prizes and draws again. A quest that leads elsewhere hides the popup and
 * comes back through ShowAgain. Days count from 1 here, while tabs, chests and quests are indexed
 * from 0.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the seven days for new players: one tab for each day, and the chests that their points unlock.
/// </summary>
public sealed class SevenDaysPopup : SingletonPopup<SevenDaysPopup>
{
    /// <summary>
    /// A kind without a row, such as LogIn, falls back to QuestPlace.None in CreateQuestEntry, so a
    /// new kind needs a row here if its quest is to lead somewhere.
    /// </summary>
    static readonly Dictionary<SevenDaysQuestKind, QuestPlace> PlacesByQuest = new()
    {
        [SevenDaysQuestKind.UseEnergy] = QuestPlace.Campaign,
        [SevenDaysQuestKind.FlyCampaign] = QuestPlace.Campaign,
        [SevenDaysQuestKind.CompleteCampaignLevel] = QuestPlace.Campaign,
        [SevenDaysQuestKind.FightBoss] = QuestPlace.Boss,
        [SevenDaysQuestKind.FlyEndless] = QuestPlace.Endless,
        [SevenDaysQuestKind.UpgradeShip] = QuestPlace.Upgrade,
        [SevenDaysQuestKind.FlyMatch] = QuestPlace.Pvp,
        [SevenDaysQuestKind.SpinWheel] = QuestPlace.Spin,
        [SevenDaysQuestKind.OpenRareChest] = QuestPlace.Chest,
        [SevenDaysQuestKind.OpenEpicChest] = QuestPlace.Chest,
        [SevenDaysQuestKind.ClaimFreeReward] = QuestPlace.FreeRewards,
    };

    public HangarTab[] DayTabs = [];
    public TaskList QuestList = null!;
    public StageBar ChestBar = null!;
    public Text TimeLeftText = null!;

    int openDay;

    public void Show() => Show(MilestoneRewards.GetLatestUnlockedDay());

    void Show(int day)
    {
        for (int i = 0; i < DayTabs.Length; i++)
        {
            // The copy gives each listener its own day. A lambda that used i would read it after
            // the loop, when it equals DayTabs.Length.
            int tabDay = i + 1;
            DayTabs[i].Button.Get<Text>()!.Value = $"{tabDay}";
            DayTabs[i].Button.Clicked.SetOnlyListener(() => ClickDay(tabDay));
        }
        openDay = day;
        Refresh();
        ShowOnTop();
    }

    void ClickDay(int day)
    {
        SoundManager.PlayClick();
        // A closed day leaves openDay as it is: if day 3 is the latest, a press on tab 5 shows the
        // message and redraws nothing.
        if (day > MilestoneRewards.GetLatestUnlockedDay())
        {
            ToastManager.Instance.Show(Localize("seven_days_opens", day));
            return;
        }
        openDay = day;
        QuestList.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        TimeLeftText.Value =
            MilestoneRewards.DaysPlayed == MilestoneRewards.LastPlayDay
                ? Localize("seven_days_last")
                : Localize("seven_days_today", MilestoneRewards.DaysPlayed, MilestoneRewards.LastPlayDay);
        for (int i = 0; i < DayTabs.Length; i++)
        {
            int day = i + 1;
            DayTabs[i].SetOpen(day == openDay);
            // Grey marks the days that are not open yet. Their buttons still react, and ClickDay
            // turns the press down.
            DayTabs[i].BackgroundImage.Color =
                day <= MilestoneRewards.GetLatestUnlockedDay() ? Color.White : new Color(0.33f, 0.33f, 0.33f);
            DayTabs[i].RedDot.SetActive(MilestoneRewards.HasClaimableQuest(day));
        }
        ChestBar.Show(
            MilestoneRewards.GetPoints(),
            [.. MilestoneRewards.SevenDays.Chests.Select(CreateChestStage)],
            ClaimChest
        );
        QuestList.ShowTasks(MilestoneRewards.GetQuests(openDay).Select(CreateQuestEntry));
    }

    static Stage CreateChestStage(SevenDaysChest chest, int index) =>
        new(chest.NeededPoints, chest.Prize, MilestoneRewards.IsOpened(index), MilestoneRewards.CanOpen(index));

    TaskEntry CreateQuestEntry(SevenDaysQuest quest, int index)
    {
        // The state is worked out once and also chooses the action below, so an entry cannot look
        // claimable and do something else.
        TaskState state = GetQuestState(openDay, index);
        QuestPlace place = PlacesByQuest.GetValueOrDefault(quest.Kind, QuestPlace.None);
        TaskEntry entry = new(
            Localize(quest.TextKey, quest.Target),
            MilestoneRewards.GetProgress(quest),
            quest.Target,
            state,
            [new Prize(RewardType.DailyQuestPoint, quest.Points), new Prize(RewardType.Crystal, quest.Crystals)],
            FindQuestAction(openDay, index, state, place)
        );
        return QuestDestinations.LockIfNeeded(entry, place);
    }

    static TaskState GetQuestState(int day, int index)
    {
        // Claimed is tested first, so it wins whatever CanClaim returns.
        if (MilestoneRewards.IsClaimed(day, index))
            return TaskState.Claimed;
        return MilestoneRewards.CanClaim(day, index) ? TaskState.Claimable : TaskState.Open;
    }

    /// <summary>Returns what a press on the quest does: claim it, or go where it is done. Null for nothing.</summary>
    Action? FindQuestAction(int day, int index, TaskState state, QuestPlace place)
    {
        if (state == TaskState.Claimable)
            return () => ShowRewards(MilestoneRewards.ClaimQuest(day, index));
        // Open and claimed quests both get here, so a claimed quest with a place keeps the action
        // that leads there.
        if (QuestDestinations.FindAction(place) is { } openPlace)
            return () => HideUntilReturn(openPlace, () => ShowAgain(day));
        return null;
    }

    /// <summary>Opens the popup at the same day as before, when the player comes back from a quest.</summary>
    static void ShowAgain(int day)
    {
        // The offer may have ended while the player was away, and then the popup stays closed.
        if (MilestoneRewards.IsSevenDaysOffered())
            Instance.Show(day);
    }

    void ClaimChest(int chest) => ShowRewards(MilestoneRewards.ClaimChest(chest));

    void ShowRewards(RewardList? rewards)
    {
        // Null means that nothing was claimed, so there is nothing to save, show or redraw.
        if (rewards == null)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
