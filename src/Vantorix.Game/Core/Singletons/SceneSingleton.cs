namespace Vantorix.Game;

/// <summary>
/// A component that exists once in a scene and is destroyed with it. If the scene has none, it is created on first use.
/// </summary>
public abstract class SceneSingleton<T> : Component
    where T : Component, new()
{
    static T? existingInstance;

    /// <summary>Whether it exists. Never creates it.</summary>
    public static bool HasInstance =>
        existingInstance.Exists() || (existingInstance = GameObject.FindFirst<T>()) != null;

    public static T Instance => existingInstance.Exists() ? existingInstance : FindOrCreate();

    /// <summary>For components of which a scene can have several copies. The last one that registers is used.</summary>
    protected static void SetInstance(T instance) => existingInstance = instance;

    static T FindOrCreate()
    {
        existingInstance = GameObject.FindFirst<T>();
        if (existingInstance == null)
        {
            Log.Info($">> Instantiating {typeof(T).Name}");
            existingInstance = SingletonObjects.Create<T>();
        }
        return existingInstance;
    }
}
