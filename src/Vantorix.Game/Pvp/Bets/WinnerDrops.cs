namespace Vantorix.Game;

/// <summary>Makes ships and power-ups rarer for players who have won many stakes today.</summary>
static class WinnerDrops
{
    /// <summary>Returns the drop rules of a match, adapted to the player's winnings.</summary>
    public static DropRules Adapt(DropRules rules)
    {
        const float MaxExtraGap = 5;
        float won = StakeWinnings.WonToday;
        float extraGap = Math.Clamp(won / 5, 0, MaxExtraGap);
        float powerUpGap = 1.5f + Math.Clamp(won / 15, 0, 1.5f);
        float shipDelay = Math.Clamp(won / 1.5f, 0, 15) - 5;
        return rules with
        {
            StrongShipRarity = Math.Clamp(won / Math.Max(1, StakeWinnings.FeeThreshold), 0, 1),
            Times = new()
            {
                ShipGap = 5 + Math.Min(extraGap + MatchDifficulty.ShipCooldownBonusSeconds, MaxExtraGap),
                SuperModeGap = 10 + extraGap,
                PowerUpGap = powerUpGap,
                RockPowerUpGap = powerUpGap,
                FirstShip = 30 + shipDelay,
                NextShip = 20 + shipDelay,
            },
        };
    }
}
