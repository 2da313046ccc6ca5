/*
 * Shows today's offers and passes purchases and renewals on to RushShop, which keeps their state.
 * Refresh redraws everything from that state, and the lobby too if it exists. A tapped offer goes
 * through ConfirmPurchase to Buy. A renewal must pass CheckCanRenew, is then paid for with
 * crystals or a video, and ends in Renew. UIRushCoinInfo is a separate popup that compares the
 * coins for a win across the leagues.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The boss rush shop: three offers for coins, which can be replaced for crystals or a video.</summary>
public sealed class UIBossRushShop : SingletonPopup<UIBossRushShop>
{
    public Text txtResetTime = null!;
    public Text txtCoin = null!;
    public Text txtCrystal = null!;
    public Text txtRemainCrystal = null!;
    public Text txtRemainVideo = null!;
    public OfferGrid offers = null!;
    public Button btnClose = null!;
    public Button btnCrystal = null!;
    public Button btnVideo = null!;

    public void Show()
    {
        btnClose.OnClick.Set(Hide);
        btnCrystal.OnClick.Set(ClickRenewCrystal);
        btnVideo.OnClick.Set(ClickRenewVideo);
        GameObject.GetOrAdd<RefreshWhenUncovered>().Look = Refresh;
        Refresh();
        if (RushShop.RenewalsLeft(RushShop.ByVideo) > 0)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.RenewRushShop);
        ShowOnTop();
    }

    void Refresh()
    {
        txtCoin.Value = Number(RushState.GetBossRushCoin());
        offers.Fill([.. Enumerable.Range(0, RushShop.OfferCount).Select(OfferAt)]);
        // Count and price move together: after two of the five paid renewals, 3 are left and the
        // next one costs 15.
        int crystals = RushShop.RenewalsLeft(RushShop.ByCrystals);
        int videos = RushShop.RenewalsLeft(RushShop.ByVideo);
        txtRemainCrystal.Value = Localize("rush_remain_today", crystals, RushShop.RenewalCosts.Length);
        txtRemainVideo.Value = Localize("rush_remain_today", videos, RushShop.VideoRenewals);
        PlainPrice.Show(
            txtCrystal,
            TypeRewardAll.CRYSTAL,
            crystals > 0 ? RushShop.RenewalCost : 0,
            isOpen: crystals > 0
        );
        // Must follow PlainPrice.Show, which is given the same label.
        if (crystals == 0)
            txtCrystal.Value = "–";
        btnVideo.Dim(videos == 0);
        // A purchase can change the coins and orbs that the lobby shows as well.
        if (UIBossRush.hasInstance)
            UIBossRush.Instance.Refresh();
    }

    OfferEntry OfferAt(int place)
    {
        RushShopItem item = RushShop.On(place);
        // The handler keeps the slot, not the item, so ConfirmPurchase looks up what is on offer
        // at the moment of the tap.
        return new(
            new Prize(item.Id, item.Amount),
            [new Prize(TypeRewardAll.BOSS_RUSH_COIN, item.Cost)],
            () => ConfirmPurchase(place)
        )
        {
            IsOwned = RushShop.IsBought(place),
        };
    }

    /// <summary>
    /// Asks for confirmation only if the item is of no use yet. A new day may replace the offer while the question is
    /// open.
    /// </summary>
    void ConfirmPurchase(int place)
    {
        RushShopItem item = RushShop.On(place);
        Prize prize = new(item.Id, item.Amount);
        // A sold or too expensive offer skips the question and goes to Buy, which fails and
        // handles the message.
        if (RushShop.IsBought(place) || RushState.GetBossRushCoin() < item.Cost || Rewards.WhyUseless(item.Id) == null)
            Buy(place);
        else
            Rewards.ConfirmExchange(
                prize,
                Rewards.PurchaseQuestion(prize, new Prize(TypeRewardAll.BOSS_RUSH_COIN, item.Cost)),
                () =>
                {
                    // Records compare by value, so this holds as long as the slot has an equal
                    // item. If another one was drawn meanwhile, nothing is bought.
                    if (RushShop.On(place) == item)
                        Buy(place);
                }
            );
    }

    void Buy(int place)
    {
        if (RushShop.Buy(place) is { } rewards)
        {
            UIRewardAll.instance.Show(rewards);
            Refresh();
        }
        else if (!RushShop.IsBought(place))
        {
            // RushShop.Buy returns null for a sold offer or too few coins. The first is ruled out
            // here, so the coins are what is missing.
            ToastManager.instance.Show(Localize("rush_no_coins"));
        }
    }

    protected override void Update()
    {
        string time = Localize(
            "rush_refresh",
            EventTime.Text(TrustedTime.Instance.Now.Date.AddDays(1) - TrustedTime.Instance.Now)
        );
        if (txtResetTime.Value != time)
            txtResetTime.Value = time;
    }

    void ClickRenewCrystal()
    {
        SoundManager.PlayClick();
        // The check comes first, so that no crystals are taken when no renewal is left. The price
        // must be read before Renew, which counts the renewal and so moves on to the next price.
        if (
            !CheckCanRenew(RushShop.ByCrystals)
            || Purchase.TryPay(new Price(Crystals: RushShop.RenewalCost), PaymentPurpose.BossRush) == null
        )
            return;
        Purchase.PlaySound();
        Renew(RushShop.ByCrystals);
    }

    void ClickRenewVideo()
    {
        SoundManager.PlayClick();
        if (CheckCanRenew(RushShop.ByVideo))
            FreeGifts.Give(AfterVideo(), PlacementName.RenewRushShop);
    }

    /// <summary>
    /// Shows a message when it refuses, so call it only in answer to a tap.
    /// </summary>
    static bool CheckCanRenew(int kind)
    {
        if (RushShop.RenewalsLeft(kind) > 0)
            return true;
        ToastManager.instance.Show(Localize("clan_txt88"));
        return false;
    }

    IEnumerator AfterVideo()
    {
        // Looks again, without a message, because the last renewal may have been used since the
        // tap.
        if (RushShop.RenewalsLeft(RushShop.ByVideo) <= 0)
            yield break;
        Renew(RushShop.ByVideo);
    }

    void Renew(int kind)
    {
        // The renewal is drawn, counted and saved even if the popup has gone meanwhile; only the
        // redraw needs it.
        RushShop.Renew(kind);
        if (this.IsAlive())
            Refresh();
    }
}

/// <summary>Shows what a win at the player's level pays in each league.</summary>
public sealed class UIRushCoinInfo : SingletonPopup<UIRushCoinInfo>
{
    /// <summary>One for each league, bronze first.</summary>
    public Text[] txtCoin = [];
    public Button btnClose = null!;

    public void Show()
    {
        btnClose.OnClick.Set(Hide);
        // Index 0 is league 1. The level is the player's saved one, not the one browsed in the
        // lobby, so the amounts can differ from the reward shown there.
        for (int i = 0; i < txtCoin.Length; i++)
            txtCoin[i].Value = Number(RushBook.CoinsOf(i + 1, RushState.GetBossRushLevel()));
        ShowOnTop();
    }
}
