using System.Runtime;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Lets the runtime compile code on other processors before it is needed, from a profile of an earlier run. Code that
/// can only be compiled at run time would otherwise take half of the start, and cause a stutter at the end of the first
/// battle. ./play records the profiles with a first flight and a second start when it builds. Each scene has its own
/// profile, because a run replaces those that it reads.
/// </summary>
static class EarlyCompilation
{
    const string FirstScene = "FirstScene";
    const string Loading = "LoadStart";

    static readonly HashSet<string> ProfiledScenes = [];

    static string Folder => Path.Combine(AppContext.BaseDirectory, "rehearsal");

    public static void Start()
    {
        try
        {
            Directory.CreateDirectory(Folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return;
        }
        ProfileOptimization.SetProfileRoot(Folder);
        ProfileOptimization.StartProfile("Start");
        Scenes.Loaded += static scene =>
        {
            // While the first loading bar fills, there is time to compile all that the scene after it needs.
            if (scene != Loading && ProfiledScenes.Add(scene))
                ProfileOptimization.StartProfile(
                    scene == FirstScene && PlayerShip.IsNewPlayer() ? "FirstFlight" : scene
                );
        };
    }
}
