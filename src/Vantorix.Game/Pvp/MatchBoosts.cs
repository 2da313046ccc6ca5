namespace Vantorix.Game;

/// <summary>What the player has bought for the next matches, and the ship drawn for them.</summary>
public static class MatchBoosts
{
    public static bool HasDoubleWinPoints;
    public static bool HasLossProtection;
    public static int RandomShipIndex = -1;
}
