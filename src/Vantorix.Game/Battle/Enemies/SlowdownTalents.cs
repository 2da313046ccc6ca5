namespace Vantorix.Game;

/// <summary>By which share the talents slow down bullets and enemies.</summary>
public static class SlowdownTalents
{
    /// <summary>The fraction by which a talent slows down bullets, for its levels 1 to 12.</summary>
    public static readonly float[] BulletSlowdowns =
    [
        0.02f,
        0.04f,
        0.06f,
        0.07f,
        0.08f,
        0.09f,
        0.1f,
        0.11f,
        0.12f,
        0.13f,
        0.14f,
        0.15f,
    ];

    /// <summary>The same for the talent that slows down enemies.</summary>
    public static readonly float[] EnemySlowdowns = [.. BulletSlowdowns];
}
