using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

/// <summary>Prints benchmark results, one figure per line.</summary>
static partial class BenchReport
{
    const int ThreadTime = 3;

    [LibraryImport("libc")]
    private static unsafe partial int clock_gettime(int clock, long* secondsAndNanoseconds);

    /// <summary>
    /// Returns the processor time of this thread in milliseconds, which is not affected by other load on the machine.
    /// </summary>
    public static unsafe double GetThreadMilliseconds()
    {
        long* time = stackalloc long[2];
        return OperatingSystem.IsLinux() && clock_gettime(ThreadTime, time) == 0
            ? time[0] * 1e3 + time[1] / 1e6
            : Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
    }

    /// <summary>
    /// Prints one figure. The ratio compares it with a minimal implementation that was measured in the same run.
    /// </summary>
    public static void Print(string name, double value, string unit, double? ratio = null) =>
        Console.WriteLine(
            string.Create(
                CultureInfo.InvariantCulture,
                $"{name}: {value:0.###} {unit}{(ratio is { } r ? $" (ratio {r:0.0}x)" : "")}"
            )
        );

    /// <summary>Returns the median duration of a run in milliseconds.</summary>
    public static double MeasureMedianMilliseconds(int runs, Action run)
    {
        double[] times = new double[runs];
        for (int i = 0; i < runs; i++)
        {
            long start = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[runs / 2];
    }
}
