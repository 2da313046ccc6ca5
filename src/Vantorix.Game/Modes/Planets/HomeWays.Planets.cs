/*
 * Defines the planets way on the home screen's left, which opens UIPlanets.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Planets = new("planets", "icons/planet", HomePlace.Left, 55)
    {
        Level = 50,
        Introduced = 51,
        Open = static () => UIPlanets.Instance.Show(),
    };
}
