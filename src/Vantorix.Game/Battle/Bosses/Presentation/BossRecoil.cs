namespace Vantorix.Game;

/// <summary>Shows the recoil when a boss fires: its body is pushed back, and the light behind it flares.</summary>
public sealed class BossRecoil : Component
{
    const float Distance = 0.07f;
    const float Seconds = 0.22f;

    /// <summary>Size of the light at the moment when the boss fires, relative to its normal size.</summary>
    const float FlareScale = 1.07f;

    /// <summary>What is pushed back.</summary>
    public Transform Body = null!;

    /// <summary>The light behind the boss.</summary>
    public Transform Light = null!;

    Tween? kickTween;

    /// <summary>Shows the recoil of an ordinary volley.</summary>
    public void Show()
    {
        // Do not interrupt a stronger kick.
        if (MathF.Abs(Body.LocalPosition.Y) < Distance / 2)
            Kick(from: Distance, to: 0, Seconds);
        Tweens.StopAll(Light.GameObject);
        Light.LocalScale = new Vector2(FlareScale);
        Light.TweenScale(1, Seconds * 2).Ease(Ease.OutQuad);
    }

    /// <summary>Moves the body to one vertical offset and eases it to another.</summary>
    public void Kick(float from, float to, float seconds)
    {
        kickTween?.Stop();
        Body.LocalPosition = Body.LocalPosition with { Y = from };
        kickTween = Body.TweenLocalY(to, seconds);
    }

    /// <summary>Lets the light shrink to nothing.</summary>
    public void ShrinkLight(float seconds)
    {
        Tweens.StopAll(Light.GameObject);
        Light.TweenScale(0, seconds).Ease(Ease.InQuad);
    }
}
