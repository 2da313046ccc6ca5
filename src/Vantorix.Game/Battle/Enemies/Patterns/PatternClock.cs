namespace Vantorix.Game;

/// <summary>
/// The clock of all bullet patterns. It follows game time, but can be paused separately when a battle is decided.
/// </summary>
public static class PatternClock
{
    static PatternClock()
    {
        World.OnPhase(FramePhase.FrameEnd, CountFrame);
        World.OnSceneEnd(Reset);
    }

    /// <summary>Seconds of pattern time in this frame.</summary>
    public static float DeltaTime => IsPaused ? 0 : Time.Delta;

    public static float FrameCount { get; private set; }

    public static bool IsPaused { get; private set; }

    public static void Pause() => IsPaused = true;

    public static void Resume() => IsPaused = false;

    static void CountFrame()
    {
        if (!IsPaused)
            FrameCount++;
    }

    static void Reset()
    {
        FrameCount = 0;
        IsPaused = false;
    }
}
