namespace Vantorix.Game;

/// <summary>Letters or a picture that pulse for as long as they are shown.</summary>
public sealed class Blink : Component
{
    const float Dim = 0.35f;

    public float seconds = 0.32f;

    protected override void OnEnable()
    {
        ITinted shown = Get<ITinted>()!;
        Tweens.KillAll(shown);
        shown.Color = shown.Color with { A = 1 };
        shown.TweenAlpha(Dim, seconds).Loops(-1, pingPong: true).Ease(Ease.InOutSine);
    }
}
