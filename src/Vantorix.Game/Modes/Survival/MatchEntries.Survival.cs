/*
 * Describes survival as a tile of the match hub; its note and claimable count are recomputed
 * whenever their delegates run.
 */
namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Survival = new("survival_title", "tiles/match-survival", MatchHubSlot.Tile, 30)
    {
        RulesKey = "survival_help",
        Note = static () => RaceOfTheDay.GetNameWithTimeLeft(),
        OpenAction = SurvivalEntryPopup.RequestAndShow,
        ClaimableCount = static () => SurvivalAwards.ClaimableCount,
    };
}
