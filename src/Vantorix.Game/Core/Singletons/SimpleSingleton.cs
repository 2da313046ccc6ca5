namespace Vantorix.Game;

/// <summary>
/// A component that exists at most once in a scene. It is never created on demand, so there may be none.
/// </summary>
public abstract class SimpleSingleton<T> : Component
    where T : Component
{
    static T? _instance;

    public static bool instanceExists => _instance.IsAlive();

    public static T? Instance => _instance.IsAlive() ? _instance : _instance = GameObject.FindFirst<T>();

    /// <summary>Of several copies, the one that starts last is used.</summary>
    protected override void Start() => _instance = Get<T>();
}
