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
        mod_Damage = new(ExpertItemId.Amplifier),
        mod_DamageMultWave = new(ExpertItemId.Charger),
        mod_DamageBeam = new(ExpertItemId.FocusedBeam),
        mod_DamageHoming = new(ExpertItemId.HeatSeeker),
        mod_ShieldBreakChance = new(ExpertItemId.ShieldBreaker),
        mod_Headshot = new(ExpertItemId.Headhunter),
        mod_Evasion = new(ExpertItemId.Deflector),
        mod_CritRate = new(ExpertItemId.CriticalSensor),
        mod_CritMult = new(ExpertItemId.CriticalSensor),
        mod_ThermalResist = new(ExpertItemId.ThermalIsulator),
        mod_RuptureChance = new(ExpertItemId.CriticalSensor),
        mod_TrapAvoidChance = new(ExpertItemId.TrapDefender),
        mod_NoPowerLossChance = new(ExpertItemId.PowerSaver),
        mod_AddPowerChance = new(ExpertItemId.Scavenger);
}
