namespace Vantorix.Game;

/// <summary>A day in the calendar of daily gifts.</summary>
public class DailyGiftCell : Component
{
    public Image icon = null!;
    public Text day = null!;
    public Text amount = null!;
    public GameObject received = null!;
    public GameObject cover = null!;
    public GameObject doubled = null!;

    public void Fill(int index)
    {
        (TypeRewardAll id, int count) = DailyGifts.GiftOf(index + 1);
        icon.Sprite = Rewards.Icon(id);
        TooltipTarget.Attach(GameObject, id);
        day.Value = Localize("title_day", index + 1);
        amount.Value = Rewards.AmountText(id, count, "");
        foreach (GameObject part in new[] { received, cover })
            part.SetActive(false);
        icon.Transform.LocalScale = Vector2.Zero;
        icon.Transform.TweenScale(1, 0.3f).Delay(0.12f + 0.014f * index).Ease(Ease.OutBack).Unscaled();
    }

    public void MarkReceived()
    {
        cover.SetActive(true);
        received.SetActive(true);
    }
}
