/*
 * Ties each mode's loading scene to a callback that builds the screen from one shared template.
 */
namespace Vantorix.Game;

/// <summary>Registers a loading scene for the battle of each mode.</summary>
static class LoadingScenes
{
    const string Screen = "UI/LoadingScreen";

    public static void Register()
    {
        foreach (BattleMode mode in BattleMode.All)
        {
            Scenes.Register(
                mode.LoadingScene,
                () =>
                {
                    // Inactive at first, because Start reads Mode to pick the battle scene and
                    // would otherwise risk finding the default, Campaign.
                    GameObject screen = Templates.Create(Screen, active: false);
                    screen.Get<LoadingScreen>()!.Mode = mode;
                    screen.SetActive(true);
                }
            );
        }
    }
}
