namespace Vantorix.Game;

/// <summary>A log that developers can also read on the screen.</summary>
public static partial class BPDebug
{
    public static void LogMessage(string msg, bool clearScreen = false, bool error = true)
    {
        if (error)
            Log.Error(msg);
        else
            Log.Info(msg);
    }
}
