namespace Vantorix.Engine;

/// <summary>A scene being loaded. It becomes active between two frames, as soon as AllowActivation permits.</summary>
public sealed class SceneLoad(string name) : IWaitable
{
    public string Name { get; } = name;

    /// <summary>Stays at 0.9 until the scene may become active.</summary>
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

    static readonly Dictionary<string, Action> Builders = [];
    static SceneLoad? pending;

    public static string Active { get; private set; } = "";

    /// <summary>
    /// Whether the objects of the old scene are being destroyed. Nothing new should be started meanwhile.
    /// </summary>
    public static bool IsUnloading { get; internal set; }

    public static event Action<string>? Loaded;

    public static void Register(string name, Action build) => Builders[name] = build;

    public static IEnumerable<string> Registered => Builders.Keys;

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
        Active = load.Name;
        Time.MarkSceneLoaded();
        if (Builders.TryGetValue(load.Name, out Action? build))
            SafeCall.Run(build);
        else if (Templates.Exists(Folder + load.Name))
            Templates.Create(Folder + load.Name);
        else
            Log.Error($"There is no scene \"{load.Name}\"");
        for (SceneLoad? done = load; done != null; done = done.Replaced)
        {
            done.Progress = 1;
            done.IsDone = true;
        }
        NotifyLoaded(load.Name);
    }

    static void NotifyLoaded(string name)
    {
        foreach (Action<string> listener in Delegate.EnumerateInvocationList(Loaded))
            SafeCall.Run(() => listener(name));
    }

    static void Unload()
    {
        IsUnloading = true;
        foreach (GameObject root in World.Roots.ToArray())
        {
            if (!root.IsKeptAcrossScenes)
                root.DestroyNow();
        }
        IsUnloading = false;
        World.RunSceneEndActions();
    }

    internal static void Reset()
    {
        pending = null;
        Active = "";
        IsUnloading = false;
    }
}
