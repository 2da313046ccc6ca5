namespace Vantorix.Game;

public static partial class MatchWays
{
    public static readonly MatchWay Survival = new("survival_title", "tiles/match-survival", MatchPlace.Below, 10)
    {
        Open = UISurvivalPlayCost.Open,
        News = static () => SurvivalAwards.WaitingToday,
    };
}
