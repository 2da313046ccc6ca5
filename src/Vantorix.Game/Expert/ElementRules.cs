using static Vantorix.Game.ElementType;

namespace Vantorix.Game;

public enum ElementComparison
{
    None = 0,
    Stronger = 1,
    Weaker = 2,
}

/// <summary>
/// Which element is stronger than which, what burning and chilling bullets do to enemies, and the stuns of a ship that
/// an electric hazard has disrupted.
/// </summary>
public static class ElementRules
{
    /// <summary>Shortest and longest time for which a disrupted ship is stunned.</summary>
    public static readonly float[] DisruptedStunSeconds = [0.5f, 0.5f];

    /// <summary>Shortest and longest time between two stuns of a disrupted ship.</summary>
    public static readonly float[] SecondsBetweenDisruptedStuns = [1, 1];

    // What burning and chilling bullets do to enemies.
    public const float EnemyChilledSeconds = 5;
    public const float EnemyChilledSpeedFactor = 0.5f;
    public const float EnemyBurnedSeconds = 5;
    public const float EnemyBurnedDamageFactor = 1.25f;
    public const float BurningShotDamageFactor = 2;

    static readonly HashSet<(ElementType Stronger, ElementType Weaker)> StrongerPairs =
    [
        (Fire, Acid),
        (Ice, Fire),
        (Electro, Ice),
        (Acid, Electro),
        (Ethereal, Ethereal),
    ];

    /// <summary>Returns whether the first element is stronger or weaker than the second.</summary>
    public static ElementComparison Compare(ElementType first, ElementType second)
    {
        if (StrongerPairs.Contains((first, second)))
            return ElementComparison.Stronger;
        return StrongerPairs.Contains((second, first)) ? ElementComparison.Weaker : ElementComparison.None;
    }
}
