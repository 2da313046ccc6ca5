using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The boss rush shop: three offers for coins. New offers cost crystals, and are free once a day.
/// </summary>
public sealed class BossRushShopPopup : SingletonPopup<BossRushShopPopup>
{
    const string ComeBackTomorrowKey = "clan_txt88";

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
        CloseButton.OnClick.SetOnlyListener(Hide);
        CrystalRenewalButton.OnClick.SetOnlyListener(ClickRenewForCrystals);
        FreeRenewalButton.OnClick.SetOnlyListener(ClickRenewForFree);
        GameObject.GetOrAdd<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
        if (RushShop.RenewalsLeft(RushShopRenewal.ForFree) > 0)
            AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.RenewRushShop);
        ShowOnTop();
    }

    void Refresh()
    {
        CoinsText.Value = Number(RushState.GetCoins());
        Offers.ShowOffers([.. Enumerable.Range(0, RushShop.OfferCount).Select(OfferAt)]);
        int crystalRenewals = RushShop.RenewalsLeft(RushShopRenewal.ForCrystals);
        int freeRenewals = RushShop.RenewalsLeft(RushShopRenewal.ForFree);
        CrystalRenewalsText.Value = Localize("rush_remain_today", crystalRenewals, RushShop.RenewalPrices.Length);
        FreeRenewalsText.Value = Localize("rush_remain_today", freeRenewals, RushShop.FreeRenewalsPerDay);
        PlainPrice.Show(
            RenewalPriceText,
            RewardType.CRYSTAL,
            crystalRenewals > 0 ? RushShop.NextRenewalPrice : 0,
            isOpen: crystalRenewals > 0
        );
        if (crystalRenewals == 0)
            RenewalPriceText.Value = "–";
        FreeRenewalButton.Dim(freeRenewals == 0);
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
    }

    OfferEntry OfferAt(int slot)
    {
        RushShopItem item = RushShop.OfferAt(slot);
        return new(
            new Prize(item.Id, item.Amount),
            [new Prize(RewardType.BOSS_RUSH_COIN, item.Cost)],
            () => ConfirmPurchase(slot)
        )
        {
            IsOwned = RushShop.IsBought(slot),
        };
    }

    /// <summary>Buys the item. If it is of no use yet, asks first.</summary>
    void ConfirmPurchase(int slot)
    {
        RushShopItem item = RushShop.OfferAt(slot);
        bool canBuy = !RushShop.IsBought(slot) && RushState.GetCoins() >= item.Cost;
        bool shouldAsk = canBuy && Rewards.ReasonForUselessness(item.Id) != null;
        if (!shouldAsk)
        {
            Buy(slot);
            return;
        }
        Prize prize = new(item.Id, item.Amount);
        Rewards.ConfirmExchange(
            prize,
            Rewards.PurchaseQuestion(prize, new Prize(RewardType.BOSS_RUSH_COIN, item.Cost)),
            () =>
            {
                // A new day may have replaced the offer while the question was open.
                if (RushShop.OfferAt(slot) == item)
                    Buy(slot);
            }
        );
    }

    /// <summary>Buys the item, or says that the player has too few coins.</summary>
    void Buy(int slot)
    {
        if (RushShop.Buy(slot) is { } rewards)
        {
            RewardPopup.Instance.Show(rewards);
            Refresh();
        }
        else if (!RushShop.IsBought(slot))
        {
            ToastManager.Instance.Show(Localize("rush_no_coins"));
        }
    }

    protected override void Update()
    {
        string time = Localize(
            "rush_refresh",
            EventTime.FormatTimeLeft(TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now)
        );
        if (NewOffersText.Value != time)
            NewOffersText.Value = time;
    }

    void ClickRenewForCrystals()
    {
        SoundManager.PlayClick();
        if (
            !CheckCanRenew(RushShopRenewal.ForCrystals)
            || Purchase.TryPay(new Price(Crystals: RushShop.NextRenewalPrice), PaymentPurpose.BossRush) == null
        )
            return;
        Purchase.PlaySound();
        Renew(RushShopRenewal.ForCrystals);
    }

    void ClickRenewForFree()
    {
        SoundManager.PlayClick();
        if (CheckCanRenew(RushShopRenewal.ForFree))
            FreeRewards.GrantIfEnabled(RenewForFree(), FreeRewardPlace.RenewRushShop);
    }

    static bool CheckCanRenew(RushShopRenewal kind)
    {
        if (RushShop.RenewalsLeft(kind) > 0)
            return true;
        ToastManager.Instance.Show(Localize(ComeBackTomorrowKey));
        return false;
    }

    IEnumerator RenewForFree()
    {
        if (RushShop.RenewalsLeft(RushShopRenewal.ForFree) > 0)
            Renew(RushShopRenewal.ForFree);
        yield break;
    }

    void Renew(RushShopRenewal kind)
    {
        RushShop.UseRenewal(kind);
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
        CloseButton.OnClick.SetOnlyListener(Hide);
        for (int i = 0; i < LeagueCoinTexts.Length; i++)
            LeagueCoinTexts[i].Value = Number(RushBook.CoinsOf(i + 1, RushState.GetUnlockedLevel()));
        ShowOnTop();
    }
}
