/*
 * Fills one calendar cell with a day's gift and pops its icon in. DailyGiftPopup calls ShowDay
 * before MarkReceived, because ShowDay hides both received marks, and switches DoubledMark itself.
 */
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

    /// <param name="index">The day, counted from 0.</param>
    public void ShowDay(int index)
    {
        int day = index + 1;
        (RewardType id, int amount) = DailyGifts.GetGift(day);
        Icon.Sprite = Rewards.FindIcon(id);
        TooltipTarget.Attach(GameObject, id);
        DayText.Value = Localize("title_day", day);
        AmountText.Value = Rewards.FormatAmount(id, amount, "");
        ReceivedMark.SetActive(false);
        ReceivedCover.SetActive(false);
        Icon.Transform.LocalScale = Vector2.Zero;
        // The delay grows with the index, so the icons appear in sequence: day 1 starts after 0.12
        // seconds, day 28 after 0.498.
        Icon.Transform.TweenScale(1, 0.3f).Delay(0.12f + 0.014f * index).Ease(Ease.OutBack).RunWhilePaused();
    }

    public void MarkReceived()
    {
        ReceivedCover.SetActive(true);
        ReceivedMark.SetActive(true);
    }
}
