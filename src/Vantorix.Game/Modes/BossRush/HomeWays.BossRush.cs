/*
 * Defines the home way that begins a rush visit, with level 27 and news from RushClaim.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    const int BossRushLevel = 27;

    public static readonly HomeWay BossRush = new("rush_title", "icons/boss-rush-point", HomePlace.Left, 45)
    {
        Level = BossRushLevel,
        Open = RushVisit.Begin,
        HasNews = static () => RushClaim.IsDue,
    };
}
