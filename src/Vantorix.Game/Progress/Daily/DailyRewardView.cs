namespace Vantorix.Game;

/// <summary>A day in a series of daily rewards.</summary>
[AvailableForTemplates]
public class DailyRewardView : Component
{
    public GameObject? ReceivedMark;
    public Image? ItemImage;
    public Text? AmountText;
}
