namespace Vantorix.Engine;

public enum Ease
{
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
}

/// <summary>Easing functions. They start at 0 and end at 1, and some overshoot.</summary>
public static class Easing
{
    const float Overshoot = 1.70158f;

    public static float At(Ease ease, float t)
    {
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        return ease switch
        {
            Ease.Linear => t,
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InQuad => t * t,
            Ease.OutQuad => Out(t, 2),
            Ease.InOutQuad => InOut(t, Ease.InQuad),
            Ease.InCubic => t * t * t,
            Ease.OutCubic => Out(t, 3),
            Ease.InOutCubic => InOut(t, Ease.InCubic),
            Ease.InQuart => t * t * t * t,
            Ease.OutQuart => Out(t, 4),
            Ease.InOutQuart => InOut(t, Ease.InQuart),
            Ease.InQuint => t * t * t * t * t,
            Ease.OutQuint => Out(t, 5),
            Ease.InOutQuint => InOut(t, Ease.InQuint),
            Ease.InExpo => MathF.Pow(2, 10 * (t - 1)),
            Ease.OutExpo => 1 - MathF.Pow(2, -10 * t),
            Ease.InOutExpo => InOut(t, Ease.InExpo),
            Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
            Ease.OutCirc => 1 - At(Ease.InCirc, 1 - t),
            Ease.InOutCirc => InOut(t, Ease.InCirc),
            Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
            Ease.OutBack => 1 - At(Ease.InBack, 1 - t),
            Ease.InOutBack => InOut(t, Ease.InBack),
            Ease.InElastic => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * (MathF.Tau / 0.3f)),
            Ease.OutElastic => 1 - At(Ease.InElastic, 1 - t),
            Ease.InOutElastic => InOut(t, Ease.InElastic),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => InOut(t, Ease.InBounce),
            _ => t,
        };
    }

    static float Out(float t, int power) => 1 - MathF.Pow(1 - t, power);

    /// <summary>Uses the easing function for the first half, and its mirror image for the second.</summary>
    static float InOut(float t, Ease easeIn) => t < 0.5f ? At(easeIn, t * 2) / 2 : 1 - At(easeIn, 2 - t * 2) / 2;

    static float Bounce(float t) =>
        t switch
        {
            < 1 / 2.75f => Arc(t, 0, 0),
            < 2 / 2.75f => Arc(t, 1.5f, 0.75f),
            < 2.5f / 2.75f => Arc(t, 2.25f, 0.9375f),
            _ => Arc(t, 2.625f, 0.984375f),
        };

    static float Arc(float t, float middle, float floor) =>
        7.5625f * (t - middle / 2.75f) * (t - middle / 2.75f) + floor;
}
