using System.Globalization;

namespace Vantorix.Game;

/// <summary>The quest screen: daily and weekly quests, gold tasks and achievements.</summary>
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

    static string GoalText(string key, int target) => Localize(key, [Number(target)]);

    protected override void Wake() => Instance = this;

    protected override void Start()
    {
        Quests.CreditPlayTime();
        for (int i = 0; i < Tabs.Length; i++)
        {
            int number = i;
            Tabs[i].Button.OnClick.SetOnlyListener(() => ClickTab(number));
        }
        openTab = Quests.ShouldOpenAchievements ? AchievementTab : DailyTab;
        Quests.ShouldOpenAchievements = false;
        // A quest may lead to the shop or the chests, which open on top of this screen.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Show;
        Show();
    }

    protected override void Update()
    {
        string left = openTab switch
        {
            WeeklyTab => Localize("quests_days_left", 7 - (int)Now.DayOfWeek),
            AchievementTab => "",
            _ => Localize(
                "txt_reset_in",
                (Now.Date.AddDays(1) - Now).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture)
            ),
        };
        if (ResetTimeText.Value != left)
            ResetTimeText.Value = left;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (shownDay != GameCalendar.Today)
            Show();
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        openTab = number;
        TaskList.ScrollToTop();
        Show();
    }

    /// <summary>
    /// Returns an action that opens a place. A player who comes straight back finds the same tab open.
    /// </summary>
    Action? WithReturnToTab(Action? open)
    {
        if (open == null)
            return null;
        return () =>
        {
            int page = openTab;
            open();
            if (LoadingOverlay.IsLoadingScene)
                SceneHistory.StoreReturn(() =>
                {
                    // A notification may have opened another tab.
                    if (Instance is { openTab: DailyTab } quests)
                        quests.ShowTab(page);
                });
        };
    }

    void ShowTab(int page)
    {
        openTab = page;
        Show();
    }

    /// <summary>Begins a new day, even if the player is on this screen at midnight.</summary>
    void BeginDay()
    {
        shownDay = GameCalendar.Today;
        HomeScreen.StartDayInBackground();
        if (Quests.Daily.GetProgress(QuestManager.OpenQuests) == 0)
            Quests.AddDailyQuestProgress(QuestManager.OpenQuests, 1);
    }

    void Show()
    {
        if (shownDay != GameCalendar.Today)
            BeginDay();
        bool[] notices =
        [
            Quests.Daily.HasRedDot,
            Quests.Weekly.HasRedDot,
            DailyGoldTasks.ClaimableCount > 0,
            AchievementManager.HasClaimableStep(),
        ];
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].Show(i == openTab);
            Tabs[i].RedDot.SetActive(notices[i]);
        }
        ChestBar.GameObject.SetActive(openTab != AchievementTab);
        TaskList.GameObject.Get<UIRect>()!.SetTop(openTab == AchievementTab ? ListTopBelowTabs : ListTopBelowBar);
        DoubledRewardsMark.SetActive(
            PlayerState.VipLevel >= QuestManager.VipForDoubleRewards && openTab is DailyTab or GoldTab
        );
        switch (openTab)
        {
            case DailyTab:
                ShowBoard(Quests.Daily, "icons/daily-point", RewardType.DAILY_QUEST_POINT);
                break;
            case WeeklyTab:
                ShowBoard(Quests.Weekly, "icons/weekly-point", RewardType.WEEKLY_QUEST_POINT);
                break;
            case GoldTab:
                ShowGoldTasks();
                break;
            default:
                ShowAchievements();
                break;
        }
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
