using System.Collections;

namespace Vantorix.Game;

/// <summary>Readies the templates that only some battles need, one a frame, so that nothing stutters.</summary>
public class MGExtraPool : Component
{
    static readonly HashSet<string> loadedExtraPools = [];
    static readonly Dictionary<string, GameObject> createdExtraPools = [];

    /// <summary>Of several with the same id the first counts.</summary>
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

    /// <summary>Asks for the pool "ExtraPool/" + id; once it is there nothing more happens.</summary>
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

    /// <summary>At the end of a battle its copies are gone, and the next one needs them anew.</summary>
    public static void Clear()
    {
        loadedExtraPools.Clear();
        createdExtraPools.Clear();
    }
}

/// <summary>Readies further templates when it is told to.</summary>
[Spare]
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
