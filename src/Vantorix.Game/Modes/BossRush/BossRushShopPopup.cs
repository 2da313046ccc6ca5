/*
 * Lets the player spend boss rush coins on the day's offers or replace them, and in a second popup
 * lists what a win pays per league. Show wires the buttons and calls Refresh, which reads offers,
 * coins and renewal counts from BossRushShop and BossRushState, since the popup keeps no copy of
 * them. A purchase or renewal therefore changes that stored state first and refreshes afterwards.
 * A click on an offer goes through BuyOrAsk, which may put a question before Buy.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The boss rush shop: three offers for coins. A renewal replaces them by new ones. One a day is free, and the others
/// cost crystals.
/// </summary>
public sealed class BossRushShopPopup : SingletonPopup<BossRushShopPopup>
{
    const string ComeBackTomorrowKey = "time_come_back_tomorrow";

    public Text NewOffersText = null!;
    public Text CoinsText = null!;
    public Text RenewalPriceText = null!;
    public Text CrystalRenewalsText = null!;
    public Text FreeRenewalsText = null!;
    public OfferGrid Offers = null!;
    public Button CloseButton = null!;
    public Button CrystalRenewalButton = null!;
    public Button FreeRenewalButton = null!;

    public void Show()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        CrystalRenewalButton.Clicked.SetOnlyListener(ClickRenewForCrystals);
        FreeRenewalButton.Clicked.SetOnlyListener(ClickRenewForFree);
        GameObject.GetOrAdd<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
        // Stands here and not in Refresh, which runs again after purchases and renewals and would
        // repeat the report.
        if (BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForFree) > 0)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.RenewRushShop);
        ShowOnTop();
    }

    void Refresh()
    {
        CoinsText.Value = FormatNumber(BossRushState.GetCoins());
        Offers.ShowOffers([.. Enumerable.Range(0, BossRushShop.OfferCount).Select(CreateOfferEntry)]);
        int crystalRenewals = BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForCrystals);
        int freeRenewals = BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForFree);
        CrystalRenewalsText.Value = Localize(
            "boss_rush_left_today",
            crystalRenewals,
            BossRushShop.RenewalPrices.Length
        );
        FreeRenewalsText.Value = Localize("boss_rush_left_today", freeRenewals, BossRushShop.FreeRenewalsPerDay);
        // With two paid renewals used, three are left and the price is RenewalPrices[2], which is
        // 15.
        PlainPrice.Show(
            RenewalPriceText,
            RewardType.Crystal,
            crystalRenewals > 0 ? BossRushShop.NextRenewalPrice : 0,
            isOpen: crystalRenewals > 0
        );
        // Has to follow PlainPrice.Show, which gets the same text, so that the dash replaces the
        // price of 0.
        if (crystalRenewals == 0)
            RenewalPriceText.Value = "–";
        FreeRenewalButton.Dim(freeRenewals == 0);
        // The lobby behind this popup shows coins and orbs, too.
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
    }

    /// <summary>
    /// The click action captures the slot and not the item, so BuyOrAsk looks up the offer that is
    /// current at the click.
    /// </summary>
    OfferEntry CreateOfferEntry(int slot)
    {
        BossRushShopItem item = BossRushShop.GetOffer(slot);
        return new(
            new Prize(item.Id, item.Amount),
            [new Prize(RewardType.BossRushCoin, item.Cost)],
            () => BuyOrAsk(slot)
        )
        {
            IsOwned = BossRushShop.IsBought(slot),
        };
    }

    /// <summary>Buys the item. If the player cannot use it yet, asks first.</summary>
    void BuyOrAsk(int slot)
    {
        BossRushShopItem item = BossRushShop.GetOffer(slot);
        bool canBuy = !BossRushShop.IsBought(slot) && BossRushState.GetCoins() >= item.Cost;
        bool isUseless = Rewards.ExplainWhyUnusable(item.Id) != null;
        // The question comes up only for a purchase that can succeed. Otherwise Buy runs at once
        // and handles the refusal.
        if (canBuy && isUseless)
            AskToBuy(slot, item);
        else
            Buy(slot);
    }

    void AskToBuy(int slot, BossRushShopItem item)
    {
        Prize prize = new(item.Id, item.Amount);
        // The later check compares records by value. That matters for a golden ship part, as
        // GetOffer builds a new copy of it on every call.
        ExchangeQuestion.Ask(
            prize,
            ExchangeQuestion.Format(prize, new Prize(RewardType.BossRushCoin, item.Cost)),
            () =>
            {
                // A new day may have replaced the offer while the question was open.
                if (BossRushShop.GetOffer(slot) == item)
                    Buy(slot);
            }
        );
    }

    /// <summary>Buys the item, or says that the player has too few coins.</summary>
    void Buy(int slot)
    {
        // Null means sold or too few coins, so IsBought tells them apart below. A sold offer gets
        // no message.
        if (BossRushShop.Buy(slot) is { } rewards)
        {
            // BossRushShop.Buy has already granted and saved the rewards, so this just displays
            // them.
            RewardPopup.Instance.Show(rewards);
            Refresh();
        }
        else if (!BossRushShop.IsBought(slot))
        {
            ToastManager.Instance.Show(Localize("boss_rush_no_coins"));
        }
    }

    protected override void Update()
    {
        // Counts down to the next midnight of the trusted clock: at 21:30, 2.5 hours are left.
        string time = Localize(
            "boss_rush_offers_renew",
            EventTime.FormatTimeLeft(TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now)
        );
        if (NewOffersText.Value != time)
            NewOffersText.Value = time;
    }

    void ClickRenewForCrystals()
    {
        SoundManager.PlayClick();
        // The order matters: with no renewal left, NextRenewalPrice is 0, and the check stops
        // before a payment of 0 is tried.
        if (
            !CheckCanRenew(BossRushShopRenewal.ForCrystals)
            || Purchase.TryPay(new Price(Crystals: BossRushShop.NextRenewalPrice), PaymentPurpose.BossRush) == null
        )
            return;
        Purchase.PlaySound();
        Renew(BossRushShopRenewal.ForCrystals);
    }

    void ClickRenewForFree()
    {
        SoundManager.PlayClick();
        // RenewForFree() only creates the iterator here. Its body runs when GrantIfEnabled steps
        // through it.
        if (CheckCanRenew(BossRushShopRenewal.ForFree))
            FreeRewards.GrantIfEnabled(RenewForFree(), FreeRewardPlace.RenewRushShop);
    }

    static bool CheckCanRenew(BossRushShopRenewal kind)
    {
        if (BossRushShop.GetRenewalsLeft(kind) > 0)
            return true;
        ToastManager.Instance.Show(Localize(ComeBackTomorrowKey));
        return false;
    }

    /// <summary>
    /// Checks the count again because the body runs later than the click, when the free renewal may
    /// already be used up.
    /// </summary>
    IEnumerator RenewForFree()
    {
        if (BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForFree) > 0)
            Renew(BossRushShopRenewal.ForFree);
        yield break;
    }

    void Renew(BossRushShopRenewal kind)
    {
        BossRushShop.UseRenewal(kind);
        // The popup may be gone by now. The renewal is counted and saved all the same, and just
        // the display is skipped.
        if (this.Exists())
            Refresh();
    }
}

/// <summary>Shows what a win at the player's level pays in each league.</summary>
public sealed class BossRushCoinsPopup : SingletonPopup<BossRushCoinsPopup>
{
    /// <summary>One for each league, bronze first.</summary>
    public Text[] LeagueCoinTexts = [];

    public Button CloseButton = null!;

    public void Show()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        // Leagues count from 1 and the array from 0, so the first text shows league 1.
        for (int i = 0; i < LeagueCoinTexts.Length; i++)
            LeagueCoinTexts[i].Value = FormatNumber(
                BossRushCatalog.GetCoinReward(i + 1, BossRushState.GetUnlockedLevel())
            );
        ShowOnTop();
    }
}
