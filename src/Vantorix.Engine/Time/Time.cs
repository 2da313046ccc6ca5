using System.Diagnostics;

namespace Vantorix.Engine;

/// <summary>The game's clocks. The logic runs at a fixed 60 updates per second.</summary>
public static class Time
{
    public const float FrameSeconds = 1f / 60;
    public const float PhysicsStepSeconds = 0.02f;

    static readonly Stopwatch SinceStart = Stopwatch.StartNew();

    /// <summary>Game time that passes in this frame, in seconds; 0 while paused.</summary>
    public static float Delta { get; private set; } = FrameSeconds;

    /// <summary>Real time that passes in this frame, in seconds.</summary>
    public static float UnscaledDelta => FrameSeconds;

    /// <summary>Game time of one physics step in seconds.</summary>
    public static float PhysicsDelta { get; private set; } = PhysicsStepSeconds;

    /// <summary>Game time in seconds. It stands still while the game is paused.</summary>
    public static double Now { get; private set; }

    /// <summary>Real time of all frames in seconds. It advances during a pause, too.</summary>
    public static double UnscaledNow { get; private set; }

    /// <summary>
    /// Replaces the clock behind <see cref="SecondsSinceLaunch"/> in tests, which must not depend on the speed of the
    /// machine.
    /// </summary>
    public static Func<double>? LaunchClock { get; set; }

    /// <summary>Real time since the start of the process, which no pause of the game can stop.</summary>
    public static double SecondsSinceLaunch => LaunchClock?.Invoke() ?? SinceStart.Elapsed.TotalSeconds;

    public static double SecondsSinceSceneLoaded => Now - sceneLoadedAt;

    public static int Frame { get; private set; }

    /// <summary>1 is normal, and 0 a pause.</summary>
    public static float Speed => GameSpeed.Current;

    static double sceneLoadedAt;

    /// <summary>Real seconds since the last physics step.</summary>
    static double secondsSincePhysicsStep;

    internal static void BeginFrame()
    {
        Frame++;
        Delta = FrameSeconds * Speed;
        PhysicsDelta = PhysicsStepSeconds * Speed;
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
        if (Speed <= 0)
            return 0;
        secondsSincePhysicsStep += UnscaledDelta;
        int steps = (int)(secondsSincePhysicsStep / PhysicsStepSeconds + Tolerance);
        secondsSincePhysicsStep -= steps * PhysicsStepSeconds;
        return steps;
    }

    /// <summary>Fraction of a physics step that has passed since the last one, 0 to 1.</summary>
    internal static float StepFraction => (float)(secondsSincePhysicsStep / PhysicsStepSeconds);

    internal static void MarkSceneLoaded() => sceneLoadedAt = Now;

    internal static void Reset()
    {
        Now = 0;
        UnscaledNow = 0;
        sceneLoadedAt = 0;
        secondsSincePhysicsStep = 0;
        Frame = 0;
        Delta = FrameSeconds;
        PhysicsDelta = PhysicsStepSeconds;
    }
}
