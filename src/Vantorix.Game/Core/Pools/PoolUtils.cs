namespace Vantorix.Game;

/// <summary>Takes things of the battle from the pools and gives them back.</summary>
public static class PoolUtils
{
    /// <summary>The name of the battle's pool; there is one for everything.</summary>
    public const string POOL_KEY = "Pools";

    public static Transform Spawn(string prefabName, Vector2 position, float rotation = 0) => Pools.Spawn(prefabName, position, rotation).Transform;

    public static T Spawn<T>(string prefabName, Vector2 position, float rotation = 0, string? poolkey = null) where T : Component, new() =>
        Pools.Spawn<T>(prefabName, position, rotation);

    /// <summary>False when the thing is already back, or was never from a pool.</summary>
    public static bool Despawn(Transform? transform, bool resetParent = false) => transform.IsAlive() && Pools.Despawn(transform.GameObject);

    public static void Despawn(Transform? transform, float time)
    {
        if (transform.IsAlive())
            Pools.Despawn(transform.GameObject, time);
    }

    public static void AddToPool(PoolDefinition definition) => Pools.Preload(definition.template, definition.preload);

    /// <summary>As <see cref="AddToPool"/>: the pool is always there.</summary>
    public static void AddToPoolSafe(PoolDefinition definition) => AddToPool(definition);
}

/// <summary>How many copies of a template should be ready.</summary>
public class PoolDefinition
{
    public string template = "";
    public int preload = 1;
}
