namespace Vantorix.Game;

public static partial class MatchWays
{
    public static readonly MatchWay Survival = new("survival_title", "tiles/match-survival", MatchPlace.Wide, 20)
    {
        Open = UISurvivalPlayCost.Open,
        News = static () => SurvivalAwards.WaitingToday,
    };
}
