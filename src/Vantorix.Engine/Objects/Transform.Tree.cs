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

    public Transform GetChild(int index) => children[index];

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

    /// <param name="keepWorld">
    /// Whether the object keeps its position, rotation and scale in the world. Otherwise it keeps those relative to its
    /// parent.
    /// </param>
    public void SetParent(Transform? newParent, bool keepWorld = true)
    {
        if (newParent == parent)
            return;
        if (newParent != null && newParent.IsPartOf(this))
            throw new ArgumentException(
                $"{newParent.GameObject.Name} cannot become the parent of {GameObject.Name}, because it is one of its descendants."
            );
        Vector2 position = Position;
        Vector2 scale = WorldScale;
        float rotation = Rotation;
        MoveBelow(newParent);
        // MarkStale would stop here if the matrix were stale already.
        isStale = false;
        MarkStale();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            // In a parent whose scale is 0, no scale of its own would restore the size.
            if (parent == null || parent.WorldScale is { X: not 0, Y: not 0 })
                WorldScale = scale;
        }
        GameObject.RefreshActive();
    }

    /// <summary>Takes the object from its old parent, or from the roots of the scene, to the new one.</summary>
    void MoveBelow(Transform? newParent)
    {
        if (parent == null)
            World.Roots.Remove(GameObject);
        else
            parent.children.Remove(this);
        parent = newParent;
        if (parent == null)
            World.Roots.Add(GameObject);
        else
            parent.children.Add(this);
    }

    /// <summary>Attaches a newly created object, which is not in the scene yet, to its parent.</summary>
    internal void AttachTo(Transform newParent)
    {
        parent = newParent;
        newParent.children.Add(this);
        isStale = true;
    }

    /// <summary>Whether this is the other object or one of its descendants.</summary>
    public bool IsPartOf(Transform other)
    {
        for (Transform? current = this; current != null; current = current.parent)
        {
            if (current == other)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Finds a descendant by its path, such as "Body/Wing"; ".." goes up one level. Inactive objects are found, too.
    /// </summary>
    public Transform? Find(string path)
    {
        Transform? current = this;
        foreach (string step in path.Split('/'))
        {
            if (current == null)
                return null;
            current = step switch
            {
                "" or "." => current,
                ".." => current.parent,
                _ => current.children.Find(c => c.GameObject.Name == step),
            };
        }
        return current;
    }

    internal void DetachFromParent()
    {
        parent?.children.Remove(this);
        parent = null;
    }
}
