namespace Vantorix.Game;

/// <summary>A part of one scene. It is never made on demand, so there may be none.</summary>
public abstract class SimpleSingleton<T> : Component where T : Component
{
    static T? _instance;

    public static bool instanceExists => _instance.IsAlive();

    public static T? Instance => _instance.IsAlive() ? _instance : _instance = GameObject.FindFirst<T>();

    /// <summary>The copy that starts last is the one.</summary>
    protected override void Start() => _instance = Get<T>();
}
