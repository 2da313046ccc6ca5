namespace Vantorix.Game.KorvoPlugins;

/// <summary>A plugin service. A second copy in a scene removes itself when it starts.</summary>
public abstract class Singleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    public static bool hasInstance => _instance.IsAlive();

    public static T Instance =>
        _instance.IsAlive()
            ? _instance
            : _instance = GameObject.FindFirst<T>() ?? new GameObject($"[{typeof(T).Name}]").Add<T>();

    protected override void Start()
    {
        if (!ReferenceEquals(this, Instance))
            GameObject.Destroy();
    }
}
