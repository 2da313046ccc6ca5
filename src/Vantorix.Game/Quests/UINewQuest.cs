using System.Globalization;

namespace Vantorix.Game;

/// <summary>The quest screen: daily and weekly quests, gold tasks and achievements.</summary>
public sealed partial class UINewQuest : Component
{
    const int DailyTab = 0;
    const int WeeklyTab = 1;
    const int GoldTab = 2;
    const int AchievementTab = 3;
    const float BelowTabs = 264;
    const float BelowBar = 412;

    public static UINewQuest? instance;

    public HangarTab[] tabs = [];
    public TaskList list = null!;
    public StageBar bar = null!;
    public Text txtReset = null!;
    public GameObject x2Value = null!;

    int tab;
    int day;

    static NewQuestManager Quests => NewQuestManager.instance;
    static DateTime Now => TrustedTime.Instance.Now;

    static string Goal(string key, int target) => Localize(key, [Number(target)]);

    protected override void Wake() => instance = this;

    protected override void Start()
    {
        Quests.CheckPlayTime();
        for (int i = 0; i < tabs.Length; i++)
        {
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        tab = Quests.isGoAchievement ? AchievementTab : DailyTab;
        Quests.isGoAchievement = false;
        // A quest may lead to the shop or the chests, which open on top of this screen.
        GameObject.Add<RefreshWhenUncovered>().Look = Show;
        Show();
    }

    protected override void Update()
    {
        string left = tab switch
        {
            WeeklyTab => Localize("quests_days_left", 7 - (int)Now.DayOfWeek),
            AchievementTab => "",
            _ => Localize(
                "txt_reset_in",
                (Now.Date.AddDays(1) - Now).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture)
            ),
        };
        if (txtReset.Value != left)
            txtReset.Value = left;
        // At the start of a new day, unclaimed rewards were already paid. Refresh, so that no button offers them again.
        if (day != GameCalendar.Today)
            Show();
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        tab = number;
        list.ScrollToTop();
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
            int page = tab;
            open();
            if (WaitScene.isLoading)
                SceneHistory.Store(() =>
                {
                    // A notification may have opened another tab.
                    if (instance is { tab: DailyTab } quests)
                        quests.ShowTab(page);
                });
        };
    }

    void ShowTab(int page)
    {
        tab = page;
        Show();
    }

    /// <summary>Begins a new day, even if the player is on this screen at midnight.</summary>
    void BeginDay()
    {
        day = GameCalendar.Today;
        HomeController.StartDayInBackground();
        if (Quests.Daily.GetProgress(NewQuestManager.OpenQuests) == 0)
            Quests.AddDailyQuestProgress(NewQuestManager.OpenQuests, 1);
    }

    void Show()
    {
        if (day != GameCalendar.Today)
            BeginDay();
        bool[] notices =
        [
            Quests.Daily.HasNotice,
            Quests.Weekly.HasNotice,
            DailyTaskManager.ClaimableCount > 0,
            AchievementManager.CheckNoti(),
        ];
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == tab);
            tabs[i].notice.SetActive(notices[i]);
        }
        bar.GameObject.SetActive(tab != AchievementTab);
        list.GameObject.Get<UIRect>()!.SetTop(tab == AchievementTab ? BelowTabs : BelowBar);
        x2Value.SetActive(ItemManager.vip >= NewQuestManager.VipForDoubleRewards && tab is DailyTab or GoldTab);
        switch (tab)
        {
            case DailyTab:
                ShowBoard(Quests.Daily, "icons/daily-point", TypeRewardAll.DAILY_QUEST_POINT);
                break;
            case WeeklyTab:
                ShowBoard(Quests.Weekly, "icons/weekly-point", TypeRewardAll.WEEKLY_QUEST_POINT);
                break;
            case GoldTab:
                ShowGold();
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
