namespace Vantorix.Game;

/// <summary>A day in the calendar of daily gifts.</summary>
public class DailyGiftCell : Component
{
    public Image Icon = null!;
    public Text DayText = null!;
    public Text AmountText = null!;
    public GameObject ReceivedMark = null!;
    public GameObject ReceivedCover = null!;
    public GameObject DoubledMark = null!;

    public void ShowDay(int index)
    {
        (RewardType id, int count) = DailyGifts.GiftOf(index + 1);
        Icon.Sprite = Rewards.Icon(id);
        TooltipTarget.Attach(GameObject, id);
        DayText.Value = Localize("title_day", index + 1);
        AmountText.Value = Rewards.AmountText(id, count, "");
        foreach (GameObject part in new[] { ReceivedMark, ReceivedCover })
            part.SetActive(false);
        Icon.Transform.LocalScale = Vector2.Zero;
        Icon.Transform.TweenScale(1, 0.3f).Delay(0.12f + 0.014f * index).Ease(Ease.OutBack).RunWhilePaused();
    }

    public void MarkReceived()
    {
        ReceivedCover.SetActive(true);
        ReceivedMark.SetActive(true);
    }
}
