/*
 * Holds the home way to the DailyChallenge scene, with level 20.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Challenge = new("home_challenge", "icons/flag", HomePlace.Middle, 40) { Level = 20, Scene = "DailyChallenge" };
}
