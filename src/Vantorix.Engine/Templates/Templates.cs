using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Creates object trees by path. They are either built by code or read from data/PATH.xml.</summary>
public static class Templates
{
    static readonly Dictionary<string, Action<GameObject>> Builders = [];
    static readonly Dictionary<string, TemplateNode?> Files = [];
    static readonly Dictionary<string, TemplatePlan?> Plans = [];

    static Templates() => Assets.Moved += ClearCache;

    /// <summary>
    /// Registers a template that is built by code. The builder gets an inactive object, so that components wake with
    /// their fields set.
    /// </summary>
    public static void Register(string path, Action<GameObject> build)
    {
        Builders[path] = build;
        Plans.Clear();
    }

    public static bool Exists(string path) =>
        Builders.ContainsKey(path)
        || (Files.TryGetValue(path, out TemplateNode? known) ? known != null : Assets.Exists(path + ".xml"));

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
        GameObject made = new(path[(path.LastIndexOf('/') + 1)..], active: false, parent);
        if (Plan(path) is { } plan)
        {
            plan.Fill(made);
            active &= plan.Root.IsActive;
        }
        else
        {
            Log.Error($"There is no template \"{path}\"");
        }
        if (position is { } at)
            made.Transform.Position = at;
        if (rotation is { } angle)
            made.Transform.Rotation = angle;
        made.SetActive(active);
        return made;
    }

    /// <summary>Creates only the visible parts of a template, without its behaviour, for menus and previews.</summary>
    public static GameObject CreateVisuals(string path, Transform? parent = null)
    {
        GameObject made = Create(path, parent: parent, active: false);
        foreach (Component component in made.GetAllInChildren<Component>(inactive: true))
        {
            if (component is not (Renderer or SpriteMask))
                component.Remove();
        }
        made.SetActive(true);
        return made;
    }

    /// <summary>Copies a live object: its children, its components, and all fields that a template could set.</summary>
    public static GameObject Clone(GameObject live, Transform? parent = null) => ObjectCopy.Of(live, parent);

    internal static IEnumerable<string> Registered => Builders.Keys;

    internal static bool IsBuiltByCode(string path) => Builders.ContainsKey(path);

    internal static void Build(string path, GameObject into) => Builders[path](into);

    internal static TemplateNode? File(string path)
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
    public static void Prepare(string path)
    {
        if (Plan(path) == null)
            Log.Error($"There is no template \"{path}\"");
    }

    /// <summary>
    /// Creates an object and destroys it at once, with any others that it has created. The first one of a template
    /// takes ten times as long as the next.
    /// </summary>
    public static void WarmUp(string path)
    {
        int before = World.Roots.Count;
        Create(path, active: false);
        foreach (GameObject made in World.Roots.Skip(before).Where(static r => !r.IsPersistent).ToArray())
            made.DestroyNow();
    }

    static TemplatePlan? Plan(string path)
    {
        if (!Plans.TryGetValue(path, out TemplatePlan? plan))
            Plans[path] = plan = TemplatePlan.Read(path);
        return plan;
    }
}
