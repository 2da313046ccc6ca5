using System.Numerics;

namespace Vantorix.Engine;

/// <summary>An object as its template describes it. The parts of a tree are numbered in its order.</summary>
sealed class ObjectPlan(string name, ObjectPlan? parent)
{
    public string Name { get; set; } = name;
    public ObjectPlan? Parent { get; } = parent;
    public int Index { get; set; }
    public string Tag { get; set; } = "Untagged";
    public int Layer { get; set; }
    public bool IsActive { get; set; } = true;
    public Vector2 Position { get; set; }
    public float Rotation { get; set; }
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>The template built by code that makes this object; what it makes is known only then.</summary>
    public string? BuiltBy { get; set; }

    public List<ComponentPlan> Components { get; } = [];
    public List<ObjectPlan> Children { get; } = [];

    /// <summary>The same paths as <see cref="Transform.Find"/>, and "/…" from the root of the template.</summary>
    public ObjectPlan? Find(string path)
    {
        ObjectPlan? at = this;
        while (path.StartsWith('/') && at.Parent != null)
            at = at.Parent;
        foreach (string step in path.Split('/'))
        {
            at = step switch
            {
                "" or "." => at,
                ".." => at.Parent,
                _ => at.Children.Find(c => c.Name == step),
            };
            if (at == null)
                return null;
        }
        return at;
    }

    /// <summary>Itself and all below it, in order.</summary>
    public IEnumerable<ObjectPlan> All()
    {
        yield return this;
        foreach (ObjectPlan child in Children)
        {
            foreach (ObjectPlan below in child.All())
                yield return below;
        }
    }
}

/// <summary>A component with the elements that set its fields: its own, then those of templates that change it.</summary>
sealed class ComponentPlan(Type type, bool mayExist)
{
    public Type Type { get; } = type;

    /// <summary>The object was built by code, which may have added it already.</summary>
    public bool MayExist { get; } = mayExist;
    public int Index { get; set; }
    public List<TemplateNode> Elements { get; } = [];
}
