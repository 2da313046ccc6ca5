/*
 * Declares the ways to the leaderboards, opened on today's board, and to the season, whose note
 * shows the time left only while a season runs.
 */
namespace Vantorix.Game;

public static partial class MatchWays
{
    public static readonly MatchWay Ranking = new("match_ranking", "icons/trophy", MatchPlace.Foot, 30) { IsForFlyers = true, Open = static () => UIPVPRanking.Open(RankingBoard.Today) };

    public static readonly MatchWay Season = new("match_season", "icons/medal", MatchPlace.Foot, 40)
    {
        IsForFlyers = true,
        Open = MatchHub.OpenSeason,
        News = static () => MatchSeasons.Waiting,
        Note = static () => MatchSeasons.IsRunning ? EventTime.Text(MatchSeasons.Left) : "",
    };
}
