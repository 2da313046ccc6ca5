using System.Runtime;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Lets the runtime compile code on other processors before it is needed, from a profile of an earlier run. Code that
/// can only be compiled at run time would otherwise take half of the start, and cause a stutter at the end of the first
/// battle. When ./play builds the game, it records the profiles in two runs: a first flight and a second start. Each
/// run overwrites the profiles that it uses, so each scene has a profile of its own.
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
        Scenes.Loaded += StartProfileOf;
    }

    static void StartProfileOf(string scene)
    {
        // The profile of the first scene also covers the loading scene after it: while the first loading bar fills,
        // there is time to compile what both need.
        if (scene == Loading)
            return;
        bool isFirstVisit = ProfiledScenes.Add(scene);
        if (!isFirstVisit)
            return;
        bool isFirstFlight = scene == FirstScene && PlayerShip.IsNewPlayer();
        ProfileOptimization.StartProfile(isFirstFlight ? "FirstFlight" : scene);
    }
}
