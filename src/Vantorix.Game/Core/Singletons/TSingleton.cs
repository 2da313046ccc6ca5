namespace Vantorix.Game;

/// <summary>A service that exists once for the whole run, from its first use on.</summary>
public abstract class TSingleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool hasInstance => _instance.IsAlive();

    public static T Instance => _instance.IsAlive() ? _instance : Find();

    static T Find()
    {
        _instance = GameObject.FindFirst<T>();
        if (_instance == null)
        {
            Log.Info($">> Instantiating TSingleton: {typeof(T).Name}");
            _instance = SingletonObjects.MakePersistent<T>($"[{typeof(T).Name}]");
        }
        return _instance;
    }
}
