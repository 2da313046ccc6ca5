using System.Diagnostics;
using System.Globalization;

/// <summary>Prints what a benchmark found, a line a figure.</summary>
static class BenchReport
{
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
