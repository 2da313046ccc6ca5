using System.Collections;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Reads the templates of the scene that comes first while the start's bar begins to fill and nothing else is to be done,
/// some in each frame; the scene itself would stand still for all of them. Each is also made once and thrown away, for the
/// first of a kind takes ten times as long as the next. What that leaves behind is cleared at once.
/// </summary>
public sealed class TemplatesAhead : Component
{
    const float AfterFirstPicture = 0.1f;
    static readonly TimeSpan Budget = TimeSpan.FromMilliseconds(8);

    /// <summary>Tables that every battle asks.</summary>
    static readonly Type[] Tables = [typeof(PilotBook), typeof(BeamLooks)];

    /// <summary>By scene.</summary>
    public Dictionary<string, string[]> paths = [];

    protected override void Start() => StartRoutine(Read(StartupLanguageLoader.IsNewcomer ? BattleMode.Campaign.Scene : LoadingController.FirstRealScene()));

    IEnumerator Read(string scene)
    {
        yield return Wait.Seconds(AfterFirstPicture);
        foreach (Type table in Tables)
            RuntimeHelpers.RunClassConstructor(table.TypeHandle);
        yield return null;
        long begun = Stopwatch.GetTimestamp();
        foreach (string path in paths.GetValueOrDefault(scene) ?? [])
        {
            Templates.Prepare(path);
            if (Stopwatch.GetElapsedTime(begun) > Budget)
            {
                yield return null;
                begun = Stopwatch.GetTimestamp();
            }
            Templates.Rehearse(path);
            if (Stopwatch.GetElapsedTime(begun) < Budget)
                continue;
            yield return null;
            begun = Stopwatch.GetTimestamp();
        }
        GC.Collect();
    }
}
