namespace Vantorix.Game;

/// <summary>A manager or view that exists once in a scene. On first use it is found, or created empty.</summary>
public abstract class Singleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool instanceExists => _instance.IsAlive() || (_instance = GameObject.FindFirst<T>()) != null;

    public static T Instance => _instance.IsAlive() ? _instance : InitInstance();

    public static T InitInstance()
    {
        if (_instance.IsAlive())
            return _instance;
        _instance = GameObject.FindFirst<T>();
        if (_instance == null)
        {
            Log.Info($">> Instantiating Singleton: {typeof(T).Name}");
            _instance = SingletonObjects.Make<T>();
        }
        return _instance;
    }

    /// <summary>For managers that register themselves when they wake.</summary>
    protected static void SetInstance(T instance) => _instance = instance;
}
