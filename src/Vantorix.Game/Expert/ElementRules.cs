using static Vantorix.Game.ElementType;

namespace Vantorix.Game;

public enum ElementCounter
{
    None = 0,
    Stronger = 1,
    Weaker = 2,
}

public static partial class ElementRules
{
    /// <summary>Ranges in seconds: how long the disrupted ship is stunned, and the gap to the next stun.</summary>
    public static readonly float[] DisruptedStunSeconds = [0.5f, 0.5f];
    public static readonly float[] SecondsBetweenDisruptedStuns = [1, 1];

    static readonly HashSet<(ElementType Stronger, ElementType Weaker)> StrongerPairs =
    [
        (Fire, Acid),
        (Ice, Fire),
        (Electro, Ice),
        (Acid, Electro),
        (Ethereal, Ethereal),
    ];

    /// <summary>Returns whether the first element is stronger or weaker than the second.</summary>
    public static ElementCounter Compare(ElementType type1, ElementType type2) =>
        StrongerPairs.Contains((type1, type2)) ? ElementCounter.Stronger
        : StrongerPairs.Contains((type2, type1)) ? ElementCounter.Weaker
        : ElementCounter.None;
}
