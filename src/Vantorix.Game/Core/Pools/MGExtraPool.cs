using System.Collections;

namespace Vantorix.Game;

/// <summary>Preloads templates that only some battles need, one per frame, so that nothing stutters.</summary>
public class MGExtraPool : Component
{
    static readonly HashSet<string> loadedExtraPools = [];
    static readonly Dictionary<string, GameObject> createdExtraPools = [];

    /// <summary>If several pools have the same id, only the first one loads.</summary>
    public string extraPoolId = "";

    public float delay;
    public List<PoolDefinition> objsToPool = [];

    static MGExtraPool() => World.OnSceneEnd(Clear);

    protected override void Start() => StartRoutine(InitPool());

    IEnumerator InitPool()
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        if (extraPoolId != "" && !loadedExtraPools.Add(extraPoolId))
            yield break;
        foreach (PoolDefinition definition in objsToPool.Where(d => d.template != ""))
        {
            PoolUtils.AddToPoolSafe(definition);
            yield return null;
        }
    }

    /// <summary>Creates the pool "ExtraPool/" + id, unless it exists already.</summary>
    public static void CreatePool(string id)
    {
        if (createdExtraPools.GetValueOrDefault(id).IsAlive())
            return;
        if (!Templates.Exists("ExtraPool/" + id))
        {
            Log.Error("Error: Failed to load extra pool " + id);
            return;
        }
        GameObject pool = Templates.Create("ExtraPool/" + id);
        pool.Name = id;
        createdExtraPools[id] = pool;
    }

    /// <summary>
    /// Called at the end of a scene, which destroys the preloaded copies. The next battle needs new ones.
    /// </summary>
    public static void Clear()
    {
        loadedExtraPools.Clear();
        createdExtraPools.Clear();
    }
}

/// <summary>Preloads further templates on demand.</summary>
[Unused]
public class MGPoolModifier : Component
{
    bool inited;
    public List<PoolDefinition> objsToPool = [];

    public void InitPool()
    {
        if (inited)
            return;
        inited = true;
        foreach (PoolDefinition definition in objsToPool.Where(d => d.template != ""))
            PoolUtils.AddToPool(definition);
    }
}
