/*
 * Opens a gate at a random spot and, one second later, releases a lucky enemy there while the gate
 * is still open.
 */
namespace Vantorix.Game;

public sealed partial class UniverseXEnemySpawner
{
    const float GateOpenSeconds = 1;
    const float GateSeconds = 3.5f;

    public void SpawnLucky(int tier)
    {
        Vector2 at = Utilities.PositionRandom(-2.8f, 2.8f, 0, 5);
        Pools.Despawn(Pools.Spawn("UniverseX/Gate", at), GateSeconds);
        Invoke(() => UniverseXEnemyLucky.Spawn(at, tier), GateOpenSeconds);
    }
}
