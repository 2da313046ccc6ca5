using System.Globalization;

namespace Vantorix.Game;

/// <summary>A row in the ranking of a tournament, or in the all-time ranking.</summary>
public sealed class TournamentRankingRow : Component
{
    public Image Background = null!;
    public Image AvatarImage = null!;
    public Image Flag = null!;
    public Image Medal = null!;
    public Text PlaceText = null!;
    public Text NameText = null!;
    public Text WaveText = null!;
    public Text TimeText = null!;
    public PrizeTag Prize = null!;
    public PrizeTag Points = null!;

    /// <summary>Shows a player's result in one tournament, with the prizes for the place.</summary>
    /// <param name="place">0 for a player who has no place yet.</param>
    public void ShowPlayer(int place, TournamentScore player, bool isOwn)
    {
        ShowPlaceAndName(place, player.PlayerId, player.Name, player.CountryCode, player.Avatar, isOwn);
        WaveText.Value = player.Wave.ToString(CultureInfo.InvariantCulture);
        TimeText.Value = player.DurationText;
        Prize.Show(CurrentTournament.Instance.GetPrizes(place).FirstOrDefault());
        Points.ShowPoints(CurrentTournament.Instance.GetPoints(place));
    }

    /// <summary>Shows a player's points in the all-time ranking, which has no prizes.</summary>
    public void ShowPlayer(int place, PointTotal player, bool isOwn)
    {
        ShowPlaceAndName(place, player.PlayerId, player.Name, player.CountryCode, player.Avatar, isOwn);
        WaveText.Value = "";
        TimeText.Value = FormatNumber(player.Score);
        Prize.Show(null);
        Points.ShowPoints(0);
    }

    void ShowPlaceAndName(int place, string id, string name, string country, int avatar, bool isOwn)
    {
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        RankingPlace.Show(place, Medal, PlaceText);
        AvatarImage.Sprite = Avatars.GetPicture(avatar);
        Countries.ShowFlag(Flag, country);
        this.OpenOnClick(id);
        NameText.Value = Text.Escape(name);
    }
}
