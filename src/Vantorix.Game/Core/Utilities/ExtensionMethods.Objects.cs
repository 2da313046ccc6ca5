using System.Reflection;

namespace Vantorix.Game;

public static partial class ExtensionMethods
{
    public static T GetOrAddComponent<T>(this GameObject go)
        where T : Component, new() => go.GetOrAdd<T>();

    public static bool HasComponent<T>(this GameObject obj)
        where T : class => obj.Get<T>() != null;

    /// <summary>Ignores derived types.</summary>
    public static bool HasComponent(this GameObject obj, Type classType) =>
        obj.GetAll<Component>().Exists(c => c.GetType() == classType);

    /// <summary>
    /// Copies the properties and fields declared by the component's own type, not by its base types. Returns null if
    /// the types differ.
    /// </summary>
    public static T? CopyMembersFrom<T>(this Component comp, T other)
        where T : Component
    {
        const BindingFlags Own =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        Type type = comp.GetType();
        if (type != other.GetType())
            return null;
        foreach (
            PropertyInfo property in type.GetProperties(Own)
                .Where(p => p is { CanRead: true, CanWrite: true } && p.GetIndexParameters().Length == 0)
        )
        {
            try
            {
                property.SetValue(comp, property.GetValue(other));
            }
            catch (TargetInvocationException)
            {
                // Skip a property whose setter throws.
            }
        }
        foreach (FieldInfo field in type.GetFields(Own))
            field.SetValue(comp, field.GetValue(other));
        return comp as T;
    }

    public static T? AddCopyOfComponent<T>(this GameObject go, T toAdd)
        where T : Component, new() => go.Add<T>().CopyMembersFrom(toAdd);

    public static Transform[] GetChildren(this Transform t) => [.. t.Children];

    /// <summary>
    /// Returns all transforms of that name in the tree, including the parent itself and inactive objects.
    /// </summary>
    public static List<Transform> FindDeepChildren(this Transform root, string name)
    {
        List<Transform> found = [];
        void Search(Transform transform)
        {
            if (transform.GameObject.Name == name)
                found.Add(transform);
            foreach (Transform child in transform.Children)
                Search(child);
        }
        Search(root);
        return found;
    }

    public static void ResetLocalTransform(this Transform trans, bool pos = true, bool rot = true, bool scale = true)
    {
        if (pos)
            trans.LocalPosition = Vector2.Zero;
        if (rot)
            trans.LocalRotation = 0;
        if (scale)
            trans.LocalScale = Vector2.One;
    }

    public static void CopyLocalTransform(this Transform from, Transform to)
    {
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
    }

    public static void CopyTransform(
        this Transform from,
        Transform to,
        bool setSameParent = false,
        bool setNextSibling = false
    )
    {
        if (setSameParent)
            to.SetParent(from.Parent);
        if (setNextSibling)
            to.SiblingIndex = from.SiblingIndex + 1;
        to.Position = from.Position;
        to.Rotation = from.Rotation;
        to.LocalScale = from.LocalScale;
    }

    /// <summary>
    /// Sets the scale in world space. With <paramref name="unaffectChildren"/>, the children keep their size.
    /// </summary>
    public static void SetWorldScale(this Transform t, Vector2 scale, bool unaffectChildren = false)
    {
        Transform? parent = t.Parent;
        int siblingIndex = t.SiblingIndex;
        Transform[] children = unaffectChildren ? t.GetChildren() : [];
        foreach (Transform child in children)
            child.SetParent(null);
        t.SetParent(null);
        t.LocalScale = scale;
        t.SetParent(parent);
        t.SiblingIndex = siblingIndex;
        foreach (Transform child in children)
            child.SetParent(t);
    }

    public static Vector2 GetWorldScale(this Transform t)
    {
        Vector2 scale = Vector2.One;
        for (Transform? ancestor = t; ancestor != null; ancestor = ancestor.Parent)
            scale *= ancestor.LocalScale;
        return scale;
    }

    public static float GetMeanWorldScale(this Transform t)
    {
        Vector2 scale = t.GetWorldScale();
        return (scale.X + scale.Y) / 2;
    }

    /// <summary>
    /// Returns the path from below the ancestor down to this transform, or null after <paramref name="loopLimit"/>
    /// levels.
    /// </summary>
    public static string? GetPathToParent(this Transform t, Transform? targetParent, int loopLimit = 100)
    {
        string path = t.GameObject.Name;
        int levels = 0;
        Transform? ancestor = t.Parent;
        while (ancestor != null && ancestor != targetParent && levels < loopLimit)
        {
            path = ancestor.GameObject.Name + "/" + path;
            ancestor = ancestor.Parent;
            levels++;
        }
        return levels < loopLimit ? path : null;
    }
}
