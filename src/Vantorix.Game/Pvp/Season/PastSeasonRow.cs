/*
 * Displays one past season, deriving league icon, stars and title from its final points and the
 * month from its number.
 */
namespace Vantorix.Game;

/// <summary>A past season and the title that the player earned in it.</summary>
public sealed class PastSeasonRow : Component
{
    public Image LeagueImage = null!;
    public Image[] Stars = [];
    public Text SeasonText = null!;
    public Text MonthText = null!;
    public Text TitleText = null!;
    public Text PointsText = null!;

    public void Show(int season, int points)
    {
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        // Sets lit and unlit stars alike: a count of 2 lights indexes 0 and 1.
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < MatchStanding.GetStarCount(points) ? "ui/star-on" : "ui/star-off");
        SeasonText.Value = Localize("match_season_number", season);
        // Counted back from the current season's end: if that is 1 July, the season before it
        // began on 1 May and shows month 5.
        MonthText.Value = MatchSeasons.GetMonthText(season);
        TitleText.Value = MatchSeasons.GetTitle(points);
        PointsText.Value = FormatNumber(points);
    }
}
