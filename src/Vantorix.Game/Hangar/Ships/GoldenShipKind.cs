namespace Vantorix.Game;

/// <summary>The kinds of crafted ship. Their names are part of stored keys and reward names.</summary>
public enum GoldenShipKind
{
    GOLDEN = 0,
    DRAGON = 1,
    NEON = 2,
}
