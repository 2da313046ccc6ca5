namespace Vantorix.Engine;

/// <summary>Notifies the player while another window is in front.</summary>
public static class BackgroundNotifier
{
    /// <summary>Shows one line of text. Null where there is no window.</summary>
    public static Action<string>? Notify { get; set; }
}
