namespace Vantorix.Game;

/// <summary>A banner that zooms in over the battle and fades out again, each time it is shown.</summary>
public sealed class Banner : Component
{
    const float In = 0.35f;
    const float Out = 0.35f;

    /// <summary>Seconds until its owner hides it.</summary>
    public float seconds = 2;

    protected override void OnEnable()
    {
        CanvasGroup group = GameObject.GetOrAdd<CanvasGroup>();
        Tweens.KillAll(this);
        Tweens.KillAll(group);
        group.Alpha = 0;
        group.TweenAlpha(1, In);
        group.TweenAlpha(0, Out).Delay(seconds - Out);
        Tween.Value(1.35f, 1, In, Scale, this).Ease(Ease.OutCubic);
        Tween.Value(1, 0.92f, Out, Scale, this).Delay(seconds - Out).Ease(Ease.InQuad);
    }

    void Scale(float scale) => Transform.LocalScale = new Vector2(scale);
}
