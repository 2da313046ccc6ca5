using System.Globalization;

namespace Vantorix.Bench;

/// <summary>A line a figure: "name: value unit (ratio x)", the ratio against a bare loop of the same run.</summary>
static class Report
{
    public static void Line(string name, double value, string unit, double? floor = null) => Console.WriteLine(string.Create(
        CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit}{(floor is { } bare ? $" (ratio {value / bare:0.0})" : "")}"));

    public static double Median(double[] values)
    {
        double[] sorted = [.. values.Order()];
        return sorted[sorted.Length / 2];
    }
}
