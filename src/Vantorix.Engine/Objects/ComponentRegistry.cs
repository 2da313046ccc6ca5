namespace Vantorix.Engine;

/// <summary>
/// Finds components by type without scanning the scene. Keeps one list per concrete type, with the components on active
/// objects.
/// </summary>
static class ComponentRegistry
{
    static readonly Dictionary<Type, ComponentList> ByType = [];
    static readonly Dictionary<Type, ComponentList[]> ListsByBaseType = [];

    public static void AddOrRemove(Component component, bool present)
    {
        if (!ByType.TryGetValue(component.Callbacks.Type, out ComponentList? list))
        {
            if (!present)
                return;
            ByType[component.Callbacks.Type] = list = new ComponentList(ComponentList.Type);
            ListsByBaseType.Clear();
        }
        if (present)
            list.Add(component);
        else
            list.Remove(component);
    }

    static ComponentList[] ListsFor(Type type)
    {
        if (!ListsByBaseType.TryGetValue(type, out ComponentList[]? lists))
        {
            lists = [.. from pair in ByType where type.IsAssignableFrom(pair.Key) select pair.Value];
            ListsByBaseType[type] = lists;
        }
        return lists;
    }

    public static T? First<T>()
        where T : class
    {
        foreach (ComponentList list in ListsFor(typeof(T)))
        {
            if (list.Count > 0)
                return list.First() as T;
        }
        return null;
    }

    public static List<T> All<T>()
        where T : class
    {
        List<T> found = [];
        foreach (ComponentList list in ListsFor(typeof(T)))
            list.CopyTo(found);
        return found;
    }

    public static void Reset()
    {
        foreach (ComponentList list in ByType.Values)
            list.Clear();
    }
}
