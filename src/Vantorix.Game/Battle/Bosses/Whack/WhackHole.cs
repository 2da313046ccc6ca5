namespace Vantorix.Game;

/// <summary>
/// A hole of the minigame <see cref="WhackGame"/>. It opens for a few seconds and shows an item, which the ship can
/// collect until the hole closes again.
/// </summary>
public class WhackHole : Component
{
    /// <summary>Scale of a part that is not shown. With 0, positions below the part would be undefined.</summary>
    const float HiddenScale = 0.001f;
    const float ScaleSeconds = 0.3f;

    public WhackItem Item = null!;

    /// <summary>What the hole looks like while it is open.</summary>
    public Transform OpenEffect = null!;
    public Transform ClosedEffect = null!;

    /// <summary>Scale of the effects while they are shown.</summary>
    public float FullSize = 0.35f;

    float secondsToClose = -1;

    public bool IsOpen { get; private set; }

    static WhackGame? Game => WhackGame.Instance;

    public void GlideTo(Vector2 position, float seconds)
    {
        Tweens.StopAll(GameObject);
        Transform.TweenPosition(position, seconds).Ease(Ease.InOutCubic);
        Close();
    }

    /// <summary>Opens the hole for some seconds. It then closes by itself.</summary>
    public void Open(HoleContent content, float seconds)
    {
        IsOpen = true;
        Item.ShowItem(content);
        Item.GameObject.SetActive(true);
        ScalePart(Item.Transform, 1, 1.5f * ScaleSeconds, Ease.OutElastic);
        ScalePart(OpenEffect, FullSize, 1.5f * ScaleSeconds, Ease.OutElastic);
        ScalePart(ClosedEffect, HiddenScale, ScaleSeconds, Ease.InOutQuad);
        secondsToClose = seconds;
    }

    public void Close()
    {
        IsOpen = false;
        secondsToClose = -1;
        ScalePart(Item.Transform, HiddenScale, ScaleSeconds, Ease.InOutQuad)
            .OnComplete(() => Item.GameObject.SetActive(false));
        ScalePart(OpenEffect, HiddenScale, ScaleSeconds, Ease.InOutQuad).OnComplete(() => Game?.OpenHoles.Remove(this));
        ScalePart(ClosedEffect, FullSize, ScaleSeconds, Ease.InOutQuad);
    }

    static Tween ScalePart(Transform part, float size, float seconds, Ease ease)
    {
        Tweens.StopAll(part.GameObject);
        return part.TweenScale(size, seconds).Ease(ease);
    }

    protected override void Update()
    {
        if (secondsToClose <= 0)
            return;
        secondsToClose -= Time.Delta;
        if (secondsToClose > 0)
            return;
        bool hasMissedPoints = !Item.IsTaken && Item.Content.Score > 0;
        if (hasMissedPoints)
            Game?.EndCombo(Transform.Position);
        Close();
    }

    protected override void OnDisable() => secondsToClose = -1;
}
