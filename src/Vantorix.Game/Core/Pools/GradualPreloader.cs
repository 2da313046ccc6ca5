using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Preloads templates as soon as its object appears, one per frame, so that nothing stutters. It is meant for what only
/// some battles need: they call <see cref="CreatePool"/>, which creates it from a template of its own.
/// </summary>
public class GradualPreloader : Component
{
    const string TemplateFolder = "ExtraPool/";

    /// <summary>The ids of all that have begun to load, including those that belong to a scene.</summary>
    static readonly HashSet<string> loadedPoolIds = [];

    /// <summary>Those that <see cref="CreatePool"/> has created.</summary>
    static readonly Dictionary<string, GameObject> poolById = [];

    /// <summary>If several have the same id, only the first one loads. Those without an id always load.</summary>
    public string PoolId = "";

    public float DelaySeconds;
    public List<PoolDefinition> Definitions = [];

    static GradualPreloader() => World.OnSceneEnd(ForgetAll);

    protected override void Start() => StartRoutine(PreloadTemplates());

    IEnumerator PreloadTemplates()
    {
        if (DelaySeconds > 0)
            yield return Wait.Seconds(DelaySeconds);
        if (PoolId != "" && !loadedPoolIds.Add(PoolId))
            yield break;
        foreach (PoolDefinition definition in Definitions.Where(static entry => entry.Template != ""))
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

/// <summary>
/// Preloads templates all at once, when another component asks for it. Use it where a short pause is not noticed, such
/// as on a loading screen.
/// </summary>
[AvailableForTemplates]
public class ImmediatePreloader : Component
{
    bool isPreloaded;
    public List<PoolDefinition> Definitions = [];

    public void PreloadTemplates()
    {
        if (isPreloaded)
            return;
        isPreloaded = true;
        foreach (PoolDefinition definition in Definitions.Where(static entry => entry.Template != ""))
            BattlePool.Preload(definition);
    }
}
