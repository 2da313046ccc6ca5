/*
 * Declares the left-hand home entry that opens MiniBossPopup, with its unlock level taken from
 * MiniBossStages.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry SmallBosses = new("small_bosses_title", "icons/boss", HomePlace.Left, order: 60)
    {
        UnlockLevel = MiniBossStages.UnlockLevel,
        OpenAction = static () => MiniBossPopup.Instance.Show(),
    };
}
