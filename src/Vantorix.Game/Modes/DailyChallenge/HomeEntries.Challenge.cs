/*
 * Declares the home entry that leads to the DailyChallenge scene from level 20.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Challenge = new("home_challenge", "icons/flag", HomePlace.Middle, order: 40)
    {
        UnlockLevel = 20,
        Scene = "DailyChallenge",
    };
}
