namespace Vantorix.Game;

/// <summary>How the objects of managers made on demand are named.</summary>
static class SingletonObjects
{
    /// <summary>An object of the current scene.</summary>
    public static T Make<T>() where T : Component, new()
    {
        string space = typeof(SingletonObjects).Namespace + ".";
        string name = typeof(T).FullName ?? typeof(T).Name;
        return new GameObject("(singleton)" + (name.StartsWith(space, StringComparison.Ordinal) ? name[space.Length..] : name)).Add<T>();
    }

    /// <summary>An object that lives for the whole run, marked so before its component wakes.</summary>
    public static T MakePersistent<T>(string name) where T : Component, new()
    {
        GameObject home = new(name);
        home.Persist();
        return home.Add<T>();
    }
}
