/*
 * Declares the left-hand home way that opens UIMiniBosses, with its level taken from
 * MiniBossLadder.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay SmallBosses = new("small_bosses", "icons/boss", HomePlace.Left, 60)
    {
        Level = MiniBossLadder.FirstLevel,
        Open = static () => UIMiniBosses.Instance.Show(),
    };
}
