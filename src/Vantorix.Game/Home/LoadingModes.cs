/*
 * Registers, for each battle mode, a callback that builds its loading screen from one shared
 * template.
 */
namespace Vantorix.Game;

/// <summary>The loading scenes: one leads into each mode's battle.</summary>
static class LoadingModes
{
    const string Screen = "UI/LoadingScreen";

    public static void Register()
    {
        foreach (BattleMode mode in BattleMode.All)
        {
            Scenes.Register(mode.Loading, () =>
            {
                // Stays inactive until the mode is set, so activation already finds it.
                GameObject screen = Templates.Create(Screen, active: false);
                screen.Get<LoadingController>()!.mode = mode;
                screen.SetActive(true);
            });
        }
    }
}
