using System.Runtime;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Code that is made for the game's own types only while it runs costs half of a start, and a jolt at the end of the first
/// battle. The runtime can note what a run needed, and make it on other processors the next time: ./play lets it see a first
/// flight and a second start when it builds. Each scene has notes of its own, for a run replaces those that it reads.
/// </summary>
static class Rehearsal
{
    const string FirstPicture = "FirstScene", Loading = "LoadStart";

    static readonly HashSet<string> seen = [];

    static string Folder => Path.Combine(AppContext.BaseDirectory, "rehearsal");

    public static void Recall()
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
            // While the start's bar fills there is time for all that the scene behind it will need.
            if (scene != Loading && seen.Add(scene))
                ProfileOptimization.StartProfile(scene == FirstPicture && StartupLanguageLoader.IsNewcomer ? "FirstFlight" : scene);
        };
    }
}
