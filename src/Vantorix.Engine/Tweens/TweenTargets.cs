using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Tweens for transforms, lines and anything with a colour. Each has two functions, which read and set a value. All
/// values are passed as a Vector4.
/// </summary>
public static class TweenTargets
{
    static Vector4 Pack(Vector2 value) => new(value, 0, 0);

    static Vector4 Pack(float value) => new(value, 0, 0, 0);

    static Vector2 ToVector2(Vector4 packed) => new(packed.X, packed.Y);

    static ValueTween<Transform> Tween(
        Transform t,
        float seconds,
        Func<Transform, Vector4> get,
        Action<Transform, Vector4> set,
        Vector4 to
    ) => new(t, t, seconds, get, set, to);

    public static Tween TweenPosition(this Transform t, Vector2 to, float seconds) =>
        Tween(t, seconds, static t => Pack(t.Position), static (t, v) => t.Position = ToVector2(v), Pack(to));

    public static Tween TweenLocalPosition(this Transform t, Vector2 to, float seconds) =>
        Tween(t, seconds, static t => Pack(t.LocalPosition), static (t, v) => t.LocalPosition = ToVector2(v), Pack(to));

    public static Tween TweenX(this Transform t, float to, float seconds) =>
        Tween(
            t,
            seconds,
            static t => Pack(t.Position.X),
            static (t, v) => t.Position = t.Position with { X = v.X },
            Pack(to)
        );

    public static Tween TweenY(this Transform t, float to, float seconds) =>
        Tween(
            t,
            seconds,
            static t => Pack(t.Position.Y),
            static (t, v) => t.Position = t.Position with { Y = v.X },
            Pack(to)
        );

    public static Tween TweenLocalX(this Transform t, float to, float seconds) =>
        Tween(
            t,
            seconds,
            static t => Pack(t.LocalPosition.X),
            static (t, v) => t.LocalPosition = t.LocalPosition with { X = v.X },
            Pack(to)
        );

    public static Tween TweenLocalY(this Transform t, float to, float seconds) =>
        Tween(
            t,
            seconds,
            static t => Pack(t.LocalPosition.Y),
            static (t, v) => t.LocalPosition = t.LocalPosition with { Y = v.X },
            Pack(to)
        );

    public static Tween TweenScale(this Transform t, Vector2 to, float seconds) =>
        Tween(t, seconds, static t => Pack(t.LocalScale), static (t, v) => t.LocalScale = ToVector2(v), Pack(to));

    public static Tween TweenScale(this Transform t, float to, float seconds) => t.TweenScale(new Vector2(to), seconds);

    /// <summary>
    /// Turns the shorter way round. Without <paramref name="shortest"/>, turns exactly to that angle: from 0 to 720 is
    /// two full turns.
    /// </summary>
    public static Tween TweenRotation(this Transform t, float to, float seconds, bool shortest = true) =>
        new ValueTween<Transform>(
            t,
            t,
            seconds,
            static t => Pack(t.Rotation),
            static (t, v) => t.Rotation = v.X,
            Pack(to)
        )
        {
            ShortestTurn = shortest,
        };

    public static Tween TweenLocalRotation(this Transform t, float to, float seconds, bool shortest = true) =>
        new ValueTween<Transform>(
            t,
            t,
            seconds,
            static t => Pack(t.LocalRotation),
            static (t, v) => t.LocalRotation = v.X,
            Pack(to)
        )
        {
            ShortestTurn = shortest,
        };

    public static Tween TweenColor(this ITinted target, Color to, float seconds) =>
        new ValueTween<ITinted>(
            target,
            target,
            seconds,
            static t => t.Color.ToVector(),
            static (t, v) => t.Color = Color.FromVector(v),
            to.ToVector()
        );

    public static Tween TweenAlpha(this ITinted target, float to, float seconds) =>
        new ValueTween<ITinted>(
            target,
            target,
            seconds,
            static t => Pack(t.Color.A),
            static (t, v) => t.Color = t.Color.WithAlpha(v.X),
            Pack(to)
        );

    public static Tween TweenWidth(this LineRenderer line, float to, float seconds) =>
        new ValueTween<LineRenderer>(
            line,
            line,
            seconds,
            static l => Pack(l.WidthFactor),
            static (l, v) => l.WidthFactor = v.X,
            Pack(to)
        );

    /// <summary>Moves the target from its current position through all points, at a constant speed.</summary>
    /// <param name="orient">Whether the target turns in the direction in which it moves.</param>
    public static Tween TweenPath(
        this Transform t,
        Vector2[] points,
        float seconds,
        PathKind kind = PathKind.CatmullRom,
        bool orient = false
    ) => new PathTween(t, points, seconds, kind, orient, local: false);

    public static Tween TweenLocalPath(
        this Transform t,
        Vector2[] points,
        float seconds,
        PathKind kind = PathKind.CatmullRom,
        bool orient = false
    ) => new PathTween(t, points, seconds, kind, orient, local: true);

    /// <summary>Moves the target to a position in one or more arcs.</summary>
    public static Tween TweenJump(this Transform t, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(t, to, height, jumps, seconds, local: false);

    public static Tween TweenLocalJump(this Transform t, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(t, to, height, jumps, seconds, local: true);

    /// <summary>Swings the target in random directions and back to where it was.</summary>
    /// <param name="vibrato">Number of swings per second.</param>
    /// <param name="randomness">By how many degrees a swing can deviate from the line on which it shakes.</param>
    public static Tween ShakePosition(
        this Transform t,
        float seconds,
        float strength,
        int vibrato = 10,
        float randomness = 90,
        bool fade = true
    ) =>
        new SwingTween(t, seconds, SwingProperty.Position, vibrato)
        {
            Strength = strength,
            Randomness = randomness,
            Fade = fade,
        };

    public static Tween ShakeRotation(
        this Transform t,
        float seconds,
        float strength,
        int vibrato = 10,
        float randomness = 90,
        bool fade = true
    ) =>
        new SwingTween(t, seconds, SwingProperty.Rotation, vibrato)
        {
            Strength = strength,
            Randomness = randomness,
            Fade = fade,
        };

    public static Tween ShakeScale(
        this Transform t,
        float seconds,
        float strength,
        int vibrato = 10,
        float randomness = 90,
        bool fade = true
    ) =>
        new SwingTween(t, seconds, SwingProperty.Scale, vibrato)
        {
            Strength = strength,
            Randomness = randomness,
            Fade = fade,
        };

    /// <summary>
    /// Pushes the target in one direction, from which it swings back until it comes to rest.
    /// </summary>
    /// <param name="vibrato">Number of swings per second.</param>
    /// <param name="elasticity">How far it swings to the other side, relative to the push.</param>
    public static Tween BounceScale(
        this Transform t,
        Vector2 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) => new SwingTween(t, seconds, SwingProperty.Scale, vibrato) { BounceOffset = by, Elasticity = elasticity };

    public static Tween BouncePosition(
        this Transform t,
        Vector2 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) => new SwingTween(t, seconds, SwingProperty.Position, vibrato) { BounceOffset = by, Elasticity = elasticity };
}
