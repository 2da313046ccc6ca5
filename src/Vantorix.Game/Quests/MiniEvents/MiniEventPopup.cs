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
    string lastWait = "";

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
        Show(null, true, null);
    }

    protected abstract void ShowOffers();

    protected override void Update()
    {
        string time = MiniEvents.TimeLeftText(Kind);
        if (txtTime.Value != time)
            txtTime.Value = time;
        if (Shop != null && VideoButtonText(Shop) != lastWait)
            ShowShop(Shop);
    }

    void ClickTab(int number)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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

    void ShowShop(EventShop sold)
    {
        lastWait = VideoButtonText(sold);
        tabs[1].notice.SetActive(sold.HasVideo);
        shop.Fill(
            sold.Bundles.Select(
                (bundle, i) =>
                    new TaskEntry(
                        (bundle.IsRandomPick ? Localize("matrix_one_of") + "\n" : "")
                            + Localize("event_left_today", sold.Left(i)),
                        0,
                        0,
                        sold.Left(i) == 0 ? TaskState.Done
                            : bundle.Crystals == 0 && !sold.HasVideo ? TaskState.Locked
                            : TaskState.Open,
                        [
                            .. PackGoods
                                .Parse(bundle.Shown)
                                .Goods.Select(static good => new Prize(good.DisplayedReward, good.Amount)),
                        ],
                        () => MiniEvents.SellIfRunning(Kind, this, () => sold.Buy(i, ShowRewards))
                    )
                    {
                        ButtonText = bundle.Crystals == 0 ? lastWait : "",
                        Cost = bundle.Crystals == 0 ? null : new Prize(TypeRewardAll.CRYSTAL, bundle.Crystals),
                    }
            ),
            isSorted: false
        );
    }

    static string VideoButtonText(EventShop sold) =>
        sold.Cooldown > TimeSpan.Zero ? EventTime.Text(sold.Cooldown) : Localize("event_watch");

    protected void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);
}
