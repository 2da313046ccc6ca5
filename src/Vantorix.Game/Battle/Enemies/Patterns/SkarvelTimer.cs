namespace Vantorix.Game;

/// <summary>
/// The clock of all bullet patterns. It follows game time, but can be paused separately when a battle is decided.
/// </summary>
public static class SkarvelTimer
{
    static SkarvelTimer()
    {
        World.OnPhase(Phase.End, static () => FrameCount += IsPaused ? 0 : 1);
        World.OnSceneEnd(static () => (FrameCount, IsPaused) = (0, false));
    }

    /// <summary>Seconds of pattern time in this frame.</summary>
    public static float DeltaTime => IsPaused ? 0 : Time.Delta;

    public static float FrameCount { get; private set; }

    public static bool IsPaused { get; private set; }

    public static void Pause() => IsPaused = true;

    public static void Resume() => IsPaused = false;
}
