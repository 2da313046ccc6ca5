/*
 * Declares the match entries for the leaderboards, which open on today's board, and for the
 * season.
 */
namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Ranking = new(
        "match_ranking",
        "icons/trophy",
        MatchHubSlot.SmallButton,
        order: 30
    )
    {
        NeedsFirstMatch = true,
        OpenAction = static () => MatchRankingScreen.Open(RankingBoard.Today),
    };

    /// <summary>
    /// Count and note are delegates, so each call reads the season's current state; while no season
    /// runs, the note is empty.
    /// </summary>
    public static readonly MatchEntry Season = new("match_season", "icons/medal", MatchHubSlot.SmallButton, order: 40)
    {
        NeedsFirstMatch = true,
        OpenAction = SeasonResultNotice.OpenResultOrSeason,
        ClaimableCount = static () => MatchSeasons.ClaimableCount,
        Note = static () => MatchSeasons.IsRunning ? EventTime.FormatTimeLeft(MatchSeasons.TimeLeft) : "",
    };
}
