using System.Collections;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Loads the templates of the first real scene while the loading bar starts to fill, a few per frame; all at once, they
/// would freeze that scene. Each is also created once and destroyed, because the first instance takes ten times as long
/// as the next. The garbage is collected at the end.
/// </summary>
public sealed class TemplatePreloader : Component
{
    const float StartDelay = 0.1f;
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(8);

    /// <summary>Tables that every battle uses.</summary>
    static readonly Type[] Tables = [typeof(PilotBook), typeof(BeamLooks)];

    /// <summary>Template paths by scene.</summary>
    public Dictionary<string, string[]> paths = [];

    protected override void Start() =>
        StartRoutine(
            Preload(Player.IsFirstTutorial() ? BattleMode.Campaign.Scene : LoadingController.FirstRealScene())
        );

    IEnumerator Preload(string scene)
    {
        yield return Wait.Seconds(StartDelay);
        foreach (Type table in Tables)
            RuntimeHelpers.RunClassConstructor(table.TypeHandle);
        yield return null;
        long frameStart = Stopwatch.GetTimestamp();
        foreach (string path in paths.GetValueOrDefault(scene) ?? [])
        {
            Templates.Preload(path);
            if (Stopwatch.GetElapsedTime(frameStart) > FrameBudget)
            {
                yield return null;
                frameStart = Stopwatch.GetTimestamp();
            }
            Templates.WarmUp(path);
            if (Stopwatch.GetElapsedTime(frameStart) < FrameBudget)
                continue;
            yield return null;
            frameStart = Stopwatch.GetTimestamp();
        }
        GC.Collect();
    }
}
