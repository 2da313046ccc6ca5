namespace Vantorix.Game;

/// <summary>
/// The hit shapes of the player's bullets. Each number is an index of <see cref="PlayerBulletLooks.HitShapes"/>, which
/// has their sizes.
/// </summary>
public enum BulletHitShape
{
    Spark = 0,
    Needle = 1,
    Dart = 2,
    Missile = 3,
    Fragment = 5,
    Shell = 6,
    HeavyBolt = 7,
    Bolt = 8,
    Blade = 9,
    Ball = 11,
    LargeShell = 13,
    Arrow = 14,
}
