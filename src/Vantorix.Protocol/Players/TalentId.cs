namespace Vantorix.Protocol;

/// <summary>Permanent bonuses that the player draws for gold. Most of them extend or strengthen something.</summary>
public enum TalentId
{
    SUPER_TIME = 0,
    SHIELD_TIME = 1,
    BOMB_DAMAGE = 2,
    DAMAGE = 3,
    SLOW_ENEMY = 4,
    SLOW_BULLET = 5,
    QUEST_ITEM = 6,
    LUCKY_SHIP = 7,
    DRONE_TIME = 8,
    DRONE_DAMAGE = 9,
    EVOLVE_TIME = 10,
    STONE_RATE = 11,
    POWER_UP = 12,
}
