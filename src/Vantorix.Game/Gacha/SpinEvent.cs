namespace Vantorix.Game;

/// <summary>The event of the wheel, and the time until its next free turn.</summary>
public static class SpinEvent
{
    /// <summary>Whether the wheel belongs to an event now.</summary>
    public static bool IsRunning;
    public static int SecondsUntilFreeTurn;
    public static int Season;
}
