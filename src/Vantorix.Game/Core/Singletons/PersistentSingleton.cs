namespace Vantorix.Game;

/// <summary>A service that is created on first use and then exists until the game quits.</summary>
public abstract class PersistentSingleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool hasInstance => _instance.IsAlive();

    public static T Instance => _instance.IsAlive() ? _instance : Find();

    /// <summary>Creates the service if it does not exist yet.</summary>
    public static void InitInstance() => _ = Instance;

    static T Find()
    {
        _instance = GameObject.FindFirst<T>();
        if (_instance == null)
        {
            Log.Info($">> Instantiating {typeof(T).Name}");
            _instance = SingletonObjects.MakePersistent<T>($"[{typeof(T).Name}]");
        }
        return _instance;
    }
}
