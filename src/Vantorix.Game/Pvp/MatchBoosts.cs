namespace Vantorix.Game;

/// <summary>What the player has bought for the next matches, and the ship drawn for them.</summary>
public static class MatchBoosts
{
    const int BoostHours = 1;

    /// <summary>Whether the player has bought a boost that doubles the points for wins.</summary>
    public static bool AreWinsDoubled => IsActive(SaveKeys.DoubleWinsPackBought, SaveKeys.DoubleWinsPackEnd);

    /// <summary>Whether the player has bought a boost with which defeats cost no points.</summary>
    public static bool AreDefeatsFree => IsActive(SaveKeys.NoLossesPackBought, SaveKeys.NoLossesPackEnd);

    public static void DoubleWins() => Start(SaveKeys.DoubleWinsPackBought, SaveKeys.DoubleWinsPackEnd);

    public static void MakeDefeatsFree() => Start(SaveKeys.NoLossesPackBought, SaveKeys.NoLossesPackEnd);

    static void Start(string boughtKey, string endKey)
    {
        PlayerValues.WriteTimestamp(endKey, TrustedTime.Instance.Now.AddHours(BoostHours));
        PlayerValues.SetProtected(boughtKey, 1);
    }

    /// <summary>
    /// Returns whether a boost is running. One that has expired is removed for good, so that a clock that is set back
    /// does not start it again.
    /// </summary>
    static bool IsActive(string boughtKey, string endKey)
    {
        if (PlayerValues.GetProtected(boughtKey) != 1)
            return false;
        bool isActive = PlayerValues.ReadTimestamp(endKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;
        if (!isActive)
            PlayerValues.SetProtected(boughtKey, 0);
        return isActive;
    }

    // Whether a boost has changed the points of the match that was calculated last.
    public static bool HasDoubleWinPoints;
    public static bool HasLossProtection;

    /// <summary>The ship drawn for a match with random ships; 0 for other matches.</summary>
    public static int RandomShip;
}
