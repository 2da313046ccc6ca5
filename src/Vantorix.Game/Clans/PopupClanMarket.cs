/*
 * Sells goods on three tabs and shows how long the offers and the clan pass still run. Refresh is
 * the centre: it stores the latest clan info, renews expired offers and redraws the current page,
 * and tab clicks and purchases lead back to it. Requests to the server go through the clan home
 * given to Show, so Show has to run before anything is bought. Device offers are bought through
 * ClanOffer, while treasury gold, exchanges for clan gold and market renewals are sent as clan
 * requests.
 */
namespace Vantorix.Game;

/// <summary>The clan market: offers for gold and crystals, goods for clan gold, and the clan pass.</summary>
public sealed class PopupClanMarket : SingletonPopup<PopupClanMarket>
{
    /// <summary>
    /// The values double as tab indices: tab 0 opens Special, tab 1 Skin and tab 2 Other.
    /// Reordering them means reordering the tabs as well.
    /// </summary>
    enum TypeMarket
    {
        Special,
        Skin,
        Other,
    }

    const string GoldSku = "1000clangold";

    public List<HangarTab> tabs = [];
    public OfferGrid goods = null!;
    public Text txtMyClanGold = null!;
    public Text txtTimeCountDown = null!;
    public Text txtPass = null!;
    public Text txtPassPrice = null!;
    public Text txtPriceReset = null!;
    public Button btnSubClan = null!;
    public Button btnReset = null!;

    ClanHomeManager home = null!;
    /// <summary>
    /// The info from the last Refresh. Redraws without news from the server use it again, so
    /// balances and remaining renewals are as old as that call.
    /// </summary>
    ReadClanInfoResponse own = null!;
    TypeMarket page;

    public void Show(ClanHomeManager clanHome, ReadClanInfoResponse info)
    {
        home = clanHome;
        Refresh(info);
        ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            // A copy for each tab. The loop variable is shared by all listeners and would equal
            // tabs.Count by the time one of them runs.
            TypeMarket target = (TypeMarket)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    page = target;
                    goods.GameObject.ScrollToTop();
                    Refresh(own);
                });
        }
        btnSubClan.OnClick.Set(() => Buy(ClanPass.Sku));
        btnReset.OnClick.Set(ClickResetpack);
    }

    public void Refresh(ReadClanInfoResponse info)
    {
        own = info;
        // This must come before the offers are read and before UpdateCountdowns, which calls
        // Refresh again as long as no time is left.
        ClanOffer.RenewIfExpired();
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == (int)page);
        txtMyClanGold.Value = Number(own.member.gold);
        PlainPrice.Show(txtPassPrice, InAppManager.GetProduct(ClanPass.Sku));
        bool isSpecial = page == TypeMarket.Special;
        btnReset.GameObject.SetActive(isSpecial && own.rerollRemain > 0);
        PlainPrice.Show(txtPriceReset, TypeRewardAll.CRYSTAL, ClanOffer.PriceOfRenewal(own.rerollRemain).Crystals);
        txtTimeCountDown.GameObject.SetActive(isSpecial);
        // The special page ends with the pack of clan gold that is bought through the store. The
        // other two pages come from the ClanMarket values.
        goods.Fill(isSpecial ? [.. ClanOffer.All.Select(EntryOf), GoldPack] : EntriesForClanGold());
        UpdateCountdowns();
    }

    OfferEntry[] EntriesForClanGold()
    {
        bool isSkinPage = page == TypeMarket.Skin;
        // IsSkin splits the goods between two pages, so a new ClanMarket value appears on one of
        // them without a change here.
        IEnumerable<ClanMarket> shown = Enum.GetValues<ClanMarket>()
            .Where(good => ClanExchange.IsSkin(good) == isSkinPage);
        return [.. shown.Select(EntryOf)];
    }

    protected override void Update() => UpdateCountdowns();

    /// <summary>
    /// Updates the countdowns. While another window is active, a notification announces new goods, and they appear when
    /// the player returns.
    /// </summary>
    void UpdateCountdowns()
    {
        // Checked on each update, so the page renews itself while it is open.
        if (ClanOffer.TimeLeft <= TimeSpan.Zero && !World.IsPaused)
            Refresh(own);
        txtTimeCountDown.Value = Localize("clan_market_renews", UIOffer.TimeText(ClanOffer.TimeLeft));
        TimeSpan passLeft = TrustedTime.DateOf(own.member.subEnd) - TrustedTime.Instance.UtcNow;
        if (passLeft <= TimeSpan.Zero)
        {
            txtPass.Value = Localize("pack_clan_pass_about");
            return;
        }
        // Above one day the time is rounded up to whole days: 2.2 days become 3. From one day down
        // it stays exact, so that the last hours count down.
        if (passLeft.TotalDays > 1)
            passLeft = TimeSpan.FromDays(Math.Ceiling(passLeft.TotalDays));
        txtPass.Value = Localize("clan_pass_runs", EventTime.Text(passLeft));
    }

    OfferEntry EntryOf(ClanOffer offer) =>
        new(offer.Prize, [CostOf(offer.Price)], () => AskToBuy(offer))
        {
            IsOwned = offer.IsBought,
            Label = offer.IsForTreasury ? Localize("clan_for_treasury", offer.Prize.Amount) : "",
        };

    /// <summary>
    /// Crystals take precedence: gold is shown only for a price without crystals.
    /// </summary>
    static Prize CostOf(Price price) =>
        price.Crystals > 0 ? new(TypeRewardAll.CRYSTAL, price.Crystals) : new(TypeRewardAll.GOLD, price.Gold);

    /// <summary>
    /// The list of costs is empty because this pack is paid for through its store product, not from
    /// the wallet.
    /// </summary>
    OfferEntry GoldPack =>
        new(new Prize(TypeRewardAll.CLAN_GOLD, ClanWallet.GoldPerPack), [], () => Buy(GoldSku))
        {
            Product = InAppManager.GetProduct(GoldSku),
        };

    OfferEntry EntryOf(ClanMarket good)
    {
        // Null for goods that are not collected in pieces. Those have no progress label and never
        // count as owned.
        MatrixItem? item = ClanExchange.PieceOf(good);
        return new(PrizeOf(good), [new Prize(TypeRewardAll.CLAN_GOLD, ClanRules.PriceOf(good))], () => AskToBuy(good))
        {
            IsOwned = item is { IsOwned: true },
            OwnedAmount = own.member.gold,
            Label = item == null ? "" : $"{item.Collected}/{item.Needed}",
        };
    }

    static Prize PrizeOf(ClanMarket good) =>
        new(ClanExchange.IdOf(good), ClanExchange.AmountOf(good)) { IsPiece = ClanExchange.PieceOf(good) != null };

    /// <summary>
    /// Asks whether to buy an offer. Gold for the clan's treasury is paid only after the server has confirmed it.
    /// </summary>
    void AskToBuy(ClanOffer offer)
    {
        if (!ClanOffer.CanPay(offer.Price))
            return;
        // The question quotes these copies, and the callback compares them with the offer, so the
        // player never pays for something other than what was asked.
        Prize prize = offer.Prize;
        Price price = offer.Price;
        string question = offer.IsForTreasury
            ? Localize("clan_treasury_ask", prize.Amount, ClanTexts.Of(CostOf(price)))
            : Rewards.PurchaseQuestion(prize, CostOf(price));
        DialogConfirm.Instance.Show(
            question,
            () =>
            {
                // The offer may have been replaced while the question was open.
                bool isUnchanged = offer.Prize == prize && offer.Price == price;
                // A changed offer is not bought; the page is just redrawn with what is there now.
                // Buy returns null if nothing was bought, and then no reward window opens.
                if (isUnchanged && offer.IsForTreasury)
                    home.SendAndReload(
                        ClanDeals.FillTreasury,
                        new BuyGoldClanMarketRequest { amount = offer.Prize.Amount }
                    );
                else if (isUnchanged && offer.Buy() is { } rewards)
                    UIRewardAll.instance.Show(rewards);
                Refresh(own);
            }
        );
    }

    void AskToBuy(ClanMarket good)
    {
        int price = ClanRules.PriceOf(good);
        // Compares with the balance of the last Refresh; a balance equal to the price is enough.
        if (own.member.gold < price)
        {
            ToastManager.instance.Show(Localize("clan_gold_lacks"));
            return;
        }
        Prize prize = PrizeOf(good);
        Rewards.ConfirmExchange(
            prize,
            Rewards.PurchaseQuestion(prize, new Prize(TypeRewardAll.CLAN_GOLD, price)),
            () => home.SendAndReload(ClanDeals.Exchange, new ConsumeClanGoldRequest { good = good })
        );
    }

    void ClickResetpack()
    {
        SoundManager.PlayClick();
        // The price depends on how many renewals remain and is worked out just as for the label in
        // Refresh, so both have to change together.
        if (ClanOffer.CanPay(ClanOffer.PriceOfRenewal(own.rerollRemain)))
            home.SendAndReload(ClanDeals.RenewMarket, new RerollClanMarketRequest());
    }

    void Buy(string sku)
    {
        SoundManager.PlayClick();
        InAppManager.Buy(
            sku,
            purchase =>
            {
                // A purchase can finish after the player has left. The clan home does the
                // reporting, so it is the object that must still be alive.
                if (purchase.success && home.IsAlive())
                    home.ReportPurchase();
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
