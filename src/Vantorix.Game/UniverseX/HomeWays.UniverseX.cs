/*
 * Describes the home screen button that leads to the roguelite mode from level 23.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>
    /// Opening it clears the static quest flag of ItemManager as well.
    /// </summary>
    public static readonly HomeWay Universe = new("home_universe", "icons/universe", HomePlace.Middle, 20)
    {
        Level = 23,
        News = static () => UniverseXManager.Instance.Waiting,
        Scene = "UniverseXHome",
        Open = static () => ItemManager.isQuestAvailable = false,
    };
}
