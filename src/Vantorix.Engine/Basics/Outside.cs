namespace Vantorix.Engine;

/// <summary>Reaches the player while another window is in front.</summary>
public static class Outside
{
    /// <summary>Takes one line. None where there is no window.</summary>
    public static Action<string>? Notify { get; set; }
}
