/*
 * Sorts components into one list per concrete type as Refresh reports them present or absent.
 * Queries for a base type or interface go through ListsFor, which caches the matching lists, so
 * later queries skip the type checks.
 */
namespace Vantorix.Engine;

/// <summary>
/// Finds components by type without scanning the scene. Keeps one list per concrete type, with the components on active
/// objects.
/// </summary>
static class TypeRegistry
{
    static readonly Dictionary<Type, SlotList> ByType = [];
    static readonly Dictionary<Type, SlotList[]> ListsByBaseType = [];

    public static void Refresh(Component component, bool present)
    {
        if (!ByType.TryGetValue(component.Callbacks.Type, out SlotList? list))
        {
            // Without a list for this type there is nothing to remove.
            if (!present)
                return;
            ByType[component.Callbacks.Type] = list = new SlotList(SlotList.Type);
            // Cached arrays would lack the new list, so they are all dropped and collected again
            // on demand.
            ListsByBaseType.Clear();
        }
        if (present)
            list.Add(component);
        else
            list.Remove(component);
    }

    static SlotList[] ListsFor(Type type)
    {
        if (!ListsByBaseType.TryGetValue(type, out SlotList[]? lists))
        {
            lists = [.. from pair in ByType where type.IsAssignableFrom(pair.Key) select pair.Value];
            ListsByBaseType[type] = lists;
        }
        return lists;
    }

    /// <summary>
    /// Null if no list that fits has an entry.
    /// </summary>
    public static T? First<T>()
        where T : class
    {
        foreach (SlotList list in ListsFor(typeof(T)))
        {
            if (list.Count > 0)
                return list.First() as T;
        }
        return null;
    }

    /// <summary>
    /// Fills a new list per call, empty if nothing matches.
    /// </summary>
    public static List<T> All<T>()
        where T : class
    {
        List<T> found = [];
        foreach (SlotList list in ListsFor(typeof(T)))
            list.CopyTo(found);
        return found;
    }

    public static void Reset()
    {
        // Empties the lists but keeps them, so the cached arrays still refer to the right ones.
        foreach (SlotList list in ByType.Values)
            list.Clear();
    }
}
