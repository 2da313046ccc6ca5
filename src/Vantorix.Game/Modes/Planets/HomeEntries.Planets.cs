/*
 * Defines the planets entry on the left of the home screen, which opens the planets popup.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Planets = new("planet_title", "icons/planet", HomePlace.Left, order: 55)
    {
        UnlockLevel = 50,
        AnnounceLevel = 51,
        OpenAction = static () => PlanetsPopup.Instance.Show(),
    };
}
