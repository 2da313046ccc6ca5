using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Preloads templates that only some battles need, one per frame, so that nothing stutters. Such a pool is itself a
/// template, which a battle creates by its id.
/// </summary>
public class ExtraPool : Component
{
    const string TemplateFolder = "ExtraPool/";

    static readonly HashSet<string> loadedPoolIds = [];
    static readonly Dictionary<string, GameObject> poolById = [];

    /// <summary>If several pools have the same id, only the first one loads.</summary>
    public string PoolId = "";

    public float DelaySeconds;
    public List<PoolDefinition> Definitions = [];

    static ExtraPool() => World.OnSceneEnd(ForgetAll);

    protected override void Start() => StartRoutine(PreloadTemplates());

    IEnumerator PreloadTemplates()
    {
        if (DelaySeconds > 0)
            yield return Wait.Seconds(DelaySeconds);
        if (PoolId != "" && !loadedPoolIds.Add(PoolId))
            yield break;
        foreach (PoolDefinition definition in Definitions.Where(entry => entry.Template != ""))
        {
            BattlePool.Preload(definition);
            yield return null;
        }
    }

    /// <summary>Creates a pool from its template, unless it exists already.</summary>
    public static void CreatePool(string id)
    {
        if (poolById.GetValueOrDefault(id).Exists())
            return;
        if (!Templates.Exists(TemplateFolder + id))
        {
            Log.Error("Missing extra pool: " + id);
            return;
        }
        GameObject pool = Templates.Create(TemplateFolder + id);
        pool.Name = id;
        poolById[id] = pool;
    }

    /// <summary>
    /// Called at the end of a scene, which destroys the preloaded copies. The next battle needs new ones.
    /// </summary>
    public static void ForgetAll()
    {
        loadedPoolIds.Clear();
        poolById.Clear();
    }
}

/// <summary>Preloads further templates on demand.</summary>
[AvailableForTemplates]
public class OnDemandPool : Component
{
    bool isPreloaded;
    public List<PoolDefinition> Definitions = [];

    public void PreloadTemplates()
    {
        if (isPreloaded)
            return;
        isPreloaded = true;
        foreach (PoolDefinition definition in Definitions.Where(entry => entry.Template != ""))
            BattlePool.Preload(definition);
    }
}
