namespace Vantorix.Game;

/// <summary>
/// Common parts of the mini event screens: the time left, the offers, and the small shop on a second tab.
/// </summary>
public abstract class MiniEventPopup<T> : SingletonPopup<T>
    where T : BasePopup, new()
{
    public Text txtTime = null!;
    public Text txtGathered = null!;
    public OfferGrid offers = null!;
    public TaskList shop = null!;

    /// <summary>Empty if there is no shop.</summary>
    public HangarTab[] tabs = [];
    public GameObject[] pages = [];

    int tab;
    string shownVideoText = "";

    protected abstract MiniEvent Kind { get; }

    private protected virtual EventShop? Shop => null;

    protected override void Start() => GameObject.Add<RefreshWhenUncovered>().Look = Refresh;

    public void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        Refresh();
        ShowOnTop();
    }

    protected abstract void ShowOffers();

    protected override void Update()
    {
        string time = MiniEvents.TimeLeftText(Kind);
        if (txtTime.Value != time)
            txtTime.Value = time;
        if (Shop != null && VideoButtonText(Shop) != shownVideoText)
            ShowShop(Shop);
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        tab = number;
        if (number == 1)
            Shop?.ReportVideoOffer();
        Refresh();
    }

    protected void Refresh()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == tab);
            pages[i].SetActive(i == tab);
        }
        ShowOffers();
        if (Shop != null)
            ShowShop(Shop);
    }

    void ShowShop(EventShop eventShop)
    {
        shownVideoText = VideoButtonText(eventShop);
        tabs[1].notice.SetActive(eventShop.HasVideo);
        shop.Fill(eventShop.Bundles.Select((bundle, i) => EntryOf(eventShop, bundle, i)), isSorted: false);
    }

    TaskEntry EntryOf(EventShop eventShop, EventShop.Bundle bundle, int index)
    {
        bool isVideo = bundle.Crystals == 0;
        string title = Localize("event_left_today", eventShop.LeftToday(index));
        if (bundle.IsRandomPick)
            title = Localize("matrix_one_of") + "\n" + title;
        TaskState state =
            eventShop.LeftToday(index) == 0 ? TaskState.Done
            : isVideo && !eventShop.HasVideo ? TaskState.Locked
            : TaskState.Open;
        IReadOnlyList<PackItem> goods = PackGoods.Parse(bundle.Shown).Goods;
        return new TaskEntry(
            title,
            0,
            0,
            state,
            [.. goods.Select(static good => new Prize(good.DisplayedReward, good.Amount))],
            () => MiniEvents.SellIfRunning(Kind, this, () => eventShop.Buy(index, ShowRewards))
        )
        {
            ButtonText = isVideo ? shownVideoText : "",
            Cost = isVideo ? null : new Prize(TypeRewardAll.CRYSTAL, bundle.Crystals),
        };
    }

    static string VideoButtonText(EventShop eventShop) =>
        eventShop.Cooldown > TimeSpan.Zero ? EventTime.Text(eventShop.Cooldown) : Localize("event_watch");

    protected void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);
}
