using System.Diagnostics;

namespace Vantorix.Engine;

/// <summary>The game's clocks. The logic runs at a fixed 60 updates per second.</summary>
public static class Time
{
    public const float FrameSeconds = 1f / 60;
    public const float PhysicsStep = 0.02f;

    static readonly Stopwatch SinceStart = Stopwatch.StartNew();

    /// <summary>Game time of this update in seconds; 0 while paused.</summary>
    public static float Delta { get; private set; } = FrameSeconds;

    public static float UnscaledDelta => FrameSeconds;

    /// <summary>Game time of one physics step in seconds.</summary>
    public static float StepDelta { get; private set; } = PhysicsStep;

    public static double Now { get; private set; }
    public static double UnscaledNow { get; private set; }
    public static double RealSinceStart => SinceStart.Elapsed.TotalSeconds;
    public static double SinceSceneLoaded => Now - sceneLoadedAt;
    public static int Frame { get; private set; }
    public static float Scale => TimeScale.Current;

    static double sceneLoadedAt;

    /// <summary>Real seconds since the last physics step.</summary>
    static double unsteppedSeconds;

    internal static void BeginFrame()
    {
        Frame++;
        Delta = FrameSeconds * Scale;
        StepDelta = PhysicsStep * Scale;
        Now += Delta;
        UnscaledNow += UnscaledDelta;
    }

    /// <summary>
    /// Returns the number of physics steps for this update. Slow motion does not change the number, but shortens each
    /// step.
    /// </summary>
    internal static int TakePhysicsSteps()
    {
        const double Tolerance = 1e-6;
        if (Scale <= 0)
            return 0;
        unsteppedSeconds += UnscaledDelta;
        int steps = (int)(unsteppedSeconds / PhysicsStep + Tolerance);
        unsteppedSeconds -= steps * PhysicsStep;
        return steps;
    }

    /// <summary>Fraction of a physics step that has passed since the last one, 0 to 1.</summary>
    internal static float StepFraction => (float)(unsteppedSeconds / PhysicsStep);

    internal static void MarkSceneLoaded() => sceneLoadedAt = Now;

    internal static void Reset()
    {
        Now = 0;
        UnscaledNow = 0;
        sceneLoadedAt = 0;
        unsteppedSeconds = 0;
        Frame = 0;
        Delta = FrameSeconds;
        StepDelta = PhysicsStep;
    }
}
