/*
 * Fills one ranking row: each SetData overload hands the place and player details to the shared
 * Show, then writes the four result columns from its own kind of score.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>A row in the ranking of a tournament, or in the all-time ranking.</summary>
public sealed class TourUserRankItem : Component
{
    public Image back = null!;
    public Image face = null!;
    public Image flag = null!;
    public Image medal = null!;
    public Text txtPlace = null!;
    public Text nickName = null!;
    public Text wave = null!;
    public Text time = null!;
    public PrizeTag prize = null!;
    public PrizeTag points = null!;

    public void SetData(int place, TournamentUserScore player, bool isOwn)
    {
        Show(place, player.id, player.nickname, player.countryCode, player.ava, isOwn);
        wave.Value = player.wave.ToString(CultureInfo.InvariantCulture);
        time.Value = player.maTime;
        // Only the first prize of the place is shown; place 0 looks up index -1 in the reward
        // table, which finds nothing and passes null.
        prize.Show(TournamentHandler.Instance.PrizesOf(place).FirstOrDefault());
        points.ShowPoints(TournamentHandler.Instance.PointsOf(place));
    }

    public void SetData(int place, TournamentAllScore player, bool isOwn)
    {
        Show(place, player.userId, player.nickname, player.countryCode, player.ava, isOwn);
        // All-time rows put the score in the time column and blank the other three, so no values
        // from an earlier call remain.
        wave.Value = "";
        time.Value = Number(player.score);
        prize.Show(null);
        points.ShowPoints(0);
    }

    void Show(int place, string id, string name, string country, int avatar, bool isOwn)
    {
        back.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        // Place 2 loads "icons/rank-2" and leaves the number empty; place 4 hides the medal and
        // shows "4"; place 0, meaning unranked, shows a dash.
        bool hasMedal = place is > 0 and <= 3;
        medal.GameObject.SetActive(hasMedal);
        if (hasMedal)
            medal.Sprite = Sprite.Load("icons/rank-" + place);
        txtPlace.Value = place switch
        {
            0 => "–",
            > 0 and <= 3 => "",
            _ => place.ToString(CultureInfo.InvariantCulture),
        };
        face.Sprite = Avatars.Picture(avatar);
        FlagManager.Show(flag, country);
        this.OpenOnTap(id);
        nickName.Value = Text.Escape(name);
    }
}
