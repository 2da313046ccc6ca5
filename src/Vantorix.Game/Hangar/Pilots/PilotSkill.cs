namespace Vantorix.Game;

/// <summary>
/// What pilots can be good at. Each skill brings a bonus in percent, or in seconds if its name ends with "Time". A
/// "drop" is the chance that enemies leave something behind.
/// </summary>
public enum PilotSkill
{
    PowerUpDrop = 0,
    DroneDamage = 1,
    ShipDamage = 2,
    StrongShipDrop = 3, // Strong ships are dropped more often.
    ShipMatchDamage = 4, // Damage of ships whose skin attacks rivals in matches.
    SlowBullets = 5, // Slows down ordinary enemy shots.
    SlowEnemies = 6, // Slows down enemies that dive at the ship.
    DroneTime = 7,
    DroneDrop = 8,
    DroneMatchHelp = 9, // Help from drones whose skin attacks rivals in matches.
    BattleGold = 10,
    StoneDrop = 11,
    ShieldTime = 12,
    BombDamage = 13,
    SuperTime = 14,
}
