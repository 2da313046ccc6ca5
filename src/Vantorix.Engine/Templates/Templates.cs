using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Object trees by the path at which the code asks for them: built by code, or read from data/PATH.xml.</summary>
public static class Templates
{
    static readonly Dictionary<string, Action<GameObject>> Builders = [];
    static readonly Dictionary<string, TemplateNode?> Files = [];
    static readonly Dictionary<string, TemplatePlan?> Plans = [];

    static Templates() => Assets.Moved += Forget;

    /// <summary>The builder fills an inactive object, so that its components wake with their fields set.</summary>
    public static void Register(string path, Action<GameObject> build)
    {
        Builders[path] = build;
        Plans.Clear();
    }

    public static bool Exists(string path) =>
        Builders.ContainsKey(path) || (Files.TryGetValue(path, out TemplateNode? known) ? known != null : Assets.Exists(path + ".xml"));

    /// <summary>
    /// Without a position it stands where its template says, else there in the world.
    /// A missing template is reported and gives an empty object, so that a battle goes on.
    /// </summary>
    public static GameObject Create(string path, Vector2? position = null, float? rotation = null, Transform? parent = null, bool active = true)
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

    /// <summary>What a template looks like and nothing of what it does: for models in menus and previews.</summary>
    public static GameObject CreateLook(string path, Transform? parent = null)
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

    /// <summary>A second object like a living one: its tree, its components and what a template could set on them.</summary>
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

    internal static void Forget()
    {
        Files.Clear();
        Plans.Clear();
    }

    /// <summary>Reading a large one takes longer than a frame has: better before it is wanted.</summary>
    public static void Prepare(string path)
    {
        if (Plan(path) == null)
            Log.Error($"There is no template \"{path}\"");
    }

    /// <summary>Makes one and throws it away, with what it sets up beside itself: the first of a kind takes ten times as long as the next.</summary>
    public static void Rehearse(string path)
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
