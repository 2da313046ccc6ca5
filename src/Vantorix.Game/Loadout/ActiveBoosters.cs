namespace Vantorix.Game;

/// <summary>Boosters that the player has brought into the battle and not used yet.</summary>
public static class ActiveBoosters
{
    public static bool HasPowerBooster;
    public static bool HasSuperBooster;
    public static bool HasExtraLife;

    /// <summary>Whether the power booster can be used now. It waits while the ship has full power.</summary>
    public static bool IsPowerBoosterDue => HasPowerBooster && TheShip.Controller is not { Power.IsAtCap: true };

    public static int BombType;
    public static int ShieldType;
}
