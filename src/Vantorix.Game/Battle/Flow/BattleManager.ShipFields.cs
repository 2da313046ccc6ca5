namespace Vantorix.Game;

// Battle state that the player's ship reads and writes.
public partial class BattleManager
{
    /// <summary>Number of ships for which arrays and saved data have room. Not all of them exist yet.</summary>
    const int ShipSlots = 20;

    public static readonly List<Enemy> AliveEnemies = [];
    public static double TotalDamageDealt;
    public static int TotalEnemiesKilled;

    public bool IsMasterLeague;

    /// <summary>Lives left in the modes that count them.</summary>
    public int LivesLeft;
    public int LeftDrone;

    /// <summary>Seconds that the current ship has flown, and the wave at which each ship was taken.</summary>
    public float ShipFlightSeconds;
    public readonly int[] FirstWaveByShip = new int[ShipSlots];

    /// <summary>
    /// Number of deaths for which a pilot squad has prevented the power loss, and whether one has extended super mode.
    /// </summary>
    public int PreventedPowerLosses;
    public int ExtendedSuperModes;

    public BattleHud? Hud;

    public readonly PlayerStat DamageBonus = new();
    public readonly PlayerStat DamageBonusPerWave = new();
    public readonly PlayerStat BeamDamageBonus = new();
    public readonly PlayerStat HomingDamageBonus = new();
    public readonly PlayerStat ShieldBreakChance = new();
    public readonly PlayerStat HeadshotChance = new();
    public readonly PlayerStat EvasionChance = new();
    public readonly PlayerStat CritChance = new();
    public readonly PlayerStat CritDamageBonus = new();
    public readonly PlayerStat ThermalResistance = new();
    public readonly PlayerStat RuptureChance = new();
    public readonly PlayerStat TrapAvoidChance = new();
    public readonly PlayerStat NoPowerLossChance = new();
    public readonly PlayerStat PowerUpDropBonus = new();
}
