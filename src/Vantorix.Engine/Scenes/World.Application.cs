namespace Vantorix.Engine;

public static partial class World
{
    static readonly List<Component> Told = [];

    /// <summary>Without a window updates follow each other as fast as they can; whoever keeps step with others holds them back.</summary>
    public static Func<bool>? MustWait { get; set; }

    /// <summary>Nobody looks: minimised, or behind another window.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Sent to the background (minimised) or back.</summary>
    public static void SetPaused(bool paused)
    {
        IsPaused = paused;
        foreach (Component component in Listeners())
        {
            if (component.Callbacks.AppPause && component.IsAlive())
                Guard.Run(component, paused ? static c => c.OnAppPause(true) : static c => c.OnAppPause(false));
        }
    }

    /// <summary>Everybody may write what must not be lost, then the process ends.</summary>
    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        foreach (Component component in Listeners())
        {
            if (component.Callbacks.AppQuit && component.IsAlive())
                Guard.Run(component, static c => c.OnAppQuit());
        }
        foreach (Action write in Delegate.EnumerateInvocationList(Quitting))
            Guard.Run(write);
    }

    static List<Component> Listeners()
    {
        Told.Clear();
        Told.AddRange(TypeRegistry.All<Component>());
        return Told;
    }

    /// <summary>An empty world at time 0, as at the start of the process.</summary>
    public static void Reset()
    {
        Scenes.IsUnloading = true;
        // Whoever goes may still call for others.
        const int Rounds = 4;
        for (int round = 0; round < Rounds && Roots.Count > 0; round++)
        {
            foreach (GameObject root in Roots.ToArray())
                root.DestroyNow();
        }
        Roots.Clear();
        Starts.Clear();
        Doomed.Clear();
        FromOtherThreads.Clear();
        DelayedCalls.Reset();
        Routine.Reset();
        TypeRegistry.Reset();
        TimeScale.Clear();
        Time.Reset();
        Scenes.Reset();
        IsQuitting = IsPaused = false;
        MustWait = null;
        EndScene();
        foreach (Action reset in Resets.ToArray())
            Guard.Run(reset);
    }
}
