/*
 * Draws the days, chests and quests of NewbieEventManager and claims through it. Show prepares the
 * tabs, selects the current day and calls UpdateUI, which rebuilds everything from the manager and
 * currentTab. Claims go through ShowRewards, which saves before it shows the prizes and updates
 * the screen. HideAndOpen leaves for a quest and restores the selected day on return. Days are
 * zero-based in the code, and 1 is added for the player.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the seven days for new players: one tab for each day, and the chests that their points unlock.
/// </summary>
public sealed class UINewbieEvent : SingletonPopup<UINewbieEvent>
{
    /// <summary>
    /// Kinds that are missing here get neither a destination nor a lock in Entry.
    /// </summary>
    static readonly Dictionary<NewbieQuest, GoSceneQuest> Places = new()
    {
        [NewbieQuest.Consume_Energy] = GoSceneQuest.Campain,
        [NewbieQuest.Campaign] = GoSceneQuest.Campain,
        [NewbieQuest.Complete_Campaign_LV] = GoSceneQuest.Campain,
        [NewbieQuest.Boss] = GoSceneQuest.Boss,
        [NewbieQuest.Endless] = GoSceneQuest.Endless,
        [NewbieQuest.Upgrade_Ship] = GoSceneQuest.Upgrade,
        [NewbieQuest.PVP] = GoSceneQuest.PVP,
        [NewbieQuest.Spin] = GoSceneQuest.Spin,
        [NewbieQuest.Open_Rare_Chest] = GoSceneQuest.Chest,
        [NewbieQuest.Open_Epic_Chest] = GoSceneQuest.Chest,
        [NewbieQuest.Watch_Video] = GoSceneQuest.WatchVideoItem,
    };

    public HangarTab[] tabButtons = [];
    public TaskList uiQuests = null!;
    public StageBar uiEventProgress = null!;
    public Text timeBanner = null!;

    int currentTab;

    public void Show()
    {
        for (int i = 0; i < tabButtons.Length; i++)
        {
            // Each listener needs its own copy, because a captured i would have its final value,
            // tabButtons.Length, by the time of a press.
            int day = i;
            tabButtons[i].button.Get<Text>()!.Value = $"{day + 1}";
            tabButtons[i].button.OnClick.Set(() => OnOpenTab(day));
        }
        // This must come before UpdateUI, which draws the quests of currentTab. It also discards
        // an earlier selection, which is why HideAndOpen sets the tab again after Show.
        currentTab = NewbieEventManager.GetDayTime();
        UpdateUI();
        ShowOnTop();
    }

    void OnOpenTab(int day)
    {
        SoundManager.PlayClick();
        // GetDayTime is compared with zero-based tabs: at 2, the tabs labelled 1 to 3 open, and a
        // press on index 3 shows the message with day 4.
        if (day > NewbieEventManager.GetDayTime())
        {
            ToastManager.instance.Show(Localize("seven_opens", day + 1));
            return;
        }
        currentTab = day;
        uiQuests.ScrollToTop();
        UpdateUI();
    }

    /// <summary>
    /// Reads everything again, so it has to run after a change of tab or a claim. The banner uses
    /// Today and LastPlayDay, not the selected tab.
    /// </summary>
    void UpdateUI()
    {
        timeBanner.Value =
            NewbieEventManager.Today == NewbieEventManager.LastPlayDay
                ? Localize("seven_last")
                : Localize("seven_today", NewbieEventManager.Today, NewbieEventManager.LastPlayDay);
        for (int i = 0; i < tabButtons.Length; i++)
        {
            tabButtons[i].Show(i == currentTab);
            tabButtons[i].back.Color =
                i <= NewbieEventManager.GetDayTime() ? Color.White : new Color(0.33f, 0.33f, 0.33f);
            tabButtons[i].notice.SetActive(NewbieEventManager.HasClaim(i));
        }
        uiEventProgress.Show(
            NewbieEventManager.GetCurrentEventItem(),
            [
                .. NewbieEventManager.SevenDays.chests.Select(
                    static (chest, i) =>
                        new Stage(
                            chest.requirementValue,
                            chest.prize,
                            NewbieEventManager.IsOpened(i),
                            NewbieEventManager.CanOpen(i)
                        )
                ),
            ],
            ClaimChestReward
        );
        // The position of a quest in its day is passed to Entry and identifies the quest in later
        // claims, so the list must not be filtered before this Select.
        uiQuests.Fill(NewbieEventManager.SevenDays.days[currentTab].quests.Select(Entry));
    }

    TaskEntry Entry(QuestData7DaySO quest, int index)
    {
        // The claim runs later, on a press, so it holds the day the entry was built for instead of
        // reading currentTab then.
        int day = currentTab;
        bool canClaim = NewbieEventManager.CanClaim(day, index);
        TaskState state =
            NewbieEventManager.IsClaimed(day, index) ? TaskState.Done
            : canClaim ? TaskState.Reached
            : TaskState.Open;
        // Without a match, place holds just the enum's default value, so hasPlace guards both uses
        // of it below.
        bool hasPlace = Places.TryGetValue(quest.type, out GoSceneQuest place);
        // Claiming comes first, so a finished quest does not send the player away. A claimed quest
        // with a place can still lead there.
        Action? press =
            canClaim ? () => ShowRewards(NewbieEventManager.ClaimNewbieQuest(day, index))
            : hasPlace && QuestDestinations.To(place) is { } go ? () => HideAndOpen(go)
            : null;
        TaskEntry entry = new(
            Localize(quest.questText, quest.totalProgress),
            NewbieEventManager.GetProgress(quest),
            quest.totalProgress,
            state,
            [
                new Prize(TypeRewardAll.DAILY_QUEST_POINT, quest.eventItem),
                new Prize(TypeRewardAll.CRYSTAL, quest.crystalItem),
            ],
            press
        );
        return hasPlace ? QuestDestinations.Lock(entry, place) : entry;
    }

    void HideAndOpen(Action go)
    {
        // The day is remembered before leaving, because the tab may differ when the player
        // returns.
        int day = currentTab;
        HideUntilReturn(
            go,
            () =>
            {
                // The event may have ended in the meantime, and then the popup does not come back.
                if (!NewbieEventManager.IsNewbieEvent())
                    return;
                // Show resets currentTab to the current day, so the remembered day is set after it
                // and drawn by a second update.
                Instance.Show();
                Instance.currentTab = day;
                Instance.UpdateUI();
            }
        );
    }

    void ClaimChestReward(int chest) => ShowRewards(NewbieEventManager.ClaimNewbieChest(chest));

    void ShowRewards(RewardList? rewards)
    {
        // Null means that the claim gave nothing, so there is no save, popup or redraw.
        if (rewards == null)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        UpdateUI();
    }
}
