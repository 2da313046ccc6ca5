namespace Vantorix.Game;

/// <summary>A banner that zooms in over the battle and fades out again, each time it is shown.</summary>
public sealed class Banner : Component
{
    const float FadeInSeconds = 0.35f;
    const float FadeOutSeconds = 0.35f;

    /// <summary>Seconds until its owner hides it.</summary>
    public float VisibleSeconds = 2;

    protected override void OnEnable()
    {
        ControlGroup group = GameObject.GetOrAdd<ControlGroup>();
        Tweens.StopAll(this);
        Tweens.StopAll(group);
        group.Alpha = 0;
        group.TweenAlpha(1, FadeInSeconds);
        group.TweenAlpha(0, FadeOutSeconds).Delay(VisibleSeconds - FadeOutSeconds);
        Tween.Value(1.35f, 1, FadeInSeconds, SetScale, this).Ease(Ease.OutCubic);
        Tween.Value(1, 0.92f, FadeOutSeconds, SetScale, this).Delay(VisibleSeconds - FadeOutSeconds).Ease(Ease.InQuad);
    }

    void SetScale(float scale) => Transform.LocalScale = new Vector2(scale);
}
