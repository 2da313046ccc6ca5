namespace Vantorix.Game;

/// <summary>
/// Shows something that is upgraded level by level: its level, its effect, and a button with the price of the next
/// level.
/// </summary>
public class LevelUpCard : Component
{
    public Button Button = null!;
    public PriceTag Price = null!;
    public Text LevelText = null!;
    public Text EffectText = null!;
    public Text SavingsText = null!;
    public Image LevelFillImage = null!;
    public Image NextLevelFillImage = null!;
    public GameObject MaxLevelMark = null!;

    /// <param name="nextPrice">The price of the next level, or null at the highest one.</param>
    public void Show(int level, int maxLevel, string effect, Price? nextPrice)
    {
        LevelText.Value = $"{level}<color=#8FA9CC>/{maxLevel}</color>";
        EffectText.Value = effect;
        LevelFillImage.TweenFill((float)level / maxLevel, 0.35f);
        NextLevelFillImage.Fill = Math.Min(1, (level + 1f) / maxLevel);
        MaxLevelMark.SetActive(nextPrice == null);
        Button.GameObject.SetActive(nextPrice != null);
        if (nextPrice is not { } price)
            return;
        Price.Show(price);
        ShowSavings(SavingsGoal.DescribeSavingsAfterPayment(price));
    }

    /// <summary>Shows what the payment would leave of the player's savings. The price moves up to make room.</summary>
    void ShowSavings(string? savings)
    {
        const float RaisedPriceY = 14;
        SavingsText.GameObject.SetActive(savings != null);
        SavingsText.Value = savings ?? "";
        Price.Get<UIRect>()!.AnchoredPosition = new(0, savings != null ? RaisedPriceY : 0);
    }
}
