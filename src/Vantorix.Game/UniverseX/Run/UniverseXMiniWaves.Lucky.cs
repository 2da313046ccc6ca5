namespace Vantorix.Game;

// Lucky enemies. Each comes out of a gate, which opens first.
public sealed partial class UniverseXMiniWaves
{
    const float GateOpenSeconds = 1;
    const float GateSeconds = 3.5f;

    public void SpawnLucky(int tier)
    {
        Vector2 position = UniverseXRandom.PickPosition(-2.8f, 2.8f, 0, 5);
        Pools.Despawn(Pools.Spawn("UniverseX/Gate", position), GateSeconds);
        CallLater(() => UniverseXLuckyEnemy.Spawn(position, tier), GateOpenSeconds);
    }
}
