namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Ranking = new("match_ranking", "icons/trophy", MatchHubSlot.Foot, 30)
    {
        NeedsFirstMatch = true,
        Open = static () => UIPVPRanking.Open(RankingBoard.Today),
    };

    public static readonly MatchEntry Season = new("match_season", "icons/medal", MatchHubSlot.Foot, 40)
    {
        NeedsFirstMatch = true,
        Open = MatchHub.OpenSeason,
        News = static () => MatchSeasons.ClaimableCount,
        Note = static () => MatchSeasons.IsRunning ? EventTime.Text(MatchSeasons.Left) : "",
    };
}
