namespace Vantorix.Game;

/// <summary>
/// The match event's popup: quests by kind of match, the shop for event coins, and ways to get more coins.
/// </summary>
public sealed class UIEventPVP : SingletonPopup<UIEventPVP>
{
    public Text txtTime = null!;
    public Text txtCoins = null!;
    public HangarTab[] tabs = [];
    public HangarTab[] modes = [];
    public GameObject[] pages = [];
    public TaskList quests = null!;
    public TaskList shop = null!;
    public OfferGrid offers = null!;

    const int ShopPage = 2;
    int page,
        mode;
    string lastWait = "";

    public void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            int number = i;
            tabs[i]
                .button.OnClick.Set(() =>
                    ClickAndRefresh(() =>
                    {
                        page = number;
                        if (number == ShopPage && MatchEvent.HasVideo)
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
        Show(null, true, null);
    }

    void ClickAndRefresh(Action change)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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
            modes[i].notice.SetActive(MatchEvent.HasClaim(i));
        }
        tabs[0].notice.SetActive(MatchEvent.HasClaims);
        tabs[1].notice.SetActive(MatchEvent.HasCoinsToSpend);
        tabs[2].notice.SetActive(MatchEvent.HasVideo);
        MatchEventMode shown = MatchEvent.Modes[mode];
        quests.Fill(
            shown.Targets.Select(
                (target, i) =>
                    new TaskEntry(
                        Localize("champion_beat", target),
                        shown.Beaten(),
                        target,
                        MatchEvent.IsClaimed(mode, i) ? TaskState.Done
                            : MatchEvent.CanClaim(mode, i) ? TaskState.Reached
                            : TaskState.Open,
                        [new(TypeRewardAll.EVENT_COIN_PVP, MatchEvent.RewardOf(i))],
                        MatchEvent.CanClaim(mode, i) ? () => ShowRewards(MatchEvent.Claim(mode, i)) : OpenMatchHub
                    )
            )
        );
        offers.Fill([
            .. MatchEvent.Offers.Select(
                (offer, i) =>
                    new OfferEntry(
                        offer.Good(),
                        [new(TypeRewardAll.EVENT_COIN_PVP, offer.Cost)],
                        () => MiniEvents.SellIfRunning(MiniEvent.PVP_CHAMPION, this, () => AskToBuy(i))
                    )
                    {
                        Count = (MatchEvent.Bought(i), offer.Limit),
                        IsOwned = MatchEvent.IsOwned(i),
                    }
            ),
        ]);
        ShowShop();
    }

    void ShowShop()
    {
        lastWait = VideoButtonText;
        shop.Fill(
            [
                new TaskEntry(
                    Localize("event_left_today", MatchEvent.VideosLeft),
                    0,
                    0,
                    MatchEvent.VideosLeft == 0 ? TaskState.Done
                        : MatchEvent.HasVideo ? TaskState.Open
                        : TaskState.Locked,
                    MatchEvent.VideoPrizes,
                    () =>
                    {
                        if (MatchEvent.HasVideo)
                            FreeGifts.Give(MatchEvent.AfterVideo(ShowRewards), PlacementName.MiniEventPVP);
                    }
                )
                {
                    ButtonText = lastWait,
                },
                .. MatchEvent.Packs.Select(sku => new TaskEntry(
                    Localize("item_EVENT_COIN_PVP"),
                    0,
                    0,
                    TaskState.Open,
                    [
                        .. Packs
                            .Find(IapStatus.PvPEvent, ProductCatalog.Find(sku)!.Pack)
                            .Goods.Select(static good => new Prize(good.DisplayedReward, good.Amount)),
                    ],
                    () =>
                        MiniEvents.SellIfRunning(
                            MiniEvent.PVP_CHAMPION,
                            this,
                            () =>
                                InAppManager.Buy(
                                    sku,
                                    _ =>
                                    {
                                        if (this.IsAlive())
                                            Refresh();
                                    }
                                )
                        )
                )
                {
                    Product = InAppManager.GetProduct(sku),
                }),
            ],
            isSorted: false
        );
    }

    static string VideoButtonText =>
        MatchEvent.VideoCooldown > TimeSpan.Zero ? EventTime.Text(MatchEvent.VideoCooldown) : Localize("event_watch");

    void AskToBuy(int offer)
    {
        int cost = MatchEvent.Offers[offer].Cost;
        Prize good = MatchEvent.Offers[offer].Good();
        if (MatchEvent.Coins < cost)
            ToastManager.instance.Show(Localize("champion_no_coins"));
        else
            Rewards.ConfirmExchange(
                good,
                Rewards.QuestionOf(good, new Prize(TypeRewardAll.EVENT_COIN_PVP, cost)),
                () => ShowRewards(MatchEvent.Buy(offer))
            );
    }

    void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);

    void OpenMatchHub()
    {
        int page = this.page;
        int mode = this.mode;
        HideUntilReturn(
            static () => WaitScene.LoadScene(MatchHub.Scene),
            () =>
            {
                if (MiniEvents.Find(MiniEvent.PVP_CHAMPION) == null)
                    return;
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
        if (page == 2 && VideoButtonText != lastWait)
            ShowShop();
    }
}
