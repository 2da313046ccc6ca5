/*
 * Draws the state held by MatchEvent and turns clicks into claims, purchases and free rewards.
 * Show wires the tabs and draws once; later, tab clicks and finished purchases call Refresh, which
 * builds the rows anew from the current counters, so the popup stores no progress itself.
 * selectedPage and selectedMode decide what Refresh draws and must be set before it runs. Between
 * refreshes, Update keeps the countdowns current.
 */
namespace Vantorix.Game;

/// <summary>
/// The match event's popup: quests by kind of match, the shop for event coins, and ways to get more coins.
/// </summary>
public sealed class MatchEventPopup : SingletonPopup<MatchEventPopup>
{
    public Text TimeLeftText = null!;
    public Text CoinsText = null!;
    /// <summary>
    /// Runs parallel to Pages: Refresh uses one index for both, so each tab needs a page at the
    /// same position.
    /// </summary>
    public HangarTab[] PageTabs = [];
    /// <summary>
    /// In the order of MatchEvent.Modes, because a tab's position is used as the mode index.
    /// </summary>
    public HangarTab[] ModeTabs = [];
    public GameObject[] Pages = [];
    public TaskList QuestList = null!;
    public TaskList CoinSourceList = null!;
    public OfferGrid OfferGrid = null!;

    // Indices in Pages and PageTabs. On the second page the player spends event coins, and on the third one gets more.
    const int QuestPage = 0;
    const int OfferPage = 1;
    const int CoinSourcePage = 2;

    /// <summary>
    /// Show does not reset the two selections, and OpenMatchHub relies on that to restore them.
    /// </summary>
    int selectedPage;
    int selectedMode;

    /// <summary>The text on the button of the free reward, which counts down to the next one.</summary>
    string shownFreeRewardText = "";

    public void Show()
    {
        for (int i = 0; i < PageTabs.Length; i++)
        {
            // The lambda needs its own copy. All lambdas of a for loop share i, so each tab would
            // otherwise open page PageTabs.Length.
            int page = i;
            PageTabs[i].Button.Clicked.SetOnlyListener(() => ClickPage(page));
        }
        for (int i = 0; i < ModeTabs.Length; i++)
        {
            int mode = i;
            ModeTabs[i].Button.Clicked.SetOnlyListener(() => ClickMode(mode));
        }
        Refresh();
        ShowOnTop();
    }

    void ClickPage(int page)
    {
        SoundManager.PlayClick();
        selectedPage = page;
        // Reported here and not in Refresh, so that redrawing the page after a reward or purchase
        // does not count as another offer.
        if (page == CoinSourcePage && MatchEvent.CanTakeFreeReward)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.MiniEventPVP);
        Refresh();
    }

    void ClickMode(int mode)
    {
        SoundManager.PlayClick();
        selectedMode = mode;
        QuestList.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        CoinsText.Value = FormatNumber(MatchEvent.Coins);
        for (int i = 0; i < PageTabs.Length; i++)
        {
            PageTabs[i].SetOpen(i == selectedPage);
            Pages[i].SetActive(i == selectedPage);
        }
        for (int i = 0; i < ModeTabs.Length; i++)
        {
            ModeTabs[i].SetOpen(i == selectedMode);
            ModeTabs[i].RedDot.SetActive(MatchEvent.CanClaimInMode(i));
        }
        // Covers all modes, so it can be lit while the open mode has nothing to claim. The dots on
        // the mode tabs show where to look.
        PageTabs[QuestPage].RedDot.SetActive(MatchEvent.CanClaimAny);
        PageTabs[OfferPage].RedDot.SetActive(MatchEvent.HasCoinsToSpend);
        PageTabs[CoinSourcePage].RedDot.SetActive(MatchEvent.CanTakeFreeReward);
        // Select passes the position in QuestTargets as the quest index, which also finds the
        // coins and the stored claim. In Duel, target 20 is quest 3 and pays 200 coins.
        QuestList.ShowTasks(MatchEvent.Modes[selectedMode].QuestTargets.Select(CreateQuestEntry));
        ShowOffers();
        ShowCoinSources();
    }

    /// <summary>Returns the row of a quest. Its button claims the coins, or else leads to the matches.</summary>
    TaskEntry CreateQuestEntry(int target, int quest)
    {
        // CanClaim is false both for too few wins and for a claimed quest, so IsClaimed has to
        // tell these apart. With 12 opponents beaten in Duel, targets 5 and 10 are claimable and
        // 15 is open; once claimed, 5 turns to Claimed.
        bool canClaim = MatchEvent.CanClaim(selectedMode, quest);
        TaskState state = canClaim ? TaskState.Claimable : TaskState.Open;
        if (MatchEvent.IsClaimed(selectedMode, quest))
            state = TaskState.Claimed;
        return new TaskEntry(
            Localize("champion_beat", target),
            Progress: MatchEvent.Modes[selectedMode].BeatenOpponents(),
            target,
            state,
            [new(RewardType.MatchCoin, MatchEvent.GetQuestCoins(quest))],
            OnClick: canClaim ? () => ShowRewards(MatchEvent.Claim(selectedMode, quest)) : OpenMatchHub
        );
    }

    void ShowOffers() =>
        OfferGrid.ShowOffers([
            .. MatchEvent.Offers.Select(
                (offer, i) =>
                    new OfferEntry(
                        offer.GetPrize(),
                        [new(RewardType.MatchCoin, offer.Cost)],
                        () => MiniEvents.SellIfRunning(MiniEvent.Matches, this, () => AskToBuy(i))
                    )
                    {
                        // Can be true with a count of 0: for an offer with limit 1, owning the
                        // item is enough.
                        PurchaseCount = (MatchEvent.GetPurchaseCount(i), offer.Limit),
                        IsOwned = MatchEvent.IsOwned(i),
                    }
            ),
        ]);

    void ShowCoinSources()
    {
        // Stored before the row is built, and the same string goes to the button. Update compares
        // against it, so a stale value would make it rebuild the list again and again.
        shownFreeRewardText = FreeRewardButtonText;
        CoinSourceList.ShowTasks(
            [CreateFreeRewardEntry(shownFreeRewardText), .. MatchEvent.PackSkus.Select(CreatePackEntry)],
            isSorted: false
        );
    }

    TaskEntry CreateFreeRewardEntry(string buttonText)
    {
        // CanTakeFreeReward is false during the cooldown and also when the day's rewards are used
        // up. The second check replaces Locked with Claimed in the latter case.
        TaskState state = MatchEvent.CanTakeFreeReward ? TaskState.Open : TaskState.Locked;
        if (MatchEvent.FreeRewardsLeft == 0)
            state = TaskState.Claimed;
        return new TaskEntry(
            Localize("event_left_today", MatchEvent.FreeRewardsLeft),
            Progress: 0,
            Target: 0,
            state,
            MatchEvent.FreeRewardPrizes,
            ClaimFreeReward
        )
        {
            ButtonText = buttonText,
        };
    }

    void ClaimFreeReward()
    {
        // The row may be older than the click, so the condition is checked again. PayFreeReward
        // checks once more a frame later, and it starts the cooldown before it grants.
        if (MatchEvent.CanTakeFreeReward)
            FreeRewards.GrantIfEnabled(MatchEvent.PayFreeReward(ShowRewards), FreeRewardPlace.MiniEventPVP);
    }

    TaskEntry CreatePackEntry(string sku)
    {
        // Each SKU in PackSkus needs a catalog entry. A null from Find would throw here and break
        // off the refresh.
        PackContents pack = PackTable.Find(PurchaseCategory.PvPEvent, ProductCatalog.Find(sku)!.Pack);
        return new TaskEntry(
            Localize("item_MatchCoin"),
            Progress: 0,
            Target: 0,
            TaskState.Open,
            [.. pack.Items.Select(static good => new Prize(good.DisplayedReward, good.Amount))],
            () => MiniEvents.SellIfRunning(MiniEvent.Matches, this, () => BuyPack(sku))
        )
        {
            Product = ProductStore.GetProduct(sku),
        };
    }

    void BuyPack(string sku) =>
        ProductStore.Buy(
            sku,
            _ =>
            {
                // The store may answer after the popup is gone. The result is ignored, since
                // Refresh reads the coins anew anyway.
                if (this.Exists())
                    Refresh();
            }
        );

    /// <summary>
    /// Looks only at the cooldown, which is 300 seconds at most. Whether any rewards are left today
    /// shows in the row's state instead.
    /// </summary>
    static string FreeRewardButtonText =>
        MatchEvent.TimeToNextFreeReward > TimeSpan.Zero
            ? EventTime.FormatTimeLeft(MatchEvent.TimeToNextFreeReward)
            : Localize("event_free");

    /// <summary>Buys an offer after a question, or tells the player that there are too few coins.</summary>
    void AskToBuy(int offer)
    {
        int cost = MatchEvent.Offers[offer].Cost;
        Prize prize = MatchEvent.Offers[offer].GetPrize();
        // Only chooses between message and question. MatchEvent.Buy checks coins, limit and
        // ownership again after the answer. For a cost of 70, 69 coins bring the message and 70
        // the question.
        if (MatchEvent.Coins < cost)
            ToastManager.Instance.Show(Localize("champion_no_coins"));
        else
            ExchangeQuestion.Ask(
                prize,
                ExchangeQuestion.Format(prize, new Prize(RewardType.MatchCoin, cost)),
                () => ShowRewards(MatchEvent.Buy(offer))
            );
    }

    /// <summary>
    /// Claim and Buy return null if nothing was granted, so null can arrive here. Refresh is handed
    /// on as the callback that updates coins and rows.
    /// </summary>
    void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);

    /// <summary>Leaves for the matches. When the player comes back, the popup opens again on the same page.</summary>
    void OpenMatchHub()
    {
        // Copied now, because the callback runs after a scene change and sets the values on
        // whatever Instance is then.
        int page = selectedPage;
        int mode = selectedMode;
        HideUntilReturn(
            static () => LoadingOverlay.LoadScene(MatchHub.Scene),
            () =>
            {
                // The event can end while the player is away; the popup then stays closed.
                if (MiniEvents.FindRunning(MiniEvent.Matches) == null)
                    return;
                Instance.selectedPage = page;
                Instance.selectedMode = mode;
                Instance.Show();
            }
        );
    }

    protected override void Update()
    {
        string time = MiniEvents.GetTimeLeftText(MiniEvent.Matches);
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
        // When the cooldown ends, the text changes from a time to the free label. That rebuilds
        // the row and also unlocks its button.
        if (selectedPage == CoinSourcePage && FreeRewardButtonText != shownFreeRewardText)
            ShowCoinSources();
    }
}
