using System.Numerics;

namespace Vantorix.Engine;

enum SwingProperty
{
    Position,
    Rotation,
    Scale,
}

/// <summary>
/// Shakes and bounces. The target swings around its resting value and always returns to it, even when the tween is
/// stopped. A new tween on the same target ends the old one first, so that the target does not drift away.
/// </summary>
sealed class SwingTween : Tween
{
    static uint lastSeed;

    readonly Transform target;
    readonly SwingProperty property;

    /// <summary>Number of swings in the whole tween.</summary>
    readonly int swings;

    /// <summary>Gives each shake random directions of its own.</summary>
    readonly uint seed = ++lastSeed;

    /// <summary>The value to which the target returns.</summary>
    Vector2 rest;

    /// <summary>
    /// The value that the tween has set last. If the target has another one, something else has moved it.
    /// </summary>
    Vector2 lastSetValue;

    static SwingTween() => World.OnReset(static () => lastSeed = 0);

    public SwingTween(Transform target, float seconds, SwingProperty property, int swingsPerSecond)
        : base(target, seconds)
    {
        this.target = target;
        this.property = property;
        swings = Math.Max(2, (int)(swingsPerSecond * seconds));
        Ease(Engine.Ease.Linear);
    }

    /// <summary>Whether the swings become smaller.</summary>
    public bool FadesOut { get; init; } = true;

    // Only for shakes.

    /// <summary>Size of the first swing.</summary>
    public float Strength { get; init; }

    /// <summary>By how many degrees a swing can deviate from the line on which the target shakes.</summary>
    public float MaxDeviationDegrees { get; init; }

    // Only for bounces.

    /// <summary>The first swing, which always has the same direction. Null for a shake.</summary>
    public Vector2? BounceOffset { get; init; }

    /// <summary>How far the target swings to the other side, relative to the first swing.</summary>
    public float Elasticity { get; init; } = 1;

    /// <summary>The property that swings. A rotation is in X.</summary>
    Vector2 Current
    {
        get =>
            property switch
            {
                SwingProperty.Position => target.LocalPosition,
                SwingProperty.Rotation => new Vector2(target.LocalRotation, 0),
                _ => target.LocalScale,
            };
        set
        {
            lastSetValue = value;
            switch (property)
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
        Tweens.FindOther(this, other => other.Targets(target, property))?.Stop();
        rest = Current;
    }

    bool Targets(Transform transform, SwingProperty swing) => target == transform && property == swing;

    protected override void Apply(float progress)
    {
        if (progress >= 1)
        {
            Current = rest;
            return;
        }
        float swingsSoFar = progress * swings;
        int swing = (int)swingsSoFar;
        float swingProgress = swingsSoFar - swing;
        float smoothProgress = swingProgress * swingProgress * (3 - 2 * swingProgress);
        Current = rest + Vector2.Lerp(GetPeak(swing), GetPeak(swing + 1), smoothProgress);
    }

    protected override void OnStopped()
    {
        // If something else has moved the target, leave it there.
        if (Current == lastSetValue)
            Current = rest;
    }

    /// <summary>Returns how far the target is from its resting value at the end of that swing.</summary>
    Vector2 GetPeak(int swing)
    {
        if (swing <= 0 || swing >= swings)
            return Vector2.Zero;
        bool isForward = (swing & 1) == 1;
        float remainingShare = FadesOut ? 1 - (swing - 1f) / swings : 1;
        if (BounceOffset is { } offset)
            return offset * (isForward ? remainingShare : -remainingShare * Elasticity);
        Vector2 direction =
            property == SwingProperty.Rotation ? new Vector2(isForward ? 1 : -1, 0) : GetShakeDirection(swing);
        return direction * (Strength * remainingShare);
    }

    /// <summary>
    /// Returns the direction of a swing of the position. Each swing goes roughly to the opposite side of the one
    /// before.
    /// </summary>
    Vector2 GetShakeDirection(int swing)
    {
        float firstAngle = GetNoise(0) * 360;
        float deviation = (GetNoise(swing) - 0.5f) * 2 * MaxDeviationDegrees;
        return Angles.ToDirection(swing * 180 + firstAngle + deviation);
    }

    /// <summary>
    /// Returns a random number from 0 to 1, which is always the same for this tween and index. The game's own random
    /// numbers are not used, because a shake must not change what happens in a battle.
    /// </summary>
    float GetNoise(int index)
    {
        uint mix = (seed * 0x9E3779B9u) ^ ((uint)index * 0x85EBCA6Bu);
        mix = (mix ^ mix >> 15) * 0x2C1B3C6Du;
        return ((mix ^ mix >> 13) & 0xFFFFFF) / (float)0x1000000;
    }
}
