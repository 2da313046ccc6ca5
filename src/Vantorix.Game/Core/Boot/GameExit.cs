namespace Vantorix.Game;

/// <summary>
/// Ends or restarts the game. A restart is needed when other progress was loaded, because every screen still holds old
/// values.
/// </summary>
public static class GameExit
{
    static GameExit() => World.OnReset(static () => MustRestartInWindow = false);

    /// <summary>Whether the game quits only in order to start again.</summary>
    public static bool ShouldStartAgain { get; private set; }

    /// <summary>
    /// Whether the game has to start again before its next frame, in the same window. This is possible as long as the
    /// player has not seen any screen.
    /// </summary>
    public static bool MustRestartInWindow { get; internal set; }

    public static void Quit(bool restart)
    {
        ShouldStartAgain = restart;
        Log.Info("--------------- QUIT APPLICATION ---------------");
        World.Quit();
    }
}
