/*
 * Numbers the events from 1, so the default value 0 names none.
 */
namespace Vantorix.Game;

/// <summary>The mini events.</summary>
public enum MiniEvent
{
    DRONE_FORCE = 1, INFINITY_STONE = 2, PVP_CHAMPION = 3, BOSS_HUNTER = 4, CONSUME_ENERGY = 5, UNIVERSE_X = 6,
}
