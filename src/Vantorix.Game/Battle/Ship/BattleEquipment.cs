namespace Vantorix.Game;

/// <summary>What the player takes into the battle: ship, wings, skins and pilots.</summary>
public static class BattleEquipment
{
    public static bool IsCaptainActive;
    public static bool IsCoPilot1Active;
    public static bool IsCoPilot2Active;
    public static int StartShipIndex;
    public static int Wing;

    /// <summary>Evolve stages by ship, as used in battle. Survival races change them for a while.</summary>
    public static readonly int[] EvolveStages = new int[20];
    public static readonly int[] Skin1Levels = new int[20];
    public static readonly int[] Skin2Levels = new int[20];
    public static readonly int[] Skin3Levels = new int[20];
    public static readonly int[] Skin4Levels = new int[20];
    public static readonly int[] Skin5Levels = new int[20];
    public static readonly int[] Skin6Levels = new int[20];
    public static readonly int[] DroneSkins = new int[10];
}
