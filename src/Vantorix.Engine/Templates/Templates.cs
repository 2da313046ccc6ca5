using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Object trees by the path at which the code asks for them: built by code, or read from data/PATH.xml.</summary>
public static class Templates
{
    static readonly Dictionary<string, Action<GameObject>> Builders = [];
    static readonly Dictionary<string, TemplateNode?> Files = [];

    /// <summary>The builder fills an inactive object, so that its components wake with their fields set.</summary>
    public static void Register(string path, Action<GameObject> build) => Builders[path] = build;

    public static bool Exists(string path) => Builders.ContainsKey(path) || File(path) != null;

    /// <summary>A missing template is reported and gives an empty object, so that a battle goes on.</summary>
    public static GameObject Create(string path, Vector2 position = default, float rotation = 0, Transform? parent = null, bool active = true)
    {
        GameObject made = new(path[(path.LastIndexOf('/') + 1)..], active: false, parent);
        made.Transform.Place(position, rotation);
        if (Builders.TryGetValue(path, out Action<GameObject>? build))
            build(made);
        else if (File(path) is { } node)
            active &= new TemplateBuilder(path).Fill(made, node);
        else
            Log.Error($"There is no template \"{path}\"");
        made.SetActive(active);
        return made;
    }

    /// <summary>A second object like a living one: its tree, its components and what a template could set on them.</summary>
    public static GameObject Clone(GameObject live, Transform? parent = null) => ObjectCopy.Of(live, parent);

    internal static TemplateNode? File(string path)
    {
        if (!Files.TryGetValue(path, out TemplateNode? node))
            Files[path] = node = TemplateNode.Load(path);
        return node;
    }

    internal static IEnumerable<string> Registered => Builders.Keys;
}
