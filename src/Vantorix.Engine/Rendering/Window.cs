namespace Vantorix.Engine;

/// <summary>What the game may want of the window that it runs in.</summary>
public static class Window
{
    /// <summary>No frame, no other windows: the whole screen.</summary>
    public static bool FillsScreen { get; set; }
}
