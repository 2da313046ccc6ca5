using System.Numerics;

namespace Vantorix.Engine;

enum SwingProperty
{
    Position,
    Rotation,
    Scale,
}

/// <summary>
/// Shakes and punches. The target swings around its resting value and always returns to it, even when the tween is
/// killed. A new tween on the same target ends the old one first, so that the target does not drift away.
/// </summary>
sealed class SwingTween : Tween
{
    static uint lastSeed;

    readonly Transform target;
    readonly SwingProperty kind;
    readonly int swings;
    readonly uint seed = ++lastSeed;
    Vector2 rest;

    /// <summary>The last value that this tween has set.</summary>
    Vector2 lastSetValue;

    public SwingTween(Transform target, float seconds, SwingProperty kind, int vibrato)
        : base(target, seconds)
    {
        this.target = target;
        this.kind = kind;
        swings = Math.Max(2, (int)(vibrato * seconds));
        Ease(Engine.Ease.Linear);
    }

    public float Strength { get; init; }
    public float Randomness { get; init; }
    public bool Fade { get; init; } = true;
    public Vector2? BounceOffset { get; init; }
    public float Elasticity { get; init; } = 1;

    Vector2 Current
    {
        get =>
            kind switch
            {
                SwingProperty.Position => target.LocalPosition,
                SwingProperty.Rotation => new Vector2(target.LocalRotation, 0),
                _ => target.LocalScale,
            };
        set
        {
            lastSetValue = value;
            switch (kind)
            {
                case SwingProperty.Position:
                    target.LocalPosition = value;
                    break;
                case SwingProperty.Rotation:
                    target.LocalRotation = value.X;
                    break;
                default:
                    target.LocalScale = value;
                    break;
            }
        }
    }

    protected override void Begin()
    {
        Tweens.FindOther(this, other => other.Targets(target, kind))?.Stop();
        rest = Current;
    }

    bool Targets(Transform transform, SwingProperty swing) => target == transform && kind == swing;

    protected override void Apply(float progress)
    {
        if (progress >= 1)
        {
            Current = rest;
            return;
        }
        float position = progress * swings;
        int swing = (int)position;
        float t = position - swing;
        float smoothT = t * t * (3 - 2 * t);
        Current = rest + Vector2.Lerp(Peak(swing), Peak(swing + 1), smoothT);
    }

    protected override void OnStopped()
    {
        // If something else has moved the target, leave it there.
        if (Current == lastSetValue)
            Current = rest;
    }

    /// <summary>Returns how far the target is from its resting value at the end of that swing.</summary>
    Vector2 Peak(int swing)
    {
        if (swing <= 0 || swing >= swings)
            return Vector2.Zero;
        bool isForward = (swing & 1) == 1;
        float remaining = Fade ? 1 - (swing - 1f) / swings : 1;
        if (BounceOffset is { } punch)
            return punch * (isForward ? remaining : -remaining * Elasticity);
        if (kind == SwingProperty.Rotation)
            return new Vector2(isForward ? 1 : -1, 0) * (Strength * remaining);
        float angle = swing * 180 + Noise(0) * 360 + (Noise(swing) - 0.5f) * 2 * Randomness;
        return Angles.Direction(angle) * (Strength * remaining);
    }

    /// <summary>
    /// Uses its own random numbers, so that a shake does not change the reproducible ones of the game.
    /// </summary>
    float Noise(int index)
    {
        uint mix = (seed * 0x9E3779B9u) ^ ((uint)index * 0x85EBCA6Bu);
        mix = (mix ^ mix >> 15) * 0x2C1B3C6Du;
        return ((mix ^ mix >> 13) & 0xFFFFFF) / (float)0x1000000;
    }
}
