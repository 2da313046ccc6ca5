namespace Vantorix.Game;

/// <summary>A desktop keeps still: the switches for shaking stay hidden.</summary>
public static class MGVibrator
{
    public const bool isAvailable = false;
}
