using System.Diagnostics;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Pools of frequently spawned objects, one per template. Spawning places an object, wakes it if it is new, calls
/// OnSpawned and enables it. Despawning calls OnDespawned, deactivates it, ends its tweens and delayed calls, and keeps
/// it for reuse.
/// </summary>
public static class Pools
{
    /// <summary>Time that preloading may take in each frame.</summary>
    const double MaxPreloadMilliseconds = 2;

    /// <summary>Seconds by which a despawn may be early, because adding up frame times is not exact.</summary>
    const double TimeTolerance = 1e-6;

    static readonly Dictionary<string, Pool> ByTemplate = [];

    /// <summary>
    /// Objects to despawn at a certain time, with their present spawn counts. An object whose count is higher by then
    /// has been despawned and spawned again, so it stays.
    /// </summary>
    static readonly List<(GameObject Object, int SpawnCount, double Time)> DelayedDespawns = [];

    /// <summary>The objects among them whose time has come in this frame.</summary>
    static readonly List<(GameObject Object, int SpawnCount)> DueDespawns = [];

    /// <summary>Templates whose pools are to be filled up to that number of objects.</summary>
    static readonly Queue<(string Template, int Count)> PreloadQueue = [];

    /// <summary>
    /// Whether objects are used more than once. Without this, everything must look and work the same, which tests check.
    /// </summary>
    public static bool IsReuseEnabled { get; set; } = true;

    static Pools()
    {
        World.OnPhase(FramePhase.Tween, DespawnDue);
        World.OnPhase(FramePhase.FrameEnd, PreloadQueued);
        World.OnReset(Clear);
    }

    public static GameObject Spawn(
        string template,
        Vector2 position = default,
        float rotation = 0,
        Transform? parent = null
    )
    {
        GameObject spawned = GetPool(template).Take();
        if (parent != spawned.Transform.Parent)
            spawned.Transform.SetParent(parent, keepWorld: false);
        spawned.Transform.Place(position, rotation);
        spawned.BeginUse();
        return spawned;
    }

    /// <summary>
    /// Spawns an object and returns its component of that type, which is added if the template has none.
    /// </summary>
    public static T Spawn<T>(string template, Vector2 position = default, float rotation = 0, Transform? parent = null)
        where T : Component, new() => Spawn(template, position, rotation, parent).GetOrAdd<T>();

    /// <summary>
    /// Puts an object back into its pool, now or after a delay in seconds. Returns false if it does not come from a
    /// pool or is no longer in use: destroyed, deactivated or already back in its pool.
    /// </summary>
    public static bool Despawn(GameObject? gameObject, float delay = 0)
    {
        if (!gameObject.Exists() || gameObject.Pool == null || !gameObject.IsInUse || !gameObject.IsActiveSelf)
            return false;
        if (delay > 0)
            DelayedDespawns.Add((gameObject, gameObject.SpawnCount, Time.Now + delay));
        else
            ReturnToPool(gameObject, gameObject.Pool);
        return true;
    }

    static void ReturnToPool(GameObject gameObject, Pool pool)
    {
        gameObject.EndUse();
        bool wasDestroyedByCallback = !gameObject.Exists();
        if (wasDestroyedByCallback)
        {
            pool.ForgetDestroyed();
            return;
        }
        gameObject.Transform.SetParent(null, keepWorld: false);
        pool.Return(gameObject);
    }

    /// <summary>Fills the pool up to that number of objects at once.</summary>
    public static void Preload(string template, int count)
    {
        Pool pool = GetPool(template);
        while (pool.TryGrow(count)) { }
    }

    /// <summary>Fills the pool up to that number of objects over the next frames, without a noticeable pause.</summary>
    public static void PreloadGradually(string template, int count) => PreloadQueue.Enqueue((template, count));

    public static int CountInUse(string template) =>
        ByTemplate.TryGetValue(template, out Pool? pool) ? pool.LiveCount : 0;

    public static void Clear()
    {
        ByTemplate.Clear();
        DelayedDespawns.Clear();
        PreloadQueue.Clear();
    }

    static Pool GetPool(string template)
    {
        if (!ByTemplate.TryGetValue(template, out Pool? pool))
            ByTemplate[template] = pool = new Pool(template);
        return pool;
    }

    /// <summary>
    /// Takes all due objects off the list before despawning the first, because this may add others to the list.
    /// </summary>
    static void DespawnDue()
    {
        int keptCount = 0;
        for (int i = 0; i < DelayedDespawns.Count; i++)
        {
            (GameObject gameObject, int spawnCount, double time) = DelayedDespawns[i];
            if (time <= Time.Now + TimeTolerance)
                DueDespawns.Add((gameObject, spawnCount));
            else
                DelayedDespawns[keptCount++] = DelayedDespawns[i];
        }
        DelayedDespawns.RemoveRange(keptCount, DelayedDespawns.Count - keptCount);
        foreach ((GameObject gameObject, int spawnCount) in DueDespawns)
        {
            if (gameObject.SpawnCount == spawnCount)
                Despawn(gameObject);
        }
        DueDespawns.Clear();
    }

    static void PreloadQueued()
    {
        long start = Stopwatch.GetTimestamp();
        while (PreloadQueue.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < MaxPreloadMilliseconds)
        {
            (string template, int count) = PreloadQueue.Peek();
            if (!GetPool(template).TryGrow(count))
                PreloadQueue.Dequeue();
        }
    }
}
