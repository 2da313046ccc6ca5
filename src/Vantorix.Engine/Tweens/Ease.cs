namespace Vantorix.Engine;

/// <summary>How a tween speeds up at the start of its way (In), slows down at the end (Out), or both.</summary>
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
    /// <summary>Makes the Back functions go 10 % too far.</summary>
    const float Overshoot = 1.70158f;

    /// <summary>Duration of one swing of the Elastic functions.</summary>
    const float ElasticPeriod = 0.3f;

    /// <summary>
    /// A quarter of a swing after the end, so that the last swing reaches its peak exactly at the end.
    /// </summary>
    const float ElasticZero = 1.075f;

    /// <summary>Returns the value at a progress of 0 to 1.</summary>
    public static float Evaluate(Ease ease, float t)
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
            Ease.OutCirc => 1 - Evaluate(Ease.InCirc, 1 - t),
            Ease.InOutCirc => InOut(t, Ease.InCirc),
            Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
            Ease.OutBack => 1 - Evaluate(Ease.InBack, 1 - t),
            Ease.InOutBack => InOut(t, Ease.InBack),
            Ease.InElastic => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - ElasticZero) * (MathF.Tau / ElasticPeriod)),
            Ease.OutElastic => 1 - Evaluate(Ease.InElastic, 1 - t),
            Ease.InOutElastic => InOut(t, Ease.InElastic),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => InOut(t, Ease.InBounce),
            _ => t,
        };
    }

    /// <summary>The mirror image of t to the given power.</summary>
    static float Out(float t, int power) => 1 - MathF.Pow(1 - t, power);

    /// <summary>Uses the easing function for the first half, and its mirror image for the second.</summary>
    static float InOut(float t, Ease easeIn) =>
        t < 0.5f ? Evaluate(easeIn, t * 2) / 2 : 1 - Evaluate(easeIn, 2 - t * 2) / 2;

    /// <summary>A ball that falls to the floor at 1 and bounces three times, each time lower.</summary>
    static float Bounce(float t) =>
        t switch
        {
            < 1 / 2.75f => Arc(t, middle: 0, lowest: 0),
            < 2 / 2.75f => Arc(t, middle: 1.5f, lowest: 0.75f),
            < 2.5f / 2.75f => Arc(t, middle: 2.25f, lowest: 0.9375f),
            _ => Arc(t, middle: 2.625f, lowest: 0.984375f),
        };

    /// <summary>
    /// One of the parabolas of a bounce. They all have the same shape, as under gravity. The middle is in 2.75ths of
    /// the whole time.
    /// </summary>
    static float Arc(float t, float middle, float lowest) =>
        7.5625f * (t - middle / 2.75f) * (t - middle / 2.75f) + lowest;
}
