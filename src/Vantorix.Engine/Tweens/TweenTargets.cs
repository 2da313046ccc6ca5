using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Tweens for transforms, lines and anything with a colour.</summary>
public static class TweenTargets
{
    static Vector4 Pack(Vector2 v) => new(v, 0, 0);

    static Vector4 Pack(float v) => new(v, 0, 0, 0);

    static Vector2 ToVector2(Vector4 v) => new(v.X, v.Y);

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
    public static Tween TweenPath(
        this Transform t,
        Vector2[] points,
        float seconds,
        PathKind kind = PathKind.CatmullRom,
        bool orient = false
    ) => new PathTween(t, points, seconds, kind, orient, false);

    public static Tween TweenLocalPath(
        this Transform t,
        Vector2[] points,
        float seconds,
        PathKind kind = PathKind.CatmullRom,
        bool orient = false
    ) => new PathTween(t, points, seconds, kind, orient, true);

    public static Tween TweenJump(this Transform t, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(t, to, height, jumps, seconds, false);

    public static Tween TweenLocalJump(this Transform t, Vector2 to, float height, int jumps, float seconds) =>
        new JumpTween(t, to, height, jumps, seconds, true);

    /// <summary>
    /// Vibrato is the number of swings per second. Randomness is how far a swing can deviate from the direction of the
    /// last one, in degrees.
    /// </summary>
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
    /// Pushes the target in one direction, from which it swings back until it comes to rest. Elasticity is how far it
    /// swings to the other side.
    /// </summary>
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
