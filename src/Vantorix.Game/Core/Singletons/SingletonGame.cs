namespace Vantorix.Game;

/// <summary>A component of the battle that exists once. It is created on demand, without a log entry.</summary>
public abstract class SingletonGame<T> : Component
    where T : Component, new()
{
    static T? _instance;

    public static bool instanceExists => _instance.IsAlive();

    public static T Instance => _instance.IsAlive() ? _instance : Find();

    protected override void Wake()
    {
        if (!instanceExists)
            _instance = Get<T>();
    }

    static T Find()
    {
        if (MGDebugHotkey.instance.IsAlive() && typeof(T).Name == "LevelManager")
            Log.Error("WARNING: INSTANTIATING LEVELMANAGER " + new string('<', 79));
        return _instance = GameObject.FindFirst<T>() ?? SingletonObjects.Make<T>();
    }
}
