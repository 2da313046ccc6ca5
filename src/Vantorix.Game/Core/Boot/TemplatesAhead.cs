using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>Reads templates while the start's bar runs, some in each frame; the first battle would stand still for all of them.</summary>
public sealed class TemplatesAhead : Component
{
    static readonly TimeSpan Budget = TimeSpan.FromMilliseconds(30);

    public string[] paths = [];

    int next;

    protected override void Update()
    {
        for (long begun = Stopwatch.GetTimestamp(); next < paths.Length && Stopwatch.GetElapsedTime(begun) < Budget; next++)
            Templates.Prepare(paths[next]);
    }
}
