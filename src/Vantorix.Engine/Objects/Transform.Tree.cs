using System.Numerics;

namespace Vantorix.Engine;

public sealed partial class Transform
{
    readonly List<Transform> children = [];
    Transform? parent;

    public Transform? Parent
    {
        get => parent;
        set => SetParent(value);
    }

    public int ChildCount => children.Count;

    public IReadOnlyList<Transform> Children => children;

    public Transform Child(int index) => children[index];

    public Transform Root => parent == null ? this : parent.Root;

    public int SiblingIndex
    {
        get => parent?.children.IndexOf(this) ?? World.Roots.IndexOf(GameObject);
        set
        {
            if (parent == null)
                return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetParent(Transform? to, bool keepWorld = true)
    {
        if (to == parent)
            return;
        if (to != null && to.IsBelow(this))
            throw new ArgumentException(
                $"{to.GameObject.Name} cannot become the parent of {GameObject.Name}, because it is one of its descendants."
            );
        Vector2 position = Position;
        Vector2 scale = WorldScale;
        float rotation = Rotation;
        if (parent == null)
            World.Roots.Remove(GameObject);
        else
            parent.children.Remove(this);
        parent = to;
        if (parent == null)
            World.Roots.Add(GameObject);
        else
            parent.children.Add(this);
        stale = false;
        MarkStale();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            if (parent == null || parent.WorldScale is { X: not 0, Y: not 0 })
                WorldScale = scale;
        }
        GameObject.RefreshActive();
    }

    /// <summary>Attaches a newly created object to its parent.</summary>
    internal void Join(Transform to)
    {
        parent = to;
        to.children.Add(this);
        stale = true;
    }

    public bool IsBelow(Transform other)
    {
        for (Transform? at = this; at != null; at = at.parent)
        {
            if (at == other)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Finds a descendant by its path, such as "Body/Wing"; ".." goes up one level. Inactive objects are found, too.
    /// </summary>
    public Transform? Find(string path)
    {
        Transform? at = this;
        foreach (string step in path.Split('/'))
        {
            if (at == null)
                return null;
            at = step switch
            {
                "" or "." => at,
                ".." => at.parent,
                _ => at.children.Find(c => c.GameObject.Name == step),
            };
        }
        return at;
    }

    internal void Leave()
    {
        parent?.children.Remove(this);
        parent = null;
    }
}
