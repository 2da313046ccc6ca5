namespace Vantorix.Game;

/// <summary>Takes bullets, bursts and traps of the pattern engine and gives them back.</summary>
public static class SkarvelObjectPool
{
    public static GameObject GetPooledObject(string template, Vector2 position, float rotation = 0) => Pools.Spawn(template, position, rotation);

    public static void ReleasePooledObject(GameObject thing, bool destroy = false)
    {
        if (destroy)
            thing.Destroy();
        else if (!Pools.Despawn(thing))
            thing.SetActive(false);
    }
}
