namespace Vantorix.Game;

/// <summary>Buttons for the ways to pay for the next race. The price is only taken when the race starts.</summary>
public sealed class SurvivalPayRow : Component
{
    public Button free = null!;
    public Button crystals = null!;
    public Button gold = null!;
    public Button video = null!;
    public Text txtCrystals = null!;
    public Text txtGold = null!;

    Action<SurvivalPrice> onChosen = null!;

    public void Show(Action<SurvivalPrice> chosen)
    {
        this.onChosen = chosen;
        SurvivalJoinCost cost = new();
        int price = cost.GetBetAmount();
        int second = cost.GetSecondChoiceBet();
        free.GameObject.SetActive(price == 0);
        crystals.GameObject.SetActive(price > 0);
        gold.GameObject.SetActive(second > 0);
        video.GameObject.SetActive(cost.IsSecondChoiceWatchVideo() && FreeGifts.AreOpen());
        PlainPrice.Show(txtCrystals, TypeRewardAll.CRYSTAL, price);
        PlainPrice.Show(txtGold, TypeRewardAll.GOLD, second);
        // These buttons show no price, but the race takes energy when it starts.
        free.GuardedAction = video.GuardedAction = "race";
        free.OnClick.Set(() => Choose(SurvivalPrice.Free));
        crystals.OnClick.Set(() => Choose(new(TypeRewardAll.CRYSTAL, price)));
        gold.OnClick.Set(() => Choose(new(TypeRewardAll.GOLD, second)));
        video.OnClick.Set(Watch);
    }

    void Watch()
    {
        SoundManager.PlayClick();
        FreeGifts.Give(FlyAfterVideo(), PlacementName.Survival);
    }

    System.Collections.IEnumerator FlyAfterVideo()
    {
        SurvivalJoinCost.WatchVideo();
        onChosen(SurvivalPrice.Free);
        yield break;
    }

    void Choose(SurvivalPrice price)
    {
        SoundManager.PlayClick();
        if (price.CanPay)
            onChosen(price);
        else if (price.Currency == TypeRewardAll.GOLD)
            UIDialogBuyItem.CallShowGoldEnough(price.Amount);
        else
            UIDialogBuyItem.ShowNotEnoughCrystal(price.Amount);
    }
}
