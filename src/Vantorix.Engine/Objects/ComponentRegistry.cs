namespace Vantorix.Engine;

/// <summary>
/// Finds components by type without scanning the scene. Keeps one list per concrete type, with the components on active
/// objects.
/// </summary>
static class ComponentRegistry
{
    static readonly Dictionary<Type, ComponentList> ByType = [];

    /// <summary>For each type that was asked for, the lists of all types that derive from it or implement it.</summary>
    static readonly Dictionary<Type, ComponentList[]> ListsByBaseType = [];

    /// <summary>Adds a component if its object is active. Otherwise removes it.</summary>
    public static void Refresh(Component component, bool isOnActiveObject)
    {
        Type type = component.Callbacks.Type;
        if (!ByType.TryGetValue(type, out ComponentList? list))
        {
            if (!isOnActiveObject)
                return;
            list = new ComponentList(kind: ComponentList.AllOfType);
            ByType[type] = list;
            // These arrays lack the new list, so they have to be made again.
            ListsByBaseType.Clear();
        }
        if (isOnActiveObject)
            list.Add(component);
        else
            list.Remove(component);
    }

    static ComponentList[] GetLists(Type type)
    {
        if (ListsByBaseType.TryGetValue(type, out ComponentList[]? cached))
            return cached;
        ComponentList[] lists =
        [
            .. ByType.Where(pair => type.IsAssignableFrom(pair.Key)).Select(static pair => pair.Value),
        ];
        ListsByBaseType[type] = lists;
        return lists;
    }

    public static T? FindFirst<T>()
        where T : class
    {
        foreach (ComponentList list in GetLists(typeof(T)))
        {
            if (list.Count > 0)
                return list.FindFirst() as T;
        }
        return null;
    }

    public static List<T> FindAll<T>()
        where T : class
    {
        List<T> found = [];
        foreach (ComponentList list in GetLists(typeof(T)))
            list.CopyTo(found);
        return found;
    }

    /// <summary>Removes all components.</summary>
    public static void Clear()
    {
        foreach (ComponentList list in ByType.Values)
            list.Clear();
    }
}
