using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Creates object trees by path. They are either built by code or read from data/PATH.xml.</summary>
public static class Templates
{
    // By the path of the template.

    /// <summary>The code that builds templates without a file.</summary>
    static readonly Dictionary<string, Action<GameObject>> Builders = [];

    /// <summary>The XML of the files read so far; null for those that do not exist.</summary>
    static readonly Dictionary<string, TemplateNode?> Files = [];

    /// <summary>For each template used so far, all objects, components and values that creating it requires.</summary>
    static readonly Dictionary<string, TemplatePlan?> Plans = [];

    static Templates() => Assets.DataFolderChanged += ClearCache;

    /// <summary>
    /// Registers a template that is built by code. The builder gets an inactive object, so that components wake with
    /// their fields set.
    /// </summary>
    public static void Register(string path, Action<GameObject> build)
    {
        Builders[path] = build;
        Plans.Clear();
    }

    public static bool Exists(string path)
    {
        if (Builders.ContainsKey(path))
            return true;
        return Files.TryGetValue(path, out TemplateNode? cached) ? cached != null : Assets.Exists(path + ".xml");
    }

    /// <summary>
    /// Creates an object from a template. Position and rotation are in world space and default to those of the
    /// template. If there is no such template, logs an error and returns an empty object, so that a battle can go on.
    /// </summary>
    public static GameObject Create(
        string path,
        Vector2? position = null,
        float? rotation = null,
        Transform? parent = null,
        bool active = true
    )
    {
        GameObject created = new(GetObjectName(path), active: false, parent);
        if (GetPlan(path) is { } plan)
        {
            plan.CreateIn(created);
            active &= plan.Root.IsActive;
        }
        else
        {
            Log.Error($"There is no template \"{path}\"");
        }
        if (position != null)
            created.Transform.Position = position.Value;
        if (rotation != null)
            created.Transform.Rotation = rotation.Value;
        created.SetActive(active);
        return created;
    }

    /// <summary>Creates only the visible parts of a template, without its behaviour, for menus and previews.</summary>
    public static GameObject CreateVisuals(string path, Transform? parent = null)
    {
        GameObject created = Create(path, parent: parent, active: false);
        foreach (Component component in created.GetAllInChildren<Component>(inactive: true))
        {
            if (component is not (Renderer or SpriteMask))
                component.Remove();
        }
        created.SetActive(true);
        return created;
    }

    /// <summary>Copies an object: its children, its components, and all fields that a template could set.</summary>
    public static GameObject Clone(GameObject original, Transform? parent = null) =>
        ObjectCopy.Create(original, parent);

    /// <summary>
    /// Returns the last part of a path, which is the name of the object: "HiveQueen" for "Bosses/HiveQueen".
    /// </summary>
    internal static string GetObjectName(string path)
    {
        int folderLength = path.LastIndexOf('/') + 1;
        return path[folderLength..];
    }

    internal static IEnumerable<string> RegisteredPaths => Builders.Keys;

    internal static bool IsBuiltByCode(string path) => Builders.ContainsKey(path);

    internal static void RunBuilder(string path, GameObject target) => Builders[path](target);

    internal static TemplateNode? LoadFile(string path)
    {
        if (!Files.TryGetValue(path, out TemplateNode? node))
            Files[path] = node = TemplateNode.Load(path);
        return node;
    }

    internal static void ClearCache()
    {
        Files.Clear();
        Plans.Clear();
    }

    /// <summary>Reads a template in advance, because a large one takes longer than a frame.</summary>
    public static void Preload(string path)
    {
        if (GetPlan(path) == null)
            Log.Error($"There is no template \"{path}\"");
    }

    /// <summary>
    /// Creates an object in advance and destroys it at once, with any others that it has created. The first object of a
    /// template takes ten times as long to create as the next.
    /// </summary>
    public static void WarmUp(string path)
    {
        int oldRootCount = World.Roots.Count;
        Create(path, active: false);
        IEnumerable<GameObject> newRoots = World.Roots.Skip(oldRootCount);
        foreach (GameObject created in newRoots.Where(static root => !root.IsKeptAcrossScenes).ToArray())
            created.DestroyNow();
    }

    static TemplatePlan? GetPlan(string path)
    {
        if (!Plans.TryGetValue(path, out TemplatePlan? plan))
            Plans[path] = plan = TemplatePlan.Read(path);
        return plan;
    }
}
