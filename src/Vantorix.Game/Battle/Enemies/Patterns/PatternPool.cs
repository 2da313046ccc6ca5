namespace Vantorix.Game;

/// <summary>Spawns and returns the pooled objects of bullet patterns, such as bullets, bursts and traps.</summary>
public static class PatternPool
{
    static readonly Dictionary<string, int> PreloadCounts = [];

    static PatternPool() => World.OnSceneEnd(PreloadCounts.Clear);

    public static GameObject Spawn(string template, Vector2 position, float rotation = 0) =>
        Pools.Spawn(template, position, rotation);

    /// <summary>Returns an object to its pool, or deactivates it if it has none.</summary>
    public static void Release(GameObject pooledObject, bool destroy = false)
    {
        if (destroy)
            pooledObject.Destroy();
        else if (!Pools.Despawn(pooledObject))
            pooledObject.SetActive(false);
    }

    /// <summary>Preloads objects for a shot. The counts of several shots with the same template add up.</summary>
    public static void Preload(string template, int count)
    {
        PreloadCounts[template] = PreloadCounts.GetValueOrDefault(template) + count;
        Pools.PreloadGradually(template, PreloadCounts[template]);
    }
}
