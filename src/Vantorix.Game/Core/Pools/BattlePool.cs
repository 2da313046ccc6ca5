namespace Vantorix.Game;

/// <summary>
/// Spawns and despawns pooled objects of a battle. This is the older way, by <see cref="Transform"/>; new code calls
/// <see cref="Pools"/> directly.
/// </summary>
public static class BattlePool
{
    /// <summary>The name of the battle's pool. One pool holds everything.</summary>
    public const string PoolName = "Pools";

    public static Transform Spawn(string template, Vector2 position, float rotation = 0) =>
        Pools.Spawn(template, position, rotation).Transform;

    public static T Spawn<T>(string template, Vector2 position, float rotation = 0)
        where T : Component, new() => Pools.Spawn<T>(template, position, rotation);

    /// <summary>Returns false if the object is already back in its pool, or never came from one.</summary>
    public static bool Despawn(Transform? transform) => transform.Exists() && Pools.Despawn(transform.GameObject);

    /// <summary>Despawns the object after some seconds.</summary>
    public static void Despawn(Transform? transform, float seconds)
    {
        if (transform.Exists())
            Pools.Despawn(transform.GameObject, seconds);
    }

    public static void Preload(PoolDefinition definition) =>
        Pools.Preload(definition.Template, definition.PreloadCount);

    /// <summary>The same as <see cref="Preload"/>, because the pool always exists.</summary>
    public static void PreloadIfPossible(PoolDefinition definition) => Preload(definition);
}

/// <summary>A template, and how many copies of it to preload.</summary>
public class PoolDefinition
{
    public string Template = "";
    public int PreloadCount = 1;
}
