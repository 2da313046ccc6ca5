namespace Vantorix.Game;

/// <summary>
/// Shows something that is upgraded level by level: its level, its effect, and a button with the price of the next
/// level.
/// </summary>
public class RaiseCard : Component
{
    public Button button = null!;
    public PriceTag price = null!;
    public Text txtLevel = null!;
    public Text txtEffect = null!;
    public Text txtSavings = null!;
    public Image imgFill = null!;
    public Image imgUp = null!;
    public GameObject maxed = null!;

    /// <summary>Without a price, the highest level is reached.</summary>
    public void Show(int level, int maxLevel, string effect, Price? next)
    {
        txtLevel.Value = $"{level}<color=#8FA9CC>/{maxLevel}</color>";
        txtEffect.Value = effect;
        imgFill.TweenFill((float)level / maxLevel, 0.35f);
        imgUp.Fill = Math.Min(1, (level + 1f) / maxLevel);
        maxed.SetActive(next == null);
        button.GameObject.SetActive(next != null);
        if (next is not { } cost)
            return;
        price.Show(cost);
        ShowSavings(SavingGoal.TextAfterPayment(cost));
    }

    /// <summary>Shows what the payment would leave of the player's savings. The price moves up to make room.</summary>
    void ShowSavings(string? left)
    {
        const float Up = 14;
        txtSavings.GameObject.SetActive(left != null);
        txtSavings.Value = left ?? "";
        price.Get<UIRect>()!.AnchoredPosition = new(0, left != null ? Up : 0);
    }
}
