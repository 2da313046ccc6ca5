namespace Vantorix.Game;

// Battle state that the player's ship reads and writes.
public partial class GameManager
{
    public static readonly List<Enemy> aliveEnemies = [];
    public static double totalDamageDealt;
    public static int totalEnemiesKilled;

    public bool isMasterLeague;

    /// <summary>Lives left in the modes that count them.</summary>
    public int endlessLife;
    public int miniLeft;

    /// <summary>Seconds that the current ship has flown, and the wave at which each ship was taken.</summary>
    public float playTime;
    public readonly int[] waveShipPlay = new int[20];

    /// <summary>Number of deaths for which a pilot squad has prevented the power loss, and whether one has extended super mode.</summary>
    public int countDieLostPower, countX2SuperTime;

    public MGCanvasHUD? hud;

    public readonly PlayerStatModifier
        mod_Damage = new(),
        mod_DamageMultWave = new(),
        mod_DamageBeam = new(),
        mod_DamageHoming = new(),
        mod_ShieldBreakChance = new(),
        mod_Headshot = new(),
        mod_Evasion = new(),
        mod_CritRate = new(),
        mod_CritMult = new(),
        mod_ThermalResist = new(),
        mod_RuptureChance = new(),
        mod_TrapAvoidChance = new(),
        mod_NoPowerLossChance = new(),
        mod_AddPowerChance = new();
}
