using System.Numerics;

namespace Vantorix.Engine;

/// <summary>An object as described by its template.</summary>
sealed class ObjectPlan(string name, ObjectPlan? parent)
{
    public string Name { get; set; } = name;
    public ObjectPlan? Parent { get; } = parent;

    /// <summary>Number of the object in its template, in tree order.</summary>
    public int Index { get; set; }

    public string Tag { get; set; } = "Untagged";
    public int Layer { get; set; }
    public bool IsActive { get; set; } = true;
    public Vector2 Position { get; set; }
    public float Rotation { get; set; }
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>
    /// If the template is built by code instead of XML: its path, see <see cref="Templates.Register"/>. This plan then
    /// lacks the components and children that the code adds.
    /// </summary>
    public string? BuilderPath { get; set; }

    public bool IsBuiltByCode => BuilderPath != null;

    /// <summary>Whether this object or a descendant is built by code.</summary>
    public bool HasPartsBuiltByCode => GetSelfAndDescendants().Any(static plan => plan.IsBuiltByCode);

    public List<ComponentPlan> Components { get; } = [];
    public List<ObjectPlan> Children { get; } = [];

    /// <summary>
    /// Accepts the same paths as <see cref="Transform.Find"/>, and "/…" from the root of the template.
    /// </summary>
    public ObjectPlan? Find(string path)
    {
        ObjectPlan? current = this;
        while (path.StartsWith('/') && current.Parent != null)
            current = current.Parent;
        foreach (string step in path.Split('/'))
        {
            current = step switch
            {
                "" or "." => current,
                ".." => current.Parent,
                _ => current.Children.Find(c => c.Name == step),
            };
            if (current == null)
                return null;
        }
        return current;
    }

    /// <summary>Returns this object and all its descendants, in tree order.</summary>
    public IEnumerable<ObjectPlan> GetSelfAndDescendants()
    {
        yield return this;
        foreach (ObjectPlan child in Children)
        {
            foreach (ObjectPlan descendant in child.GetSelfAndDescendants())
                yield return descendant;
        }
    }
}

/// <summary>
/// A component and the XML elements that set its fields: first its own, then those of templates that change it.
/// </summary>
sealed class ComponentPlan(Type type, bool mayExist)
{
    public Type Type { get; } = type;

    /// <summary>Whether the component may exist already, because the object is built by code.</summary>
    public bool MayAlreadyExist { get; } = mayExist;

    /// <summary>Number of the component in its template, in tree order.</summary>
    public int Index { get; set; }

    public List<TemplateNode> Elements { get; } = [];
}
