using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

/// <summary>Prints what a benchmark found, a line a figure.</summary>
static partial class BenchReport
{
    const int ThreadTime = 3;

    [LibraryImport("libc")]
    private static unsafe partial int clock_gettime(int clock, long* secondsAndNanoseconds);

    /// <summary>In milliseconds, of this thread alone, so that a busy machine does not count.</summary>
    public static unsafe double Busy()
    {
        long* time = stackalloc long[2];
        return OperatingSystem.IsLinux() && clock_gettime(ThreadTime, time) == 0 ? time[0] * 1e3 + time[1] / 1e6 : Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
    }

    /// <summary>The ratio is against a bare loop over plain arrays, measured in the same run.</summary>
    public static void Line(string name, double value, string unit, double? ratio = null) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit}{(ratio is { } r ? $" (ratio {r:0.0}x)" : "")}"));

    /// <summary>The median time of one run, in milliseconds.</summary>
    public static double Median(int runs, Action run)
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
