namespace Vantorix.Game;

/// <summary>Makes a text or an image pulse while it is shown.</summary>
public sealed class Blink : Component
{
    const float DimmedAlpha = 0.35f;

    public float FadeSeconds = 0.32f;

    protected override void OnEnable()
    {
        ITinted target = Get<ITinted>()!;
        Tweens.StopAll(target);
        target.Color = target.Color with { A = 1 };
        target.TweenAlpha(DimmedAlpha, FadeSeconds).Loops(-1, pingPong: true).Ease(Ease.InOutSine);
    }
}
