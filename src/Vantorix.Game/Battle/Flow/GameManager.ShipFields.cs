namespace Vantorix.Game;

// What the player's ship reads and writes of the battle.
public partial class GameManager
{
    /// <summary>The enemies alive now.</summary>
    public static readonly List<Enemy> aliveEnemies = [];
    public static double totalDamageDealt;
    public static int totalEnemiesKilled;

    public bool isMasterLeague;

    /// <summary>Lives left in the endless family.</summary>
    public int endlessLife;
    public int miniLeft;

    /// <summary>Seconds that the current ship has flown, and the wave at which each was taken.</summary>
    public float playTime;
    public readonly int[] waveShipPlay = new int[20];

    /// <summary>Deaths whose power loss a pilot squad has spared, and whether one has lengthened super mode.</summary>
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
