using System.Reflection;

namespace Vantorix.Game;

// Extension methods for objects, their components and their transforms.
public static partial class ExtensionMethods
{
    public static bool HasComponent<T>(this GameObject gameObject)
        where T : class => gameObject.Get<T>() != null;

    /// <summary>Whether the object has a component of exactly this type, not of a derived one.</summary>
    public static bool HasComponent(this GameObject gameObject, Type classType) =>
        gameObject.GetAll<Component>().Exists(c => c.GetType() == classType);

    /// <summary>
    /// Copies the properties and fields declared by the component's own type, not by its base types. Returns null if
    /// the types differ.
    /// </summary>
    public static T? CopyMembersFrom<T>(this Component component, T other)
        where T : Component
    {
        const BindingFlags OwnMembers =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        Type type = component.GetType();
        if (type != other.GetType())
            return null;
        foreach (PropertyInfo property in type.GetProperties(OwnMembers))
        {
            bool isIndexer = property.GetIndexParameters().Length > 0;
            if (!property.CanRead || !property.CanWrite || isIndexer)
                continue;
            try
            {
                property.SetValue(component, property.GetValue(other));
            }
            catch (TargetInvocationException)
            {
                // Skip a property whose setter throws.
            }
        }
        foreach (FieldInfo field in type.GetFields(OwnMembers))
            field.SetValue(component, field.GetValue(other));
        return component as T;
    }

    public static T? AddCopyOfComponent<T>(this GameObject gameObject, T toAdd)
        where T : Component, new() => gameObject.Add<T>().CopyMembersFrom(toAdd);

    public static Transform[] GetChildren(this Transform transform) => [.. transform.Children];

    public static void DestroyChildren(this Transform transform)
    {
        while (transform.ChildCount > 0)
            transform.GetChild(0).GameObject.DestroyNow();
    }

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

    public static void ResetLocalTransform(
        this Transform transform,
        bool position = true,
        bool rotation = true,
        bool scale = true
    )
    {
        if (position)
            transform.LocalPosition = Vector2.Zero;
        if (rotation)
            transform.LocalRotation = 0;
        if (scale)
            transform.LocalScale = Vector2.One;
    }

    public static void CopyLocalTransformTo(this Transform from, Transform to)
    {
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
    }

    /// <summary>
    /// Moves another object to the same place in the world, and gives it the same rotation and local scale.
    /// </summary>
    /// <param name="setNextSibling">Whether the other object comes directly after this one in the hierarchy.</param>
    public static void CopyTransformTo(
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

    /// <summary>Sets the scale in world space.</summary>
    /// <param name="keepChildren">Whether the children keep their size on the screen.</param>
    public static void SetWorldScale(this Transform transform, Vector2 scale, bool keepChildren = false)
    {
        Transform? parent = transform.Parent;
        int siblingIndex = transform.SiblingIndex;
        Transform[] children = keepChildren ? transform.GetChildren() : [];
        foreach (Transform child in children)
            child.SetParent(null);
        transform.SetParent(null);
        transform.LocalScale = scale;
        transform.SetParent(parent);
        transform.SiblingIndex = siblingIndex;
        foreach (Transform child in children)
            child.SetParent(transform);
    }

    public static Vector2 GetWorldScale(this Transform transform)
    {
        Vector2 scale = Vector2.One;
        for (Transform? ancestor = transform; ancestor != null; ancestor = ancestor.Parent)
            scale *= ancestor.LocalScale;
        return scale;
    }

    public static float GetMeanWorldScale(this Transform transform)
    {
        Vector2 scale = transform.GetWorldScale();
        return (scale.X + scale.Y) / 2;
    }

    /// <summary>
    /// Returns the names from below an ancestor down to this transform, such as "Panel/Title". Null if there are too
    /// many levels in between.
    /// </summary>
    public static string? GetPathToParent(this Transform transform, Transform? targetParent, int maxLevels = 100)
    {
        string path = transform.GameObject.Name;
        int levels = 0;
        Transform? ancestor = transform.Parent;
        while (ancestor != null && ancestor != targetParent && levels < maxLevels)
        {
            path = ancestor.GameObject.Name + "/" + path;
            ancestor = ancestor.Parent;
            levels++;
        }
        return levels < maxLevels ? path : null;
    }
}
