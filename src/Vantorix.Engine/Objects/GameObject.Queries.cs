namespace Vantorix.Engine;

public sealed partial class GameObject
{
    public T? Get<T>()
        where T : class
    {
        foreach (Component component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    public List<T> GetAll<T>()
        where T : class
    {
        List<T> found = [];
        GetAll(found);
        return found;
    }

    public void GetAll<T>(List<T> results)
        where T : class
    {
        foreach (Component component in components)
        {
            if (component is T found)
                results.Add(found);
        }
    }

    /// <summary>Searches depth first, starting with the object itself.</summary>
    public T? GetInChildren<T>(bool inactive = false)
        where T : class
    {
        if ((inactive || IsActive) && Get<T>() is { } own)
            return own;
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.GetChild(i).GameObject;
            if ((inactive || child.IsActive) && child.GetInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    /// <inheritdoc cref="GetInChildren"/>
    public List<T> GetAllInChildren<T>(bool inactive = false)
        where T : class
    {
        List<T> found = [];
        GetAllInChildren(found, inactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> results, bool inactive = false)
        where T : class
    {
        if (!inactive && !IsActive)
            return;
        GetAll(results);
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).GameObject.GetAllInChildren(results, inactive);
    }

    /// <summary>Searches the object itself, then its parent, and so on.</summary>
    public T? GetInParent<T>()
        where T : class
    {
        for (Transform? current = Transform; current != null; current = current.Parent)
        {
            if (current.GameObject.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// Returns the first active object with that name. A path such as "Canvas/Panel/Close" also works.
    /// </summary>
    public static GameObject? Find(string name)
    {
        int slash = name.IndexOf('/');
        bool isPath = slash >= 0;
        string firstName = isPath ? name[..slash] : name;
        string? restOfPath = isPath ? name[(slash + 1)..] : null;
        foreach (GameObject root in World.Roots.ToArray())
        {
            if (Search(root, firstName, restOfPath) is { } found)
                return found;
        }
        return null;
    }

    static GameObject? Search(GameObject current, string firstName, string? restOfPath)
    {
        if (!current.IsActive)
            return null;
        if (current.Name == firstName)
        {
            GameObject? target = restOfPath == null ? current : current.Transform.Find(restOfPath)?.GameObject;
            if (target is { IsActive: true })
                return target;
        }
        for (int i = 0; i < current.Transform.ChildCount; i++)
        {
            if (Search(current.Transform.GetChild(i).GameObject, firstName, restOfPath) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Returns an active object with that tag. An object without components is not found.</summary>
    public static GameObject? FindByTag(string tag)
    {
        foreach (Component component in ComponentRegistry.FindAll<Component>())
        {
            if (component.GameObject.Tag == tag)
                return component.GameObject;
        }
        return null;
    }

    /// <summary>
    /// Returns a component of that type on an active object. Of several components of the same class, it is the one
    /// that has been active for the longest time.
    /// </summary>
    public static T? FindFirst<T>()
        where T : class => ComponentRegistry.FindFirst<T>();

    public static IReadOnlyList<T> FindAll<T>()
        where T : class => ComponentRegistry.FindAll<T>();
}
