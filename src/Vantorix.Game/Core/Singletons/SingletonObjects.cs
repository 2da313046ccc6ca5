namespace Vantorix.Game;

/// <summary>Creates the objects of singletons on demand.</summary>
static class SingletonObjects
{
    /// <summary>Creates an object in the current scene.</summary>
    public static T Create<T>()
        where T : Component, new() => new GameObject("(singleton)" + typeof(T).Name).Add<T>();

    /// <summary>
    /// Creates an object that lives for the whole run. It is marked as persistent before its component wakes.
    /// </summary>
    public static T CreatePersistent<T>(string name)
        where T : Component, new()
    {
        GameObject host = new(name);
        host.KeepAcrossScenes();
        return host.Add<T>();
    }
}
