namespace Vantorix.Engine;

/// <summary>
/// A scene being loaded. It becomes active at the beginning of the next frame, or later if AllowActivation is false.
/// </summary>
public sealed class SceneLoad(string name) : IWaitable
{
    public string Name { get; } = name;

    /// <summary>From 0 to 1. Stays at 0.9 until the scene may become active.</summary>
    public float Progress { get; internal set; }

    public bool AllowActivation { get; set; } = true;
    public bool IsDone { get; internal set; }

    /// <summary>An earlier load that this one has replaced. Both are done at the same time.</summary>
    internal SceneLoad? Replaced { get; init; }
}

/// <summary>Loads one scene at a time. Persistent objects survive the change.</summary>
public static class Scenes
{
    const string Folder = "Scenes/";

    /// <summary>Scenes that are built by code. All others are templates.</summary>
    static readonly Dictionary<string, Action> Builders = [];
    static SceneLoad? pending;

    /// <summary>Name of the current scene.</summary>
    public static string ActiveName { get; private set; } = "";

    /// <summary>
    /// Whether the objects of the old scene are being destroyed. Nothing new should be started meanwhile.
    /// </summary>
    public static bool IsUnloading { get; internal set; }

    /// <summary>Raised with the name of a scene that has just become active.</summary>
    public static event Action<string>? Loaded;

    /// <summary>Registers a scene that is built by code.</summary>
    public static void Register(string name, Action build) => Builders[name] = build;

    public static IEnumerable<string> RegisteredNames => Builders.Keys;

    public static bool Exists(string name) => Builders.ContainsKey(name) || Templates.Exists(Folder + name);

    public static void Load(string name) => LoadAsync(name);

    /// <summary>Replaces a load that is still pending.</summary>
    public static SceneLoad LoadAsync(string name) =>
        pending = new SceneLoad(name) { Progress = 0.5f, Replaced = pending };

    internal static void ActivatePending()
    {
        if (pending == null)
            return;
        if (!pending.AllowActivation)
        {
            pending.Progress = 0.9f;
            return;
        }
        SceneLoad load = pending;
        pending = null;
        Unload();
        ActiveName = load.Name;
        Time.MarkSceneLoaded();
        Build(load.Name);
        for (SceneLoad? done = load; done != null; done = done.Replaced)
        {
            done.Progress = 1;
            done.IsDone = true;
        }
        NotifyLoaded(load.Name);
    }

    static void Unload()
    {
        IsUnloading = true;
        World.DestroyAll(static () => World.SceneRoots);
        IsUnloading = false;
        World.RunSceneEndActions();
    }

    static void Build(string name)
    {
        if (Builders.TryGetValue(name, out Action? build))
            SafeCall.Run(build);
        else if (Templates.Exists(Folder + name))
            Templates.Create(Folder + name);
        else
            Log.Error($"There is no scene \"{name}\"");
    }

    static void NotifyLoaded(string name)
    {
        foreach (Action<string> listener in Delegate.EnumerateInvocationList(Loaded))
            SafeCall.Run(() => listener(name));
    }

    internal static void Reset()
    {
        pending = null;
        ActiveName = "";
        IsUnloading = false;
    }
}
