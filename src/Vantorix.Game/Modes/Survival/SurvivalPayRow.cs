namespace Vantorix.Game;

/// <summary>Buttons for the ways to pay for the next race. The price is only taken when the race starts.</summary>
public sealed class SurvivalPayRow : Component
{
    public Button FreeButton = null!;
    public Button CrystalButton = null!;
    public Button GoldButton = null!;
    public Button FreeRewardButton = null!;
    public Text CrystalPriceText = null!;
    public Text GoldPriceText = null!;

    Action<SurvivalPrice> onChosen = null!;

    public void Show(Action<SurvivalPrice> onChosen)
    {
        this.onChosen = onChosen;
        SurvivalPricing pricing = SurvivalPricing.GetForToday();
        int crystals = pricing.GetCrystalPrice();
        int gold = pricing.GetGoldPrice();
        FreeButton.GameObject.SetActive(crystals == 0);
        CrystalButton.GameObject.SetActive(crystals > 0);
        GoldButton.GameObject.SetActive(gold > 0);
        FreeRewardButton.GameObject.SetActive(pricing.CanTakeFreeReward() && FreeRewards.AreEnabled());
        PlainPrice.Show(CrystalPriceText, RewardType.Crystal, crystals);
        PlainPrice.Show(GoldPriceText, RewardType.Gold, gold);
        // Ignore accidental clicks on these buttons. They show no price, but the race takes energy when it starts.
        FreeButton.GuardedAction = "race";
        FreeRewardButton.GuardedAction = "race";
        FreeButton.Clicked.SetOnlyListener(() => ChooseIfAffordable(SurvivalPrice.Free));
        CrystalButton.Clicked.SetOnlyListener(() => ChooseIfAffordable(new(RewardType.Crystal, crystals)));
        GoldButton.Clicked.SetOnlyListener(() => ChooseIfAffordable(new(RewardType.Gold, gold)));
        FreeRewardButton.Clicked.SetOnlyListener(TakeFreeReward);
    }

    void TakeFreeReward()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(JoinWithFreeReward(), FreeRewardPlace.Survival);
    }

    /// <summary>A routine like all free rewards, although it does not wait for anything.</summary>
    System.Collections.IEnumerator JoinWithFreeReward()
    {
        SurvivalPricing.MakeNextRaceFree();
        onChosen(SurvivalPrice.Free);
        yield break;
    }

    void ChooseIfAffordable(SurvivalPrice price)
    {
        SoundManager.PlayClick();
        if (price.CanPay)
            onChosen(price);
        else if (price.Currency == RewardType.Gold)
            PurchasePopup.OfferMissingGold(price.Amount);
        else
            PurchasePopup.OfferMissingCrystals(price.Amount);
    }
}
