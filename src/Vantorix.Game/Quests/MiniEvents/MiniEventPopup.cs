/*
 * Drives the screen of a mini event, while subclasses supply its kind, its offers and, if it has
 * one, its shop. Show wires the tabs and calls Refresh, which redraws tabs, offers and shop; tab
 * clicks and finished purchases come back to Refresh as well. Update runs the countdown and
 * redraws the shop when the text of its free button changes.
 */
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
    /// <summary>
    /// Runs parallel to Tabs: Refresh uses the same index for both, so there must be a page for
    /// each tab.
    /// </summary>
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
            // The copy gives each listener its own index. A captured i would equal Tabs.Length by
            // the time of a click.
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
        // The shop changes when the next free bundle is ready, and counts down until then.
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
        // Must be set before the entries are built: CreateEntry puts it on the free button, and
        // Update compares against it to decide on the next redraw.
        freeButtonText = GetFreeButtonText(eventShop);
        Tabs[ShopTab].RedDot.SetActive(eventShop.HasFreeBundle);
        // The index doubles as the bundle number for Buy and the daily count, and index 0 is the
        // free bundle.
        ShopList!.ShowTasks(
            eventShop.Bundles.Select((bundle, i) => CreateEntry(eventShop, bundle, i)),
            isSorted: false
        );
    }

    TaskEntry CreateEntry(MiniEventShop eventShop, MiniEventShop.Bundle bundle, int index)
    {
        bool isFree = bundle.Crystals == 0;
        string title = Localize("event_left_today", eventShop.GetPurchasesLeftToday(index));
        if (bundle.PickGoods != null)
            title = Localize("matrix_one_of") + "\n" + title;
        // Parses the displayed goods instead of calling CreateContents, which would draw a random
        // result at each redraw. The draw happens when the bundle is given out.
        IReadOnlyList<PackItem> goods = PackContents.Parse(bundle.Goods).Items;
        return new TaskEntry(
            title,
            Progress: 0,
            Target: 0,
            GetBundleState(eventShop, index, isFree),
            [.. goods.Select(static item => new Prize(item.DisplayedReward, item.Amount))],
            () => MiniEvents.SellIfRunning(Kind, this, () => eventShop.Buy(index, ShowRewards))
        )
        {
            ButtonText = isFree ? freeButtonText : "",
            ButtonPrice = isFree ? null : new Prize(RewardType.Crystal, bundle.Crystals),
        };
    }

    static TaskState GetBundleState(MiniEventShop eventShop, int index, bool isFree)
    {
        // The daily limit is checked first because HasFreeBundle is also false when none are left.
        // A free bundle taken 5 of 5 times is Claimed, while one at 2 of 5 that is still cooling
        // down is Locked.
        if (eventShop.GetPurchasesLeftToday(index) == 0)
            return TaskState.Claimed;
        return isFree && !eventShop.HasFreeBundle ? TaskState.Locked : TaskState.Open;
    }

    static string GetFreeButtonText(MiniEventShop eventShop) =>
        eventShop.FreeBundleCooldown > TimeSpan.Zero
            ? EventTime.FormatTimeLeft(eventShop.FreeBundleCooldown)
            : Localize("event_free");

    /// <summary>
    /// Refresh is passed along so that counts, prices and the cooldown can be redrawn after a
    /// purchase.
    /// </summary>
    protected void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);
}
