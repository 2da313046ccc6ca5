namespace Vantorix.Game;

// Battle state that the player's ship reads and writes.
public partial class BattleManager
{
    /// <summary>Number of ships for which arrays and saved data have room. Not all of them exist yet.</summary>
    const int ShipSlots = 20;

    public bool IsMasterLeague;

    /// <summary>Lives left in the modes that count them.</summary>
    public int LivesLeft;
    public int LeftDrone;

    /// <summary>Seconds that the current ship has flown.</summary>
    public float ShipFlightSeconds;

    /// <summary>The wave in which the player took each ship.</summary>
    public readonly int[] FirstWaveByShip = new int[ShipSlots];

    /// <summary>Number of deaths after which a pilot squad has preserved the ship's power.</summary>
    public int PreventedPowerLosses;

    /// <summary>Number of times that a pilot squad has extended super mode.</summary>
    public int ExtendedSuperModes;

    public BattleHud? Hud;

    public readonly PlayerStat DamageBonus = new();
    public readonly PlayerStat DamageBonusPerWave = new();
    public readonly PlayerStat LaserDamageBonus = new();
    public readonly PlayerStat HomingDamageBonus = new();
    public readonly PlayerStat ShieldPiercingChance = new();
    public readonly PlayerStat InstantKillChance = new();
    public readonly PlayerStat EvasionChance = new();
    public readonly PlayerStat CriticalHitChance = new();
    public readonly PlayerStat CriticalDamageBonus = new();
    public readonly PlayerStat ThermalResistance = new();
    public readonly PlayerStat WeakSpotChance = new();
    public readonly PlayerStat TrapAvoidChance = new();
    public readonly PlayerStat NoPowerLossChance = new();
    public readonly PlayerStat PowerUpDropBonus = new();
}
