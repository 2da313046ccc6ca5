/*
 * Describes survival as a tile whose note and news are delegates, so they are read when called.
 */
namespace Vantorix.Game;

public static partial class MatchWays
{
    public static readonly MatchWay Survival = new("survival_title", "tiles/match-survival", MatchPlace.Tile, 30)
    {
        Rules = "survival_help",
        Note = static () => RaceOfTheDay.Note,
        Open = UISurvivalPlayCost.Open,
        News = static () => SurvivalAwards.WaitingToday,
    };
}
