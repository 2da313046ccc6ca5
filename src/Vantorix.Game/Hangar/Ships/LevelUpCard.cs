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

    /// <summary>Without a price, the highest level is reached.</summary>
    public void Show(int level, int maxLevel, string effect, Price? next)
    {
        LevelText.Value = $"{level}<color=#8FA9CC>/{maxLevel}</color>";
        EffectText.Value = effect;
        LevelFillImage.TweenFill((float)level / maxLevel, 0.35f);
        NextLevelFillImage.Fill = Math.Min(1, (level + 1f) / maxLevel);
        MaxLevelMark.SetActive(next == null);
        Button.GameObject.SetActive(next != null);
        if (next is not { } cost)
            return;
        Price.Show(cost);
        ShowSavings(SavingGoal.TextAfterPayment(cost));
    }

    /// <summary>Shows what the payment would leave of the player's savings. The price moves up to make room.</summary>
    void ShowSavings(string? left)
    {
        const float Up = 14;
        SavingsText.GameObject.SetActive(left != null);
        SavingsText.Value = left ?? "";
        Price.Get<UIRect>()!.AnchoredPosition = new(0, left != null ? Up : 0);
    }
}
