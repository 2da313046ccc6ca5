namespace Vantorix.Engine;

public static partial class World
{
    /// <summary>
    /// While this returns true, a game without a window waits with its next update. Otherwise it runs as fast as it
    /// can, which would leave the other players of an online mode behind.
    /// </summary>
    public static Func<bool>? WaitCondition { get; set; }

    /// <summary>Whether the game is in the background: minimised, or behind another window.</summary>
    public static bool IsInBackground { get; private set; }

    /// <summary>Called when the game is sent to the background or comes back.</summary>
    public static void SetInBackground(bool isInBackground)
    {
        IsInBackground = isInBackground;
        foreach (Component component in ComponentRegistry.FindAll<Component>())
        {
            if (component.Callbacks.BackgroundChanged && component.Exists())
                SafeCall.Run(component, c => c.OnBackgroundChanged(isInBackground));
        }
    }

    /// <summary>
    /// Lets all components and services save their data. The main loop ends when it sees <see cref="IsQuitting"/>.
    /// </summary>
    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        foreach (Component component in ComponentRegistry.FindAll<Component>())
        {
            if (component.Callbacks.Quit && component.Exists())
                SafeCall.Run(component, static c => c.OnQuit());
        }
        foreach (Action handler in Delegate.EnumerateInvocationList(Quitting))
            SafeCall.Run(handler);
    }

    /// <summary>Empties the world and sets the time to 0, as at the start of the process.</summary>
    public static void Reset()
    {
        Scenes.IsUnloading = true;
        DestroyAll(static () => Roots);
        Roots.Clear();
        PendingStarts.Clear();
        PendingDestroys.Clear();
        MainThreadActions.Clear();
        DelayedCalls.Reset();
        Routine.Reset();
        ComponentRegistry.Clear();
        GameSpeed.Clear();
        Time.Reset();
        Scenes.Reset();
        IsQuitting = false;
        IsInBackground = false;
        WaitCondition = null;
        RunSceneEndActions();
        foreach (Action reset in ResetActions.ToArray())
            SafeCall.Run(reset);
    }

    /// <summary>
    /// Destroys all objects that <paramref name="find"/> returns. It is called again for objects that were created
    /// meanwhile, such as explosions.
    /// </summary>
    internal static void DestroyAll(Func<IEnumerable<GameObject>> find)
    {
        const int MaxRounds = 4;
        for (int round = 0; round < MaxRounds && find().Any(); round++)
        {
            foreach (GameObject root in find().ToArray())
                root.DestroyNow();
        }
    }
}
