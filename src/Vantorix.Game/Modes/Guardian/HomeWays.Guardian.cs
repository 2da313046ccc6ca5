/*
 * Declares the guardian home way, which takes its level and open action from GuardianManager.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Guardian = new("guardian", "icons/defence", HomePlace.Left, 65)
    {
        Level = GuardianManager.FirstLevel,
        Open = GuardianManager.FlyNext,
    };
}
