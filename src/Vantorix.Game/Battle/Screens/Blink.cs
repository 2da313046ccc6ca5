namespace Vantorix.Game;

/// <summary>Letters that pulse for as long as they are shown.</summary>
public sealed class Blink : Component
{
    const float Dim = 0.35f, Seconds = 0.32f;

    protected override void OnEnable()
    {
        Text text = Get<Text>()!;
        Tweens.KillAll(text);
        text.Color = text.Color with { A = 1 };
        text.TweenAlpha(Dim, Seconds).Loops(-1, pingPong: true).Ease(Ease.InOutSine);
    }
}
