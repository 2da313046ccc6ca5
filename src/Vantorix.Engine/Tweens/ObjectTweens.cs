using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Tweens for transforms, lines and anything with a colour. Each one consists of a function that reads the present
/// value and one that sets a new value. A value has up to four numbers, packed into a Vector4.
/// </summary>
public static class ObjectTweens
{
    static Vector4 Pack(Vector2 value) => new(value, 0, 0);

    static Vector4 Pack(float value) => new(value, 0, 0, 0);

    static Vector2 ToVector2(Vector4 packed) => new(packed.X, packed.Y);

    static ValueTween<T> Tween<T>(
        T target,
        float seconds,
        Func<T, Vector4> get,
        Action<T, Vector4> set,
        Vector4 to,
        bool shortestTurn = false
    ) => new(target, owner: target, seconds, get, set, to) { ShortestTurn = shortestTurn };

    public static Tween TweenPosition(this Transform target, Vector2 to, float seconds) =>
        Tween(target, seconds, static t => Pack(t.Position), static (t, v) => t.Position = ToVector2(v), Pack(to));

    public static Tween TweenLocalPosition(this Transform target, Vector2 to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.LocalPosition),
            static (t, v) => t.LocalPosition = ToVector2(v),
            Pack(to)
        );

    public static Tween TweenX(this Transform target, float to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.Position.X),
            static (t, v) => t.Position = t.Position with { X = v.X },
            Pack(to)
        );

    public static Tween TweenY(this Transform target, float to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.Position.Y),
            static (t, v) => t.Position = t.Position with { Y = v.X },
            Pack(to)
        );

    public static Tween TweenLocalX(this Transform target, float to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.LocalPosition.X),
            static (t, v) => t.LocalPosition = t.LocalPosition with { X = v.X },
            Pack(to)
        );

    public static Tween TweenLocalY(this Transform target, float to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.LocalPosition.Y),
            static (t, v) => t.LocalPosition = t.LocalPosition with { Y = v.X },
            Pack(to)
        );

    public static Tween TweenScale(this Transform target, Vector2 to, float seconds) =>
        Tween(target, seconds, static t => Pack(t.LocalScale), static (t, v) => t.LocalScale = ToVector2(v), Pack(to));

    public static Tween TweenScale(this Transform target, float to, float seconds) =>
        target.TweenScale(new Vector2(to), seconds);

    /// <summary>
    /// Turns the shorter way round. Without <paramref name="shortest"/>, turns exactly to that angle: from 0 to 720 is
    /// two full turns.
    /// </summary>
    public static Tween TweenRotation(this Transform target, float to, float seconds, bool shortest = true) =>
        Tween(target, seconds, static t => Pack(t.Rotation), static (t, v) => t.Rotation = v.X, Pack(to), shortest);

    public static Tween TweenLocalRotation(this Transform target, float to, float seconds, bool shortest = true) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.LocalRotation),
            static (t, v) => t.LocalRotation = v.X,
            Pack(to),
            shortest
        );

    public static Tween TweenColor(this ITinted target, Color to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => t.Color.ToVector(),
            static (t, v) => t.Color = Color.FromVector(v),
            to.ToVector()
        );

    public static Tween TweenAlpha(this ITinted target, float to, float seconds) =>
        Tween(
            target,
            seconds,
            static t => Pack(t.Color.A),
            static (t, v) => t.Color = t.Color.WithAlpha(v.X),
            Pack(to)
        );

    public static Tween TweenWidth(this LineRenderer line, float to, float seconds) =>
        Tween(line, seconds, static l => Pack(l.WidthFactor), static (l, v) => l.WidthFactor = v.X, Pack(to));

    /// <summary>Moves the target from its current position through all points, at a constant speed.</summary>
    /// <param name="facesForward">Whether the target turns in the direction in which it moves.</param>
    public static Tween TweenPath(
        this Transform target,
        Vector2[] points,
        float seconds,
        PathKind kind = PathKind.Smooth,
        bool facesForward = false
    ) => new PathTween(target, points, seconds, kind, facesForward);

    /// <summary>Moves the target to a position in one or more arcs.</summary>
    public static Tween TweenJump(this Transform target, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(target, to, height, jumps, seconds, local: false);

    public static Tween TweenLocalJump(this Transform target, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(target, to, height, jumps, seconds, local: true);

    /// <summary>Swings the target in random directions and back to where it was.</summary>
    /// <param name="maxDeviationDegrees">
    /// By how many degrees a swing can deviate from the line on which it shakes.
    /// </param>
    public static Tween ShakePosition(
        this Transform target,
        float seconds,
        float strength,
        int swingsPerSecond = 10,
        float maxDeviationDegrees = 90,
        bool fade = true
    ) =>
        new SwingTween(target, seconds, SwingProperty.Position, swingsPerSecond)
        {
            Strength = strength,
            MaxDeviationDegrees = maxDeviationDegrees,
            FadesOut = fade,
        };

    public static Tween ShakeRotation(
        this Transform target,
        float seconds,
        float strength,
        int swingsPerSecond = 10,
        float maxDeviationDegrees = 90,
        bool fade = true
    ) =>
        new SwingTween(target, seconds, SwingProperty.Rotation, swingsPerSecond)
        {
            Strength = strength,
            MaxDeviationDegrees = maxDeviationDegrees,
            FadesOut = fade,
        };

    /// <summary>
    /// Pushes the target in one direction, from which it swings back until it comes to rest.
    /// </summary>
    /// <param name="elasticity">How far it swings to the other side, relative to the push.</param>
    public static Tween BounceScale(
        this Transform target,
        Vector2 by,
        float seconds,
        int swingsPerSecond = 10,
        float elasticity = 1
    ) =>
        new SwingTween(target, seconds, SwingProperty.Scale, swingsPerSecond)
        {
            BounceOffset = by,
            Elasticity = elasticity,
        };
}
