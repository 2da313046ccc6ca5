namespace Vantorix.Game;

/// <summary>When the weekly hunt ends.</summary>
public static class HuntTimes
{
    public static DateTime End;
    public static TimeSpan TimeLeft;
}
