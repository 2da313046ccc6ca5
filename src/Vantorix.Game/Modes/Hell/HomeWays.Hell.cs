/*
 * Declares the hell home way, which takes its level and open action from HellLevels.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Hell = new("hell", "icons/fire", HomePlace.Left, 70)
    {
        Level = HellLevels.FirstLevel,
        Open = HellLevels.FlyNext,
    };
}
