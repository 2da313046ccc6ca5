namespace Vantorix.Game;

public enum TechId
{
    SHIP_DAMAGE = 0,
    DRONE_DAMAGE = 1,
    MAX_ENERGY = 2,
    POWER_OF_REVIVAL = 3,
    CRITICAL_RATE = 4,
    CRITICAL_DAMAGE = 5,
    REFLECTION = 6,
    EXP_BUFFER = 7,
    CALL_OF_CAPTAIN = 8,
    MAINTAIN_ATTACK = 9,
}
