namespace Vantorix.Game;

/// <summary>
/// What pilots can be good at. Each skill brings a bonus in percent, or in seconds if its name ends with TIME. A "drop"
/// is the chance that enemies leave something behind.
/// </summary>
public enum PilotSkill
{
    INCREASE_POWER_DROP = 0,
    INCREASE_DRONE_DAMAGE = 1,
    INCREASE_SHIP_DAMAGE = 2,
    INCREASE_STRONG_SHIP = 3, // Strong ships are dropped more often.
    INCREASE_SHIP_PVP = 4, // Damage of ships whose skin attacks rivals in matches.
    INCREASE_SLOW_BULLET = 5, // Slows down ordinary enemy shots.
    INCREASE_SLOW_ENEMY = 6, // Slows down enemies that dive at the ship.
    INCREASE_DRONE_TIME = 7,
    INCREASE_DRONE_DROP = 8,
    INCREASE_DRONE_PVP = 9, // Help from drones whose skin attacks rivals in matches.
    INCREASE_GOLD_RECEIVE = 10,
    INCREASE_STONE_DROP = 11,
    INCREASE_SHIELD_TIME = 12,
    INCREASE_BOMB_DAMAGE = 13,
    INCREASE_SUPER_TIME = 14,
}
