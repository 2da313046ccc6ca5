using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Reports how long the frames of a run took, scene by scene, and prints each one that a player would have noticed.
/// </summary>
public sealed partial class FrameLog
{
    /// <summary>A frame that takes longer from its beginning to its end is printed.</summary>
    const double NoticeableMilliseconds = 50;

    /// <summary>A frame that takes more processor time is printed, even if it is drawn in time.</summary>
    const double MaxWorkMilliseconds = 20;

    /// <summary>The clock that counts the processor time of the calling thread (CLOCK_THREAD_CPUTIME_ID).</summary>
    const int ThreadTimeClock = 3;

    /// <summary>
    /// Contains three numbers for this thread: nanoseconds on a processor, nanoseconds of waiting for one, and the
    /// number of time slices.
    /// </summary>
    const string SchedulerFile = "/proc/thread-self/schedstat";

    /// <summary>How many milliseconds a frame took, and the update in it.</summary>
    readonly record struct Frame(double All, double Update);

    readonly Dictionary<string, List<Frame>> framesByScene = [];

    long frameStart;
    long updateEnd;

    // What the counters at the end of this class showed at the beginning of the frame, in milliseconds.
    double compileTimeBefore;
    double processorTimeBefore;
    double waitingTimeBefore;

    /// <summary>Processor time of the update in milliseconds.</summary>
    double updateProcessorTime;

    public void Begin()
    {
        frameStart = Stopwatch.GetTimestamp();
        compileTimeBefore = CompileMilliseconds;
        waitingTimeBefore = WaitingMilliseconds;
        processorTimeBefore = ProcessorMilliseconds;
    }

    /// <summary>Must be called between the update and the drawing of each frame.</summary>
    public void EndUpdate()
    {
        updateEnd = Stopwatch.GetTimestamp();
        updateProcessorTime = ProcessorMilliseconds - processorTimeBefore;
    }

    public void End(int texturePages, int drawCalls)
    {
        Frame frame = new(
            Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds,
            Stopwatch.GetElapsedTime(frameStart, updateEnd).TotalMilliseconds
        );
        if (!framesByScene.TryGetValue(Scenes.ActiveName, out List<Frame>? frames))
            framesByScene[Scenes.ActiveName] = frames = [];
        frames.Add(frame);
        double processorTime = ProcessorMilliseconds - processorTimeBefore;
        if (frame.All <= NoticeableMilliseconds && processorTime <= MaxWorkMilliseconds)
            return;
        double waitingTime = WaitingMilliseconds - waitingTimeBefore;
        double compileTime = CompileMilliseconds - compileTimeBefore;
        long megabytes = Environment.WorkingSet / 1_000_000;
        string report = string.Create(
            CultureInfo.InvariantCulture,
            $"slow frame of {frame.All:0} ms after {Time.UnscaledNow:0.0} s in {Scenes.ActiveName}: "
                + $"update {frame.Update:0} ms; "
                + $"processor time {processorTime:0} ms, {updateProcessorTime:0} ms of it in the update; "
                + $"waiting for a processor {waitingTime:0} ms; compiling {compileTime:0} ms; "
                + $"{texturePages} textures, {drawCalls} draw calls, {megabytes} MB"
        );
        Console.WriteLine(report);
    }

    /// <summary>Prints the median, the 99th percentile and the maximum for each scene, in milliseconds.</summary>
    public void Report()
    {
        foreach ((string scene, List<Frame> frames) in framesByScene)
        {
            string all = FormatPercentiles(frames, static f => f.All);
            string updates = FormatPercentiles(frames, static f => f.Update);
            Console.WriteLine(
                $"{scene, -16} {frames.Count, 6} frames; "
                    + $"median, 99 % and longest in ms: {all}, of it the update: {updates}"
            );
        }
    }

    static string FormatPercentiles(List<Frame> frames, Func<Frame, double> part)
    {
        double[] sorted = [.. frames.Select(part).Order()];
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{sorted[sorted.Length / 2], 6:0.0} {sorted[sorted.Length * 99 / 100], 6:0.0} {sorted[^1], 6:0.0}"
        );
    }

    /// <summary>Milliseconds that this thread has spent on compiling methods.</summary>
    static double CompileMilliseconds => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

    /// <summary>Processor time of this thread in milliseconds, without the time it spent waiting for others.</summary>
    static unsafe double ProcessorMilliseconds
    {
        get
        {
            long* secondsAndNanoseconds = stackalloc long[2];
            return OperatingSystem.IsLinux() && clock_gettime(ThreadTimeClock, secondsAndNanoseconds) == 0
                ? secondsAndNanoseconds[0] * 1e3 + secondsAndNanoseconds[1] / 1e6
                : 0;
        }
    }

    [LibraryImport("libc")]
    private static unsafe partial int clock_gettime(int clock, long* secondsAndNanoseconds);

    /// <summary>Milliseconds in which this thread was ready to run but had no processor.</summary>
    static double WaitingMilliseconds =>
        File.Exists(SchedulerFile)
            ? double.Parse(File.ReadAllText(SchedulerFile).Split(' ')[1], CultureInfo.InvariantCulture) / 1e6
            : 0;
}
