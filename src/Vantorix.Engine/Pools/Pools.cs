using System.Diagnostics;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Objects that come and go often, by the name of their template. One life: placed, woken if new, OnSpawned,
/// enabled, handed out; later OnDespawned, switched off, kept for the next. Tweens and delayed calls end with a life.
/// </summary>
public static class Pools
{
    /// <summary>What preparing may take of a frame.</summary>
    const double MillisecondsPerFrame = 2;

    static readonly Dictionary<string, Pool> ByTemplate = [];
    static readonly List<(GameObject Object, int Life, double At)> Ending = [];
    static readonly List<(GameObject Object, int Life)> Due = [];
    static readonly Queue<(string Template, int Count)> Wanted = [];

    static Pools()
    {
        World.OnPhase(Phase.Tween, EndDue);
        World.OnPhase(Phase.End, Prepare);
        World.OnReset(Clear);
    }

    public static GameObject Spawn(string template, Vector2 position = default, float rotation = 0, Transform? parent = null)
    {
        GameObject thing = PoolOf(template).Take();
        if (parent != thing.Transform.Parent)
            thing.Transform.SetParent(parent, keepWorld: false);
        thing.Transform.Place(position, rotation);
        thing.BeginLife();
        return thing;
    }

    /// <summary>For templates known to carry that component.</summary>
    public static T Spawn<T>(string template, Vector2 position = default, float rotation = 0, Transform? parent = null) where T : Component, new() =>
        Spawn(template, position, rotation, parent).GetOrAdd<T>();

    /// <summary>False for what is inactive already or belongs to no pool.</summary>
    public static bool Despawn(GameObject? thing, float delay = 0)
    {
        if (!thing.IsAlive() || thing.Pool == null || !thing.IsInUse || !thing.ActiveSelf)
            return false;
        if (delay > 0)
        {
            Ending.Add((thing, thing.Life, Time.Now + delay));
            return true;
        }
        thing.EndLife();
        if (!thing.IsAlive())
        {
            thing.Pool.Lose();
            return true;
        }
        thing.Transform.SetParent(null, keepWorld: false);
        thing.Pool.Return(thing);
        return true;
    }

    /// <summary>Makes what is missing to that number at once.</summary>
    public static void Preload(string template, int count)
    {
        Pool pool = PoolOf(template);
        while (pool.Grow(count))
        {
        }
    }

    /// <summary>The same, a few in each frame, while the game goes on.</summary>
    public static void PreloadSoon(string template, int count) => Wanted.Enqueue((template, count));

    public static int Live(string template) => ByTemplate.TryGetValue(template, out Pool? pool) ? pool.Live : 0;

    public static void Clear()
    {
        ByTemplate.Clear();
        Ending.Clear();
        Wanted.Clear();
    }

    static Pool PoolOf(string template)
    {
        if (!ByTemplate.TryGetValue(template, out Pool? pool))
            ByTemplate[template] = pool = new Pool(template);
        return pool;
    }

    /// <summary>First all that are due are taken out, since an end can order or bring about others.</summary>
    static void EndDue()
    {
        int kept = 0;
        for (int i = 0; i < Ending.Count; i++)
        {
            (GameObject thing, int life, double at) = Ending[i];
            if (at > Time.Now + 1e-6)
                Ending[kept++] = Ending[i];
            else
                Due.Add((thing, life));
        }
        Ending.RemoveRange(kept, Ending.Count - kept);
        foreach ((GameObject thing, int life) in Due)
        {
            if (thing.Life == life)
                Despawn(thing);
        }
        Due.Clear();
    }

    static void Prepare()
    {
        long start = Stopwatch.GetTimestamp();
        while (Wanted.Count > 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds < MillisecondsPerFrame)
        {
            (string template, int count) = Wanted.Peek();
            if (!PoolOf(template).Grow(count))
                Wanted.Dequeue();
        }
    }
}
