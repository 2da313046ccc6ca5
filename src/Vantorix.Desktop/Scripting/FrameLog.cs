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
    /// <summary>Longer frames are printed, and so are those for which the processor worked this long.</summary>
    const double NoticeableMilliseconds = 50;
    const double MaxWorkMilliseconds = 20;

    /// <summary>The clock that counts the processor time of the calling thread (CLOCK_THREAD_CPUTIME_ID).</summary>
    const int ThreadTimeClock = 3;

    /// <summary>Contains the time on a processor, the time waiting for one, and the number of time slices.</summary>
    const string SchedulerFile = "/proc/thread-self/schedstat";

    [LibraryImport("libc")]
    private static unsafe partial int clock_gettime(int clock, long* secondsAndNanoseconds);

    /// <summary>Processor time of this thread in milliseconds, without the time it spent waiting for others.</summary>
    static unsafe double ThreadMilliseconds
    {
        get
        {
            long* time = stackalloc long[2];
            return OperatingSystem.IsLinux() && clock_gettime(ThreadTimeClock, time) == 0
                ? time[0] * 1e3 + time[1] / 1e6
                : 0;
        }
    }

    /// <summary>Milliseconds in which this thread was ready to run but had no processor.</summary>
    static double StalledMilliseconds =>
        File.Exists(SchedulerFile)
            ? double.Parse(File.ReadAllText(SchedulerFile).Split(' ')[1], CultureInfo.InvariantCulture) / 1e6
            : 0;

    /// <summary>Milliseconds for the whole frame, and for the update in it.</summary>
    readonly record struct Frame(double All, double Update);

    readonly Dictionary<string, List<Frame>> scenes = [];

    /// <summary>When the frame began, and when its update was done.</summary>
    long frameStart;
    long updateEnd;

    /// <summary>The counters below at the beginning of the frame, in milliseconds.</summary>
    double compiledBefore;
    double busyBefore;
    double stalledBefore;

    /// <summary>Processor time of the update in milliseconds.</summary>
    double updateMilliseconds;

    static double CompileMilliseconds => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

    public void Begin()
    {
        frameStart = Stopwatch.GetTimestamp();
        compiledBefore = CompileMilliseconds;
        stalledBefore = StalledMilliseconds;
        busyBefore = ThreadMilliseconds;
    }

    /// <summary>Must be called between the update and the drawing of each frame.</summary>
    public void EndUpdate()
    {
        updateEnd = Stopwatch.GetTimestamp();
        updateMilliseconds = ThreadMilliseconds - busyBefore;
    }

    public void End(int texturePages, int drawCalls)
    {
        Frame frame = new(
            Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds,
            Stopwatch.GetElapsedTime(frameStart, updateEnd).TotalMilliseconds
        );
        if (!scenes.TryGetValue(Scenes.Active, out List<Frame>? frames))
            scenes[Scenes.Active] = frames = [];
        frames.Add(frame);
        double working = ThreadMilliseconds - busyBefore;
        if (frame.All > NoticeableMilliseconds || working > MaxWorkMilliseconds)
            Print(
                $"slow frame of {frame.All:0} ms after {Time.NowIncludingPauses:0.0} s in {Scenes.Active}: update {frame.Update:0} ms; processor time {working:0} ms, {updateMilliseconds:0} ms of it in the update; waiting for a processor {StalledMilliseconds - stalledBefore:0} ms; compiling {CompileMilliseconds - compiledBefore:0} ms; {texturePages} textures, {drawCalls} draw calls, {Environment.WorkingSet / 1_000_000} MB"
            );
    }

    /// <summary>Prints median, 99th percentile and maximum for each scene, in milliseconds.</summary>
    public void Report()
    {
        foreach ((string scene, List<Frame> frames) in scenes)
            Print(
                $"{scene, -16} {frames.Count, 6} frames; median, 99 % and longest in ms: {Percentiles(frames, static f => f.All)}, of it the update: {Percentiles(frames, static f => f.Update)}"
            );
    }

    static string Percentiles(List<Frame> frames, Func<Frame, double> part)
    {
        double[] sorted = [.. frames.Select(part).Order()];
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{sorted[sorted.Length / 2], 6:0.0} {sorted[sorted.Length * 99 / 100], 6:0.0} {sorted[^1], 6:0.0}"
        );
    }

    static void Print(FormattableString line) => Console.WriteLine(FormattableString.Invariant(line));
}
