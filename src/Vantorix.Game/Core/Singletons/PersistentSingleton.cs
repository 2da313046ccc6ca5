namespace Vantorix.Game;

/// <summary>A service that is created on first use and then exists until the game quits.</summary>
public abstract class PersistentSingleton<T> : Component
    where T : Component, new()
{
    static T? existingInstance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool HasInstance => existingInstance.Exists();

    public static T Instance => existingInstance.Exists() ? existingInstance : FindOrCreate();

    /// <summary>Creates the service if it does not exist yet.</summary>
    public static void EnsureInstance() => _ = Instance;

    static T FindOrCreate()
    {
        existingInstance = GameObject.FindFirst<T>();
        if (existingInstance == null)
        {
            Log.Info($">> Instantiating {typeof(T).Name}");
            existingInstance = SingletonObjects.CreatePersistent<T>($"[{typeof(T).Name}]");
        }
        return existingInstance;
    }
}
