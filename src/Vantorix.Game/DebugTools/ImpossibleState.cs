namespace Vantorix.Game;

/// <summary>Reports states that must never occur, because the code contains a mistake.</summary>
static class ImpossibleState
{
    /// <summary>
    /// Writes the message and the stack trace to the log. While the developers' panel exists, it also opens the log,
    /// and pauses the game.
    /// </summary>
    public static void Report(string message, bool pause = true)
    {
        DeveloperLog.LogError($"<color=red>{message}</color>");
        if (DevPanel.Instance is not { } panel || !panel.Exists())
            return;
        panel.LastError = message;
        // Open the log only after the caller has finished, because it may be doing the last save before the game exits.
        World.RunOnMainThread(DevPanel.OpenLog);
        if (pause)
            panel.Speed.SetPaused(true);
    }
}
