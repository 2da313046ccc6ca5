namespace Vantorix.Game;

/// <summary>What stands in for a video: a short card that can not be skipped.</summary>
public class UIVideoCard : SingletonPopup<UIVideoCard>
{
    const float Seconds = 3;

    public Image ring = null!;
    public Text txtSeconds = null!;

    Action? watched;

    public void Show(PlacementName placement, Action watched)
    {
        this.watched = watched;
        Show(null, true, null);
        Tween.Value(Seconds, 0, Seconds, ShowLeft, GameObject).Ease(Ease.Linear).Unscaled().OnComplete(End);
    }

    void ShowLeft(float left)
    {
        ring.Fill = 1 - left / Seconds;
        txtSeconds.Value = MathF.Ceiling(left).ToString("0");
    }

    void End()
    {
        Action? then = watched;
        watched = null;
        Hide(then);
    }

    /// <summary>The back key waits, too.</summary>
    public override void Hide()
    {
        if (watched == null)
            base.Hide();
    }
}
