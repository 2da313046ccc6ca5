using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Objects that come and go often, by the name of their template. One life: placed, woken if new, OnSpawned,
/// enabled, handed out; later OnDespawned, switched off, kept for the next.
/// </summary>
public static class Pools
{
    static readonly Dictionary<string, Pool> ByTemplate = [];
    static readonly List<(GameObject Object, int Life, double At)> Ending = [];

    static Pools()
    {
        World.OnPhase(Phase.Tween, EndDue);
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
        if (!thing.IsAlive() || thing.Pool == null || !thing.ActiveSelf)
            return false;
        if (delay > 0)
        {
            Ending.Add((thing, thing.Life, Time.Now + delay));
            return true;
        }
        thing.EndLife();
        if (!thing.IsAlive())
            return true;
        thing.Transform.SetParent(null, keepWorld: false);
        thing.Pool.Return(thing);
        return true;
    }

    public static void Preload(string template, int count) => PoolOf(template).Preload(count);

    public static int Live(string template) => ByTemplate.TryGetValue(template, out Pool? pool) ? pool.Live : 0;

    public static void Clear()
    {
        ByTemplate.Clear();
        Ending.Clear();
    }

    static Pool PoolOf(string template)
    {
        if (!ByTemplate.TryGetValue(template, out Pool? pool))
            ByTemplate[template] = pool = new Pool(template);
        return pool;
    }

    static void EndDue()
    {
        for (int i = Ending.Count - 1; i >= 0; i--)
        {
            (GameObject thing, int life, double at) = Ending[i];
            if (at > Time.Now + 1e-6)
                continue;
            Ending.RemoveAt(i);
            if (thing.IsAlive() && thing.Life == life)
                Despawn(thing);
        }
    }
}
