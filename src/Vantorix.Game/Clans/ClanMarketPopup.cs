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
    ReadClanInfoResponse ownClanInfo = null!;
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
            MarketPage page = (MarketPage)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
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
        ClanMarketOffer.RenewIfExpired();
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].SetOpen(i == (int)currentPage);
        OwnClanGoldText.Value = FormatNumber(ownClanInfo.Member.ClanGold);
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(ClanPass.Sku));
        bool isOfferPage = currentPage == MarketPage.Offers;
        RenewButton.GameObject.SetActive(isOfferPage && ownClanInfo.MarketRenewalsLeft > 0);
        PlainPrice.Show(
            RenewalPriceText,
            RewardType.Crystal,
            ClanMarketOffer.GetRenewalPrice(ownClanInfo.MarketRenewalsLeft).Crystals
        );
        RenewalCountdownText.GameObject.SetActive(isOfferPage);
        Offers.ShowOffers(
            isOfferPage ? [.. ClanMarketOffer.All.Select(CreateEntry), GoldPack] : CreateClanGoldEntries()
        );
        UpdateCountdowns();
    }

    OfferEntry[] CreateClanGoldEntries()
    {
        bool isSkinPage = currentPage == MarketPage.Skins;
        IEnumerable<ClanMarketItem> shown = Enum.GetValues<ClanMarketItem>()
            .Where(item => ClanMarketItems.IsSkin(item) == isSkinPage);
        return [.. shown.Select(CreateEntry)];
    }

    protected override void Update() => UpdateCountdowns();

    /// <summary>
    /// Updates the countdowns, and shows new offers when the old ones have expired. If another window is active, a
    /// notification announces them instead, and they appear when the player returns.
    /// </summary>
    void UpdateCountdowns()
    {
        if (ClanMarketOffer.TimeLeft <= TimeSpan.Zero && !World.IsInBackground)
            Refresh(ownClanInfo);
        RenewalCountdownText.Value = Localize(
            "clan_market_renews",
            OfferPopup.FormatTimeLeft(ClanMarketOffer.TimeLeft)
        );
        TimeSpan passLeft = TrustedTime.ToDate(ownClanInfo.Member.PassEndTime) - TrustedTime.Instance.UtcNow;
        if (passLeft <= TimeSpan.Zero)
        {
            PassText.Value = Localize("pack_clan_pass_about");
            return;
        }
        // Only the last day is counted in hours.
        if (passLeft.TotalDays > 1)
            passLeft = TimeSpan.FromDays(Math.Ceiling(passLeft.TotalDays));
        PassText.Value = Localize("clan_pass_runs", EventTime.FormatTimeLeft(passLeft));
    }

    OfferEntry CreateEntry(ClanMarketOffer offer) =>
        new(offer.Prize, [GetCost(offer.Price)], () => AskToBuy(offer))
        {
            IsOwned = offer.IsBought,
            Label = offer.IsForTreasury ? Localize("clan_for_treasury", offer.Prize.Amount) : "",
        };

    static Prize GetCost(Price price) =>
        price.Crystals > 0 ? new(RewardType.Crystal, price.Crystals) : new(RewardType.Gold, price.Gold);

    OfferEntry GoldPack =>
        new(new Prize(RewardType.ClanGold, ClanWallet.GoldPerPack), [], () => Buy(GoldSku))
        {
            Product = ProductStore.GetProduct(GoldSku),
        };

    OfferEntry CreateEntry(ClanMarketItem item)
    {
        MatrixItem? matrixItem = ClanMarketItems.FindMatrixItem(item);
        return new(GetPrize(item), [new Prize(RewardType.ClanGold, ClanRules.GetPrice(item))], () => AskToBuy(item))
        {
            IsOwned = matrixItem is { IsOwned: true },
            OwnedAmount = ownClanInfo.Member.ClanGold,
            Label = matrixItem == null ? "" : $"{matrixItem.CollectedPieces}/{matrixItem.NeededPieces}",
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
    void AskToBuy(ClanMarketOffer offer)
    {
        if (!ClanMarketOffer.CheckCanPay(offer.Price))
            return;
        Prize prize = offer.Prize;
        Price price = offer.Price;
        string question = offer.IsForTreasury
            ? Localize("clan_treasury_ask", prize.Amount, ClanTexts.GetText(GetCost(price)))
            : Rewards.FormatPurchaseQuestion(prize, GetCost(price));
        ConfirmPopup.Instance.Show(
            question,
            () =>
            {
                // The offer may have been replaced while the question was open.
                bool isUnchanged = offer.Prize == prize && offer.Price == price;
                if (isUnchanged && offer.IsForTreasury)
                    clanScreen.SendAndReload(
                        ClanDeals.FillTreasury,
                        new FillClanTreasuryRequest { Amount = offer.Prize.Amount }
                    );
                else if (isUnchanged && offer.Buy() is { } rewards)
                    RewardPopup.Instance.Show(rewards);
                Refresh(ownClanInfo);
            }
        );
    }

    void AskToBuy(ClanMarketItem item)
    {
        int price = ClanRules.GetPrice(item);
        if (ownClanInfo.Member.ClanGold < price)
        {
            ToastManager.Instance.Show(Localize("clan_gold_lacks"));
            return;
        }
        Prize prize = GetPrize(item);
        Rewards.ConfirmExchange(
            prize,
            Rewards.FormatPurchaseQuestion(prize, new Prize(RewardType.ClanGold, price)),
            () => clanScreen.SendAndReload(ClanDeals.SpendClanGold, new BuyClanMarketItemRequest { Item = item })
        );
    }

    void ClickRenew()
    {
        SoundManager.PlayClick();
        if (ClanMarketOffer.CheckCanPay(ClanMarketOffer.GetRenewalPrice(ownClanInfo.MarketRenewalsLeft)))
            clanScreen.SendAndReload(ClanDeals.RenewMarket, new RenewClanMarketRequest());
    }

    void Buy(string sku)
    {
        SoundManager.PlayClick();
        ProductStore.Buy(
            sku,
            purchase =>
            {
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
