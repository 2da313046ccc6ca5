namespace Vantorix.Game;

/// <summary>
/// A component that exists once in a scene and is destroyed with it. If the scene has none, it is created on first use.
/// </summary>
public abstract class SceneSingleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool instanceExists => _instance.IsAlive() || (_instance = GameObject.FindFirst<T>()) != null;

    public static T Instance => _instance.IsAlive() ? _instance : Find();

    /// <summary>For components of which a scene can have several copies. The last one that registers is used.</summary>
    protected static void SetInstance(T instance) => _instance = instance;

    static T Find()
    {
        _instance = GameObject.FindFirst<T>();
        if (_instance == null)
        {
            Log.Info($">> Instantiating {typeof(T).Name}");
            _instance = SingletonObjects.Make<T>();
        }
        return _instance;
    }
}
