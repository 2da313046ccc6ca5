namespace Vantorix.Game;

/// <summary>What the player takes into the battle: ship, wings, skins and pilots.</summary>
public static class BattleEquipment
{
    public static bool IsCaptainActive;
    public static bool IsCoPilot1Active;
    public static bool IsCoPilot2Active;

    /// <summary>The ship that starts the next battle. Unless the player has chosen another one, it is ship 1.</summary>
    public static int StartShip = 1;
    public static int Wing;

    /// <summary>Evolve stages by ship, as used in battle. Survival races change them for a while.</summary>
    public static readonly ShipTable<int> EvolveStages = new(BattleManager.ShipSlots);
    public static readonly int[] DroneSkins = new int[GameNumbers.DroneCount];
}
