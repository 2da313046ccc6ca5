namespace Vantorix.Game;

/// <summary>
/// The hit shapes of the player's bullets. Each number is an index of <see cref="PlayerBulletLooks.HitShapes"/>, which
/// has their sizes.
/// </summary>
public static class BulletHitShape
{
    public const int Spark = 0;
    public const int Needle = 1;
    public const int Dart = 2;
    public const int Missile = 3;
    public const int Fragment = 5;
    public const int Shell = 6;
    public const int HeavyBolt = 7;
    public const int Bolt = 8;
    public const int Blade = 9;
    public const int Ball = 11;
    public const int LargeShell = 13;
    public const int Arrow = 14;
}
