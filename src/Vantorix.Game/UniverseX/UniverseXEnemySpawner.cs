/*
 * Holds a static spawner reference that can be null, so check it.
 */
namespace Vantorix.Game;

[Unbuilt("the roguelite mode")]
public partial class UniverseXEnemySpawner : Component
{
    public static UniverseXEnemySpawner? _instance;

    public void StopSpawning(bool state) { }
}
