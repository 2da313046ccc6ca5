namespace Vantorix.Game;

/// <summary>
/// Common parts of the mini event screens: the time left, the offers, and the small shop on a second tab.
/// </summary>
public abstract class MiniEventPopup<T> : SingletonPopup<T>
    where T : BasePopup, new()
{
    const int ShopTab = 1;

    public Text TimeLeftText = null!;
    public Text GatheredText = null!;
    public OfferGrid Offers = null!;

    /// <summary>Null for an event without a shop.</summary>
    public TaskList? ShopList;

    /// <summary>Empty if there is no shop.</summary>
    public HangarTab[] Tabs = [];
    public GameObject[] Pages = [];

    int selectedTab;

    /// <summary>Text on the button of the free bundle: how to get it, or the time left until it is ready.</summary>
    string freeButtonText = "";

    protected abstract MiniEvent Kind { get; }

    private protected virtual MiniEventShop? Shop => null;

    protected override void Start() => GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;

    public void Show()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            int tab = i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(tab));
        }
        Refresh();
        ShowOnTop();
    }

    protected abstract void ShowOffers();

    protected override void Update()
    {
        string time = MiniEvents.GetTimeLeftText(Kind);
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
        if (Shop != null && GetFreeButtonText(Shop) != freeButtonText)
            ShowShop(Shop);
    }

    void ClickTab(int tab)
    {
        SoundManager.PlayClick();
        selectedTab = tab;
        if (tab == ShopTab)
            Shop?.ReportFreeBundleOffer();
        Refresh();
    }

    protected void Refresh()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].SetOpen(i == selectedTab);
            Pages[i].SetActive(i == selectedTab);
        }
        ShowOffers();
        if (Shop != null)
            ShowShop(Shop);
    }

    void ShowShop(MiniEventShop eventShop)
    {
        freeButtonText = GetFreeButtonText(eventShop);
        Tabs[ShopTab].RedDot.SetActive(eventShop.HasFreeBundle);
        ShopList!.ShowTasks(
            eventShop.Bundles.Select((bundle, i) => CreateEntry(eventShop, bundle, i)),
            isSorted: false
        );
    }

    TaskEntry CreateEntry(MiniEventShop eventShop, MiniEventShop.Bundle bundle, int index)
    {
        bool isFree = bundle.Crystals == 0;
        int purchasesLeft = eventShop.GetPurchasesLeftToday(index);
        string title = Localize("event_left_today", purchasesLeft);
        if (bundle.IsRandomPick)
            title = Localize("matrix_one_of") + "\n" + title;
        TaskState state = TaskState.Open;
        if (purchasesLeft == 0)
            state = TaskState.Claimed;
        else if (isFree && !eventShop.HasFreeBundle)
            state = TaskState.Locked;
        IReadOnlyList<PackItem> goods = PackContents.Parse(bundle.Shown).Items;
        return new TaskEntry(
            title,
            Progress: 0,
            Target: 0,
            state,
            [.. goods.Select(static item => new Prize(item.DisplayedReward, item.Amount))],
            () => MiniEvents.SellIfRunning(Kind, this, () => eventShop.Buy(index, ShowRewards))
        )
        {
            ButtonText = isFree ? freeButtonText : "",
            ButtonPrice = isFree ? null : new Prize(RewardType.Crystal, bundle.Crystals),
        };
    }

    static string GetFreeButtonText(MiniEventShop eventShop) =>
        eventShop.FreeBundleCooldown > TimeSpan.Zero
            ? EventTime.FormatTimeLeft(eventShop.FreeBundleCooldown)
            : Localize("event_watch");

    protected void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);
}
