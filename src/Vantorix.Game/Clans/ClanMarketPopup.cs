/*
 * Shows the clan market as tabbed pages and turns clicks into purchases. Show stores the clan
 * screen and the player's clan data, and Refresh rebuilds the popup from that data, from
 * ClanMarketOffer and from currentPage. Update runs Refresh again when the offers expire and
 * otherwise only rewrites the countdowns. Ordinary special offers are paid through
 * ClanMarketOffer.Buy, whereas treasury offers, goods for clan gold and renewals go through
 * ClanScreen.SendAndReload. Show has to run first, because Refresh by tab, Update and the click
 * handlers read the clan data it stores.
 */
namespace Vantorix.Game;

/// <summary>The clan market: offers for gold and crystals, items for clan gold, and the clan pass.</summary>
public sealed class ClanMarketPopup : SingletonPopup<ClanMarketPopup>
{
    /// <summary>The pages, in the order of their tabs.</summary>
    enum MarketPage
    {
        Offers,
        Skins,
        OtherItems,
    }

    const string GoldSku = "1000clangold";

    public List<HangarTab> Tabs = [];
    public OfferGrid Offers = null!;
    public Text OwnClanGoldText = null!;
    public Text RenewalCountdownText = null!;
    public Text PassText = null!;
    public Text PassPriceText = null!;
    public Text RenewalPriceText = null!;
    public Button BuyPassButton = null!;
    public Button RenewButton = null!;

    ClanScreen clanScreen = null!;
    /// <summary>
    /// Replaced as a whole by Refresh. The clan gold balance, the renewals left and the end of the
    /// pass are read from it, so they are as old as the last refresh with new data.
    /// </summary>
    ReadClanInfoResponse ownClanInfo = null!;
    /// <summary>
    /// Starts as Offers, the value 0. Show does not reset it, so reopening this popup keeps the
    /// last page.
    /// </summary>
    MarketPage currentPage;

    public void Show(ClanScreen screen, ReadClanInfoResponse info)
    {
        clanScreen = screen;
        Refresh(info);
        ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Count; i++)
        {
            // The tab index is the page, so Tabs must follow the order of MarketPage. The variable
            // is declared inside the loop to give each listener its own page; a captured i would
            // equal Tabs.Count in all of them.
            MarketPage page = (MarketPage)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    // Must be set before Refresh, which picks the open tab and the entries by it.
                    currentPage = page;
                    Offers.GameObject.ScrollToTop();
                    Refresh(ownClanInfo);
                });
        }
        BuyPassButton.Clicked.SetOnlyListener(() => Buy(ClanPass.Sku));
        RenewButton.Clicked.SetOnlyListener(ClickRenew);
    }

    public void Refresh(ReadClanInfoResponse info)
    {
        ownClanInfo = info;
        // Comes before any offer is read, so that the entries and the countdown below already
        // belong to the new offers.
        ClanMarketOffer.RenewIfExpired();
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].SetOpen(i == (int)currentPage);
        OwnClanGoldText.Value = FormatNumber(ownClanInfo.Member.ClanGold);
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(ClanPass.Sku));
        bool isOfferPage = currentPage == MarketPage.Offers;
        // Only special offers can be renewed, and only while the clan data grants at least one
        // more renewal.
        RenewButton.GameObject.SetActive(isOfferPage && ownClanInfo.MarketRenewalsLeft > 0);
        PlainPrice.Show(
            RenewalPriceText,
            RewardType.Crystal,
            ClanMarketOffer.GetRenewalPrice(ownClanInfo.MarketRenewalsLeft).Crystals
        );
        RenewalCountdownText.GameObject.SetActive(isOfferPage);
        // The offer page holds the special offers in the order of All, followed by the pack for
        // real money. The other two pages share one method, which tells them apart by currentPage.
        Offers.ShowOffers(
            isOfferPage ? [.. ClanMarketOffer.All.Select(CreateOfferEntry), GoldPack] : CreateClanGoldEntries()
        );
        ShowCountdowns();
    }

    /// <summary>
    /// Updates the countdowns, and shows new offers when the old ones have expired. If another window is active, a
    /// notification announces them instead, and they appear when the player returns.
    /// </summary>
    protected override void Update()
    {
        // Refresh writes a new deadline through RenewIfExpired, so the next frame takes the cheap
        // branch again instead of rebuilding the grid each time.
        bool hasExpired = ClanMarketOffer.TimeLeft <= TimeSpan.Zero;
        if (hasExpired && !World.IsInBackground)
            Refresh(ownClanInfo);
        else
            ShowCountdowns();
    }

    void ShowCountdowns()
    {
        RenewalCountdownText.Value = Localize(
            "clan_market_renews",
            OfferPopup.FormatTimeLeft(ClanMarketOffer.TimeLeft)
        );
        // Measured against UtcNow, unlike the offers, whose deadline is compared with Now. Zero or
        // less means there is no running pass, and the text then describes the pass instead.
        TimeSpan passLeft = TrustedTime.ToDate(ownClanInfo.Member.PassEndTime) - TrustedTime.Instance.UtcNow;
        if (passLeft <= TimeSpan.Zero)
        {
            PassText.Value = Localize("pack_clan_pass_about");
            return;
        }
        // Only the last day is counted in hours.
        if (passLeft.TotalDays > 1)
            passLeft = TimeSpan.FromDays(Math.Ceiling(passLeft.TotalDays));
        // Longer times were rounded up to whole days: 2.3 days become 3, while 20 hours stay 20
        // hours.
        PassText.Value = Localize("clan_pass_runs", EventTime.FormatTimeLeft(passLeft));
    }

    /// <summary>Returns the entry for a special offer, which the player pays with gold or crystals.</summary>
    OfferEntry CreateOfferEntry(ClanMarketOffer offer) =>
        new(offer.Prize, [GetCost(offer.Price)], () => AskToBuyOffer(offer))
        {
            IsOwned = offer.IsBought,
            PrizeLabel = offer.IsForTreasury ? Localize("clan_market_for_treasury", offer.Prize.Amount) : "",
        };

    /// <summary>
    /// Each special offer is priced in just one currency, so a price without crystals is a gold
    /// price.
    /// </summary>
    static Prize GetCost(Price price) =>
        price.Crystals > 0 ? new(RewardType.Crystal, price.Crystals) : new(RewardType.Gold, price.Gold);

    /// <summary>
    /// The list of costs is empty because the store product supplies the price. The purchase goes
    /// through ProductStore, not through ClanMarketOffer.
    /// </summary>
    OfferEntry GoldPack =>
        new(new Prize(RewardType.ClanGold, ClanWallet.GoldPerPack), [], () => Buy(GoldSku))
        {
            Product = ProductStore.GetProduct(GoldSku),
        };

    /// <summary>Returns the entries of the current page, all of which cost clan gold.</summary>
    OfferEntry[] CreateClanGoldEntries()
    {
        // Both clan gold pages split the same enum by IsSkin, so a new ClanMarketItem turns up on
        // one of them without a change here.
        bool isSkinPage = currentPage == MarketPage.Skins;
        IEnumerable<ClanMarketItem> shown = Enum.GetValues<ClanMarketItem>()
            .Where(item => ClanMarketItems.IsSkin(item) == isSkinPage);
        return [.. shown.Select(CreateClanGoldEntry)];
    }

    OfferEntry CreateClanGoldEntry(ClanMarketItem item)
    {
        // Null for goods that are not collected in pieces. Such goods never count as owned and get
        // no progress label.
        MatrixItem? matrixItem = ClanMarketItems.FindMatrixItem(item);
        Prize cost = new(RewardType.ClanGold, ClanRules.GetPrice(item));
        return new(GetPrize(item), [cost], () => AskToSpendClanGold(item))
        {
            IsOwned = matrixItem is { IsFullyUnlocked: true },
            OwnedAmount = ownClanInfo.Member.ClanGold,
            PrizeLabel = matrixItem == null ? "" : $"{matrixItem.CollectedPieces}/{matrixItem.PiecesForNextUnlock}",
        };
    }

    static Prize GetPrize(ClanMarketItem item) =>
        new(ClanMarketItems.GetRewardType(item), ClanMarketItems.GetAmount(item))
        {
            IsPiece = ClanMarketItems.FindMatrixItem(item) != null,
        };

    /// <summary>
    /// Asks whether to buy an offer. Gold for the clan's treasury is paid only after the server has confirmed it.
    /// </summary>
    void AskToBuyOffer(ClanMarketOffer offer)
    {
        // Checked before the question, so that the player is not asked about something out of
        // reach. For a treasury offer, this is the only check of the price before the request is
        // sent.
        if (ClanMarketOffer.NotifyIfTooExpensive(offer.Price))
            return;
        // The offer reads its stored indices anew at each access. These copies keep what the
        // question names, so that the answer can be compared with it.
        Prize prize = offer.Prize;
        Price price = offer.Price;
        string question = offer.IsForTreasury
            ? Localize("clan_market_treasury_ask", prize.Amount, GetCost(price).NameAndAmount)
            : ExchangeQuestion.Format(prize, GetCost(price));
        ConfirmPopup.Instance.Show(
            question,
            () =>
            {
                // The offer may have been replaced while the question was open.
                bool isUnchanged = offer.Prize == prize && offer.Price == price;
                // A treasury offer only sends a request here and does not call Buy. For other
                // offers, Buy returns null if the offer is already sold or the payment fails, and
                // then no reward is shown.
                if (isUnchanged && offer.IsForTreasury)
                    clanScreen.SendAndReload(
                        ClanDeals.FillTreasury,
                        new FillClanTreasuryRequest { Amount = offer.Prize.Amount }
                    );
                else if (isUnchanged && offer.Buy() is { } rewards)
                    RewardPopup.Instance.Show(rewards);
                // Runs in every case, so a sold offer is marked and a replaced one appears even
                // though nothing was bought.
                Refresh(ownClanInfo);
            }
        );
    }

    void AskToSpendClanGold(ClanMarketItem item)
    {
        // A balance equal to the price is enough. The check spares a request that the last known
        // balance cannot cover; the deduction is not made here.
        int price = ClanRules.GetPrice(item);
        if (ownClanInfo.Member.ClanGold < price)
        {
            ToastManager.Instance.Show(Localize("clan_market_gold_lacks"));
            return;
        }
        Prize prize = GetPrize(item);
        ExchangeQuestion.Ask(
            prize,
            ExchangeQuestion.Format(prize, new Prize(RewardType.ClanGold, price)),
            () => clanScreen.SendAndReload(ClanDeals.BuyMarketItem, new BuyClanMarketItemRequest { Item = item })
        );
    }

    void ClickRenew()
    {
        SoundManager.PlayClick();
        // Only checks whether the crystals suffice and sends the request, without paying. The same
        // count of renewals sets the price on the button, so both agree.
        Price price = ClanMarketOffer.GetRenewalPrice(ownClanInfo.MarketRenewalsLeft);
        if (!ClanMarketOffer.NotifyIfTooExpensive(price))
            clanScreen.SendAndReload(ClanDeals.RenewMarket, new RenewClanMarketRequest());
    }

    void Buy(string sku)
    {
        SoundManager.PlayClick();
        ProductStore.Buy(
            sku,
            purchase =>
            {
                // The store answers later, when the clan screen may be gone, hence the check. Clan
                // pass and gold pack both end here, and the product is not passed on.
                if (purchase.Success && clanScreen.Exists())
                    clanScreen.ReportPurchase();
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
