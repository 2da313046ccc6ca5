namespace Vantorix.Engine;

public static partial class World
{
    static readonly List<Component> ListenerBuffer = [];

    /// <summary>
    /// Returns true while the next update has to wait. Without a window, updates run as fast as they can, so online
    /// modes use this to keep in step with other players.
    /// </summary>
    public static Func<bool>? MustWait { get; set; }

    /// <summary>Whether the game is in the background: minimised, or behind another window.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Called when the game is sent to the background or comes back.</summary>
    public static void SetPaused(bool paused)
    {
        IsPaused = paused;
        foreach (Component component in Listeners())
        {
            if (component.Callbacks.AppPause && component.IsAlive())
                Guard.Run(component, paused ? static c => c.OnAppPause(true) : static c => c.OnAppPause(false));
        }
    }

    /// <summary>Lets all components and services save their data. The process then ends.</summary>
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
        foreach (Action handler in Delegate.EnumerateInvocationList(Quitting))
            Guard.Run(handler);
    }

    static List<Component> Listeners()
    {
        ListenerBuffer.Clear();
        ListenerBuffer.AddRange(TypeRegistry.All<Component>());
        return ListenerBuffer;
    }

    /// <summary>Empties the world and sets the time to 0, as at the start of the process.</summary>
    public static void Reset()
    {
        Scenes.IsUnloading = true;
        // Objects that are being destroyed may create new ones, so repeat this a few times.
        const int Rounds = 4;
        for (int round = 0; round < Rounds && Roots.Count > 0; round++)
        {
            foreach (GameObject root in Roots.ToArray())
                root.DestroyNow();
        }
        Roots.Clear();
        PendingStarts.Clear();
        PendingDestroys.Clear();
        MainThreadActions.Clear();
        DelayedCalls.Reset();
        Routine.Reset();
        TypeRegistry.Reset();
        TimeScale.Clear();
        Time.Reset();
        Scenes.Reset();
        IsQuitting = false;
        IsPaused = false;
        MustWait = null;
        EndScene();
        foreach (Action reset in Resets.ToArray())
            Guard.Run(reset);
    }
}
