/*
 * Pairs each named bullet shape with the width and height of its hit area through one switch
 * expression, so callers choose a shape and never handle the numbers.
 */
namespace Vantorix.Game;

/// <summary>The hit shapes of the player's bullets.</summary>
public enum BulletHitShape
{
    Spark,
    Needle,
    Dart,
    Missile,
    Fragment,
    Shell,
    HeavyBolt,
    Bolt,
    Blade,
    Ball,
    LargeShell,
    Arrow,
}

static class BulletHitShapes
{
    /// <summary>
    /// X is the width and Y the height, so Needle gives 0.18 by 0.5. A value without an arm, such
    /// as a cast integer, throws, so a new enum member needs an arm here too.
    /// </summary>
    public static Vector2 GetSize(BulletHitShape shape) =>
        shape switch
        {
            BulletHitShape.Spark => new(0.2f, 0.44f),
            BulletHitShape.Needle => new(0.18f, 0.5f),
            BulletHitShape.Dart => new(0.16f, 0.5f),
            BulletHitShape.Missile => new(0.26f, 0.5f),
            BulletHitShape.Fragment => new(0.2f, 0.2f),
            BulletHitShape.Shell => new(0.34f, 0.5f),
            BulletHitShape.HeavyBolt => new(0.3f, 0.62f),
            BulletHitShape.Bolt => new(0.18f, 0.46f),
            BulletHitShape.Blade => new(0.4f, 0.7f),
            BulletHitShape.Ball => new(0.3f, 0.3f),
            BulletHitShape.LargeShell => new(0.44f, 0.6f),
            BulletHitShape.Arrow => new(0.7f, 0.7f),
            _ => throw new ArgumentOutOfRangeException(nameof(shape)),
        };
}
