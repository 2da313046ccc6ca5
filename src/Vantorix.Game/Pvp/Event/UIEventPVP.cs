/*
 * Shows the match event's quests, offers and coin sources, and passes the player's choices on to
 * MatchEvent. Show wires the tabs; each tab click goes through ClickAndRefresh, which changes page
 * or mode first and then redraws everything. Rewards and pack purchases get Refresh as part of
 * their callback, so the coins and rows follow what was paid. Update redraws only what depends on
 * the clock.
 */
namespace Vantorix.Game;

/// <summary>
/// The match event's popup: quests by kind of match, the shop for event coins, and ways to get more coins.
/// </summary>
public sealed class UIEventPVP : SingletonPopup<UIEventPVP>
{
    public Text txtTime = null!;
    public Text txtCoins = null!;
    /// <summary>
    /// Shares its index with pages, so both need the same order and pages must not be shorter.
    /// </summary>
    public HangarTab[] tabs = [];
    /// <summary>
    /// A tab's position is the index into MatchEvent.Modes and part of the key of stored claims, so
    /// the tabs must keep that order.
    /// </summary>
    public HangarTab[] modes = [];
    public GameObject[] pages = [];
    public TaskList quests = null!;
    public TaskList shop = null!;
    public OfferGrid offers = null!;

    /// <summary>
    /// Position in both tabs and pages. Refresh addresses the quests as 0 and the offers as 1.
    /// </summary>
    const int ShopPage = 2;
    int page;
    int mode;
    /// <summary>
    /// The button text last drawn for the free reward. ShowShop sets it, VideoEntry shows it and
    /// Update compares with it.
    /// </summary>
    string shownVideoText = "";

    public void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // A copy for each tab, because the lambda runs long after the loop, when i has already
            // reached tabs.Length.
            int number = i;
            tabs[i]
                .button.OnClick.Set(() =>
                    ClickAndRefresh(() =>
                    {
                        page = number;
                        // Belongs to the click alone: a redraw, or a return from the matches
                        // through Show, reports nothing.
                        if (number == ShopPage && MatchEvent.CanWatchVideo)
                            AnalyticsManager.Instance.VideoPopupShow(PlacementName.MiniEventPVP);
                    })
                );
        }
        for (int i = 0; i < modes.Length; i++)
        {
            int number = i;
            modes[i]
                .button.OnClick.Set(() =>
                    ClickAndRefresh(() =>
                    {
                        mode = number;
                        quests.ScrollToTop();
                    })
                );
        }
        Refresh();
        ShowOnTop();
    }

    /// <summary>
    /// The change has to come before Refresh, which reads page and mode. The other way round, the
    /// popup would lag one click behind.
    /// </summary>
    void ClickAndRefresh(Action change)
    {
        SoundManager.PlayClick();
        change();
        Refresh();
    }

    void Refresh()
    {
        txtCoins.Value = Number(MatchEvent.Coins);
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == page);
            pages[i].SetActive(i == page);
        }
        for (int i = 0; i < modes.Length; i++)
        {
            modes[i].Show(i == mode);
            modes[i].notice.SetActive(MatchEvent.CanClaimInMode(i));
        }
        tabs[0].notice.SetActive(MatchEvent.CanClaimAny);
        tabs[1].notice.SetActive(MatchEvent.HasCoinsToSpend);
        tabs[ShopPage].notice.SetActive(MatchEvent.CanWatchVideo);
        // The index that Select adds is the quest number, so the order of the targets must match
        // the coins and the stored claims.
        quests.Fill(MatchEvent.Modes[mode].Targets.Select(QuestEntry));
        ShowOffers();
        ShowShop();
    }

    TaskEntry QuestEntry(int target, int quest)
    {
        // In Survival with 120 opponents beaten, the targets 50 and 100 are Reached and 150 is
        // Open. A claimed quest fails CanClaim as well, so the check below sets it to Done.
        bool canClaim = MatchEvent.CanClaim(mode, quest);
        TaskState state = canClaim ? TaskState.Reached : TaskState.Open;
        if (MatchEvent.IsClaimed(mode, quest))
            state = TaskState.Done;
        return new TaskEntry(
            Localize("champion_beat", target),
            MatchEvent.Modes[mode].Beaten(),
            target,
            state,
            [new(TypeRewardAll.EVENT_COIN_PVP, MatchEvent.RewardOf(quest))],
            canClaim ? () => ShowRewards(MatchEvent.Claim(mode, quest)) : OpenMatchHub
        );
    }

    /// <summary>
    /// The captured i identifies the offer in MatchEvent.Buy, which counts the purchase under i +
    /// 1. Moving an offer in the list would therefore give it another offer's count.
    /// </summary>
    void ShowOffers() =>
        offers.Fill([
            .. MatchEvent.Offers.Select(
                (offer, i) =>
                    new OfferEntry(
                        offer.Good(),
                        [new(TypeRewardAll.EVENT_COIN_PVP, offer.Cost)],
                        () => MiniEvents.SellIfRunning(MiniEvent.PVP_CHAMPION, this, () => AskToBuy(i))
                    )
                    {
                        Count = (MatchEvent.BoughtCount(i), offer.Limit),
                        IsOwned = MatchEvent.IsOwned(i),
                    }
            ),
        ]);

    void ShowShop()
    {
        // Must come before Fill, because VideoEntry takes its button text from this field. Set
        // afterwards, the button would keep the old text, and Update would see no difference to
        // correct.
        shownVideoText = VideoButtonText;
        shop.Fill([VideoEntry(), .. MatchEvent.Packs.Select(PackEntry)], isSorted: false);
    }

    /// <summary>The free reward.</summary>
    TaskEntry VideoEntry()
    {
        TaskState state = MatchEvent.CanWatchVideo ? TaskState.Open : TaskState.Locked;
        // Comes second so that it overrides both other states: with nothing left today, the row is
        // Done whether or not a cooldown runs.
        if (MatchEvent.VideosLeft == 0)
            state = TaskState.Done;
        return new TaskEntry(
            Localize("event_left_today", MatchEvent.VideosLeft),
            0,
            0,
            state,
            MatchEvent.VideoPrizes,
            ClaimVideo
        )
        {
            ButtonText = shownVideoText,
        };
    }

    void ClaimVideo()
    {
        // Asked again at the click, since the row shows the state from when it was built.
        if (MatchEvent.CanWatchVideo)
            FreeGifts.Give(MatchEvent.PayVideoReward(ShowRewards), PlacementName.MiniEventPVP);
    }

    TaskEntry PackEntry(string sku)
    {
        // Runs for each pack on each refresh, so a SKU without a catalog entry would stop the
        // popup from drawing, not just fail when bought.
        PackGoods pack = Packs.Find(IapStatus.PvPEvent, ProductCatalog.Find(sku)!.Pack);
        return new TaskEntry(
            Localize("item_EVENT_COIN_PVP"),
            0,
            0,
            TaskState.Open,
            [.. pack.Goods.Select(static good => new Prize(good.DisplayedReward, good.Amount))],
            () => MiniEvents.SellIfRunning(MiniEvent.PVP_CHAMPION, this, () => BuyPack(sku))
        )
        {
            Product = InAppManager.GetProduct(sku),
        };
    }

    void BuyPack(string sku) =>
        InAppManager.Buy(
            sku,
            _ =>
            {
                // The answer can arrive after the popup was closed and destroyed, when there is
                // nothing left to redraw.
                if (this.IsAlive())
                    Refresh();
            }
        );

    static string VideoButtonText =>
        MatchEvent.VideoCooldown > TimeSpan.Zero ? EventTime.Text(MatchEvent.VideoCooldown) : Localize("event_watch");

    void AskToBuy(int offer)
    {
        int cost = MatchEvent.Offers[offer].Cost;
        Prize good = MatchEvent.Offers[offer].Good();
        // Compares coins only; the limit and ownership are left to MatchEvent.Buy, which returns
        // null if either forbids the purchase. With a cost of 1500, 1499 coins lead to the message
        // and 1500 to the question.
        if (MatchEvent.Coins < cost)
            ToastManager.instance.Show(Localize("champion_no_coins"));
        else
            Rewards.ConfirmExchange(
                good,
                Rewards.PurchaseQuestion(good, new Prize(TypeRewardAll.EVENT_COIN_PVP, cost)),
                () => ShowRewards(MatchEvent.Buy(offer))
            );
    }

    void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);

    void OpenMatchHub()
    {
        // These locals hide the fields of the same name. The callback below uses the saved values,
        // even if Instance is a new popup by then.
        int page = this.page;
        int mode = this.mode;
        HideUntilReturn(
            static () => WaitScene.LoadScene(MatchHub.Scene),
            () =>
            {
                if (MiniEvents.Find(MiniEvent.PVP_CHAMPION) == null)
                    return;
                // Both are set before Show, which draws the selected page and mode at once.
                Instance.page = page;
                Instance.mode = mode;
                Instance.Show();
            }
        );
    }

    protected override void Update()
    {
        string time = MiniEvents.TimeLeftText(MiniEvent.PVP_CHAMPION);
        if (txtTime.Value != time)
            txtTime.Value = time;
        // Skipped on the other pages, where the row is hidden. Opening the shop page refreshes it
        // anyway.
        if (page == ShopPage && VideoButtonText != shownVideoText)
            ShowShop();
    }
}
