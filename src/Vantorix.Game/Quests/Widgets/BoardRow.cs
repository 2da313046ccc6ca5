/*
 * Fills one leaderboard row from a player's event data, and can be called again to reuse the row
 * for another player. The place decides between a medal, a dash and a number, and the player's own
 * row gets a different background.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>A player on the event leaderboard: rank, flag, name, levels won and coins.</summary>
public sealed class BoardRow : Component
{
    public Image back = null!;
    public Image medal = null!;
    public Image flag = null!;
    public Image face = null!;
    public Image vip = null!;
    public Text txtPlace = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtCoins = null!;

    public void Show(int place, EventGame player, bool isOwn)
    {
        back.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        // Places 1 to 3 show a medal and no text, 0 shows a dash, and 4 shows "4".
        bool hasMedal = place is > 0 and <= 3;
        medal.GameObject.SetActive(hasMedal);
        if (hasMedal)
            medal.Sprite = Sprite.Load("icons/rank-" + place);
        txtPlace.Value =
            hasMedal ? ""
            : place == 0 ? "–"
            : place.ToString(CultureInfo.InvariantCulture);
        FlagManager.Show(flag, player.country);
        AvatarDownloader.DownloadAvatar(face, player.c, player.avaOff);
        vip.GameObject.SetActive(player.vip > 0);
        // The icon number stops at 12, so level 15 loads vip-12.
        vip.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(player.vip, 0, 12)}");
        this.OpenOnTap(player.c);
        txtName.Value = Text.Escape(player.b);
        txtLevel.Value = $"{player.d}/{EventProgress.Levels}";
        txtCoins.Value = Number(player.e);
    }
}
