namespace Vantorix.Game;

// Battle state that the player's ship reads and writes.
public partial class GameManager
{
    /// <summary>Number of ships for which arrays and saved data have room. Not all of them exist yet.</summary>
    const int ShipSlots = 20;

    public static readonly List<Enemy> aliveEnemies = [];
    public static double totalDamageDealt;
    public static int totalEnemiesKilled;

    public bool isMasterLeague;

    /// <summary>Lives left in the modes that count them.</summary>
    public int endlessLife;
    public int miniLeft;

    /// <summary>Seconds that the current ship has flown, and the wave at which each ship was taken.</summary>
    public float playTime;
    public readonly int[] waveShipPlay = new int[ShipSlots];

    /// <summary>
    /// Number of deaths for which a pilot squad has prevented the power loss, and whether one has extended super mode.
    /// </summary>
    public int countDieLostPower;
    public int countX2SuperTime;

    public MGCanvasHUD? hud;

    public readonly PlayerStatModifier mod_Damage = new();
    public readonly PlayerStatModifier mod_DamageMultWave = new();
    public readonly PlayerStatModifier mod_DamageBeam = new();
    public readonly PlayerStatModifier mod_DamageHoming = new();
    public readonly PlayerStatModifier mod_ShieldBreakChance = new();
    public readonly PlayerStatModifier mod_Headshot = new();
    public readonly PlayerStatModifier mod_Evasion = new();
    public readonly PlayerStatModifier mod_CritRate = new();
    public readonly PlayerStatModifier mod_CritMult = new();
    public readonly PlayerStatModifier mod_ThermalResist = new();
    public readonly PlayerStatModifier mod_RuptureChance = new();
    public readonly PlayerStatModifier mod_TrapAvoidChance = new();
    public readonly PlayerStatModifier mod_NoPowerLossChance = new();
    public readonly PlayerStatModifier mod_AddPowerChance = new();
}
