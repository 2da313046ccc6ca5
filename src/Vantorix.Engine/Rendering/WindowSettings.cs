namespace Vantorix.Engine;

public static class WindowSettings
{
    /// <summary>Whether the game fills the whole screen, without a window frame.</summary>
    public static bool IsFullScreen { get; set; }
}
