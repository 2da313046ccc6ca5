using System.Collections;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Prepares the templates of the next scene while the loading bar starts to fill. Otherwise, that scene would freeze
/// for a moment when it begins.
/// </summary>
public sealed class TemplatePreloader : Component
{
    const float StartDelay = 0.1f;

    /// <summary>The time that each frame may spend on preloading.</summary>
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(8);

    /// <summary>
    /// What is done with each template. The second step creates an object and destroys it, because the first object of
    /// a template takes ten times as long as the next. Either step may take longer than a frame.
    /// </summary>
    static readonly Action<string>[] Steps = [Templates.Preload, Templates.WarmUp];

    /// <summary>Tables that every battle uses.</summary>
    static readonly Type[] BattleTables = [typeof(PilotBook), typeof(BeamLooks)];

    public Dictionary<string, string[]> TemplatePathsByScene = [];

    /// <summary>For the data check: returns a message for each listed template that does not exist.</summary>
    public static IEnumerable<string> FindMissingTemplates()
    {
        GameObject firstScene = Templates.Create("Scenes/FirstScene", active: false);
        string[] paths =
        [
            .. firstScene.Get<TemplatePreloader>()!.TemplatePathsByScene.Values.SelectMany(static p => p),
        ];
        firstScene.DestroyNow();
        return from path in paths.Distinct()
            where !Templates.Exists(path)
            select $"Scenes/FirstScene.xml preloads the template {path}, which does not exist";
    }

    protected override void Start() =>
        StartRoutine(PreloadForScene(FirstTutorial.IsDue ? BattleMode.Campaign.Scene : LoadingScreen.GetFirstScene()));

    IEnumerator PreloadForScene(string scene)
    {
        yield return Wait.Seconds(StartDelay);
        foreach (Type table in BattleTables)
            RuntimeHelpers.RunClassConstructor(table.TypeHandle);
        yield return null;
        long frameStart = Stopwatch.GetTimestamp();
        foreach (string path in TemplatePathsByScene.GetValueOrDefault(scene) ?? [])
        {
            foreach (Action<string> step in Steps)
            {
                step(path);
                if (Stopwatch.GetElapsedTime(frameStart) <= FrameBudget)
                    continue;
                yield return null;
                frameStart = Stopwatch.GetTimestamp();
            }
        }
        GC.Collect();
    }
}
