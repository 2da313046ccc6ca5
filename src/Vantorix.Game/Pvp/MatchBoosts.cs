namespace Vantorix.Game;

/// <summary>What the player has bought for the next matches, and the ship drawn for them.</summary>
public static class MatchBoosts
{
    public static bool HasDoubleWinPoints;
    public static bool HasLossProtection;

    /// <summary>The ship drawn for a match with random ships; 0 for other matches.</summary>
    public static int RandomShip;
}
