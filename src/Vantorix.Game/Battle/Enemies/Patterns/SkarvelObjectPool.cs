namespace Vantorix.Game;

/// <summary>Takes bullets, bursts and traps of the pattern engine and gives them back.</summary>
public static class SkarvelObjectPool
{
    static readonly Dictionary<string, int> Wanted = [];

    static SkarvelObjectPool() => World.OnSceneEnd(Wanted.Clear);

    public static GameObject GetPooledObject(string template, Vector2 position, float rotation = 0) => Pools.Spawn(template, position, rotation);

    /// <summary>What came from no pool is switched off.</summary>
    public static void ReleasePooledObject(GameObject thing, bool destroy = false)
    {
        if (destroy)
            thing.Destroy();
        else if (!Pools.Despawn(thing))
            thing.SetActive(false);
    }

    /// <summary>Several shots that share a template add up.</summary>
    public static void Prepare(string template, int count)
    {
        Wanted[template] = Wanted.GetValueOrDefault(template) + count;
        Pools.PreloadSoon(template, Wanted[template]);
    }
}
