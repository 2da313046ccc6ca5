using System.Runtime;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Lets the runtime compile methods on other processors before they are needed. Otherwise compiling would take half of
/// the start, and cause a stutter at the end of the first battle.
/// <para>
/// The runtime knows these methods from profiles, which are lists of what earlier runs have used. When ./play builds
/// the game, it records them in two runs: a first flight and a second start. A run overwrites the profiles that it
/// uses, so each scene has a profile of its own.
/// </para>
/// </summary>
static class EarlyCompilation
{
    const string FirstScene = "FirstScene";
    const string LoadingScene = "Startup";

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
        Scenes.Loaded += StartSceneProfile;
    }

    static void StartSceneProfile(string scene)
    {
        // The profile of the first scene also covers the loading scene after it: while the first loading bar fills,
        // there is time to compile what both need.
        if (scene == LoadingScene)
            return;
        bool isFirstVisit = ProfiledScenes.Add(scene);
        if (!isFirstVisit)
            return;
        // A new player flies a level before the home screen appears, which needs other code.
        bool isFirstFlight = scene == FirstScene && FirstTutorial.IsDue;
        ProfileOptimization.StartProfile(isFirstFlight ? "FirstFlight" : scene);
    }
}
