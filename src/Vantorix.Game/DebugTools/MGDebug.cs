namespace Vantorix.Game;

/// <summary>Log lines for developers.</summary>
public static partial class MGDebug
{
    /// <summary>The scene in which a ship's interface is tried out: texts and start-up leave it alone.</summary>
    public static bool isTestingShipUI => Scenes.Active == "TestUIShip";

    /// <summary>Written only while the developer tools are on.</summary>
    public static void Log(string developer, string text, string? color = null)
    {
        if (MGDebugHotkey.instance.IsAlive())
            Engine.Log.Info($"[{developer}] {text}");
    }

    public static void LogError(string text, string? color = null) => Engine.Log.Error(text);
}
