namespace Vantorix.Game.Localization;

/// <summary>A localisation service that lives for the whole run.</summary>
public abstract class Singleton<T> : Component
    where T : Component, new()
{
    static T? _instance;

    public static T Instance =>
        _instance.IsAlive()
            ? _instance
            : _instance = GameObject.FindFirst<T>() ?? SingletonObjects.MakePersistent<T>("Object");

    protected override void Start() => _instance = Get<T>();
}
