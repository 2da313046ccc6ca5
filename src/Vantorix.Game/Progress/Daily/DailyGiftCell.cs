namespace Vantorix.Game;

/// <summary>One day of the calendar.</summary>
public class DailyGiftCell : Component
{
    public Image back = null!, icon = null!;
    public Text day = null!, amount = null!;
    public GameObject received = null!, cover = null!, doubled = null!, glow = null!;
    public Button button = null!;

    public void Fill(int index)
    {
        (TypeRewardAll id, int count) = DailyGifts.GiftOf(index + 1);
        icon.Sprite = Rewards.Icon(id);
        day.Value = Say("title_day", index + 1);
        amount.Value = Rewards.AmountText(id, count, "");
        button.Enabled = false;
        foreach (GameObject part in new[] { received, cover, glow })
            part.SetActive(false);
        icon.Transform.LocalScale = Vector2.Zero;
        icon.Transform.TweenScale(1, 0.3f).Delay(0.12f + 0.014f * index).Ease(Ease.OutBack).Unscaled();
    }

    public void Cover()
    {
        cover.SetActive(true);
        received.SetActive(true);
    }

    /// <summary>Today: it breathes until it is taken.</summary>
    public void Invite()
    {
        button.Enabled = true;
        back.Sprite = Sprite.Load("ui/panel-card-selected");
        glow.SetActive(true);
        Tweens.KillAll(icon.GameObject);
        icon.Transform.LocalScale = Vector2.One;
        icon.Transform.TweenScale(1.14f, 0.5f).Ease(Ease.InOutSine).Loops(-1, pingPong: true).Unscaled();
        glow.Get<Image>()!.TweenAlpha(0.35f, 0.5f).Ease(Ease.InOutSine).Loops(-1, pingPong: true).Unscaled();
    }

    public void Receive()
    {
        button.Enabled = false;
        Tweens.KillAll(icon.GameObject);
        Tweens.KillAll(glow);
        glow.SetActive(false);
        icon.Transform.LocalScale = Vector2.One;
        received.SetActive(true);
        received.Transform.LocalScale = new Vector2(2);
        received.Transform.TweenScale(1, 0.25f).Ease(Ease.InQuad).Unscaled();
    }
}
