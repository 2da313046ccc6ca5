using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The quest screen: daily and weekly quests, gold tasks and achievements. This part contains the tabs. The parts
/// <c>Boards</c> and <c>GoldAndAchievements</c> fill the list of the open tab.
/// </summary>
public sealed partial class QuestScreen : Component
{
    const int DailyTab = 0;
    const int WeeklyTab = 1;
    const int GoldTab = 2;
    const int AchievementTab = 3;
    const float ListTopBelowTabs = 264;
    const float ListTopBelowBar = 412;

    public static QuestScreen? Instance;

    public HangarTab[] Tabs = [];
    public TaskList TaskList = null!;
    public StageBar ChestBar = null!;
    public Text ResetTimeText = null!;
    public GameObject DoubledRewardsMark = null!;

    int openTab;
    int shownDay;

    static QuestManager Quests => QuestManager.Instance;
    static DateTime Now => TrustedTime.Instance.Now;

    static string GetGoalText(string key, int target) => Localize(key, [FormatNumber(target)]);

    protected override void Wake() => Instance = this;

    protected override void Start()
    {
        Quests.CreditPlayTime();
        for (int i = 0; i < Tabs.Length; i++)
        {
            int tab = i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(tab));
        }
        openTab = NextScreen.ShouldOpenAchievements ? AchievementTab : DailyTab;
        NextScreen.ShouldOpenAchievements = false;
        // A quest may lead to the shop or the chests, which open on top of this screen.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    protected override void Update()
    {
        string resetTime = GetResetTimeText(openTab);
        if (ResetTimeText.Value != resetTime)
            ResetTimeText.Value = resetTime;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (shownDay != GameCalendar.Today)
            Refresh();
    }

    /// <summary>Returns the text that says when the tasks start again. Achievements never do.</summary>
    static string GetResetTimeText(int tab)
    {
        if (tab == AchievementTab)
            return "";
        if (tab == WeeklyTab)
            return Localize("quests_days_left", 7 - (int)Now.DayOfWeek);
        TimeSpan left = Now.Date.AddDays(1) - Now;
        return Localize("quests_reset_in", left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture));
    }

    void ClickTab(int tab)
    {
        SoundManager.PlayClick();
        openTab = tab;
        TaskList.ScrollToTop();
        Refresh();
    }

    /// <summary>Returns what the "Go" button of a quest does; null if it leads nowhere.</summary>
    /// <param name="openPlace">Opens the place where the quest is done.</param>
    Action? CreateGoAction(Action? openPlace)
    {
        if (openPlace == null)
            return null;
        return () =>
        {
            int tab = openTab;
            openPlace();
            if (LoadingOverlay.IsLoadingScene)
                SceneHistory.StoreReturn(() => ReopenTab(tab));
        };
    }

    /// <summary>Opens the tab from which the player went to a quest, after coming straight back from there.</summary>
    static void ReopenTab(int tab)
    {
        // This screen always starts with the daily quests, unless a notification leads to the achievements.
        if (Instance is not { openTab: DailyTab } quests)
            return;
        quests.openTab = tab;
        quests.Refresh();
    }

    /// <summary>Begins a new day, even if the player is on this screen at midnight.</summary>
    void BeginDay()
    {
        shownDay = GameCalendar.Today;
        HomeScreen.BeginDayInBackground();
        if (Quests.Daily.GetProgress((int)DailyQuest.OpenQuests) == 0)
            Quests.AddDailyQuestProgress(DailyQuest.OpenQuests, 1);
    }

    void Refresh()
    {
        if (shownDay != GameCalendar.Today)
            BeginDay();
        ShowTabs();
        ChestBar.GameObject.SetActive(openTab != AchievementTab);
        TaskList.GameObject.Get<UIRect>()!.SetTop(openTab == AchievementTab ? ListTopBelowTabs : ListTopBelowBar);
        bool canBeDoubled = openTab is DailyTab or GoldTab;
        DoubledRewardsMark.SetActive(canBeDoubled && VipStatus.Level >= QuestManager.VipForDoubleRewards);
        switch (openTab)
        {
            case DailyTab:
                ShowBoard(Quests.Daily, "icons/daily-point", RewardType.DailyQuestPoint);
                break;
            case WeeklyTab:
                ShowBoard(Quests.Weekly, "icons/weekly-point", RewardType.WeeklyQuestPoint);
                break;
            case GoldTab:
                ShowGoldTasks();
                break;
            default:
                ShowAchievements();
                break;
        }
    }

    void ShowTabs()
    {
        bool[] redDotsByTab =
        [
            Quests.Daily.HasRedDot,
            Quests.Weekly.HasRedDot,
            DailyGoldTasks.ClaimableCount > 0,
            AchievementManager.HasClaimableStep(),
        ];
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].SetOpen(i == openTab);
            Tabs[i].RedDot.SetActive(redDotsByTab[i]);
        }
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
