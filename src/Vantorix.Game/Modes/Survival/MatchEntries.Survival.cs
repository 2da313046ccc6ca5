namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Survival = new("survival_title", "tiles/match-survival", MatchHubSlot.Tile, 30)
    {
        Rules = "survival_help",
        Note = static () => RaceOfTheDay.Note,
        Open = UISurvivalPlayCost.Open,
        News = static () => SurvivalAwards.ClaimableCount,
    };
}
