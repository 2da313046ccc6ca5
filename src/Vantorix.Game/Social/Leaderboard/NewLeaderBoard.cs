/*
 * Fills one leaderboard row from a User. The recycled list enters through ConfigureCell with an
 * index, and the screen calls Show directly for the player's own row, with the place as text. Show
 * rewrites the pictures, texts and tap handlers, using helpers for the VIP badge, the match badge
 * and the clan, because a recycled cell may still hold another player's.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A player's row on a leaderboard, with the figures that decide the place: first levels, then stars, then endless
/// waves. The rank in matches is shown next to the clan.
/// </summary>
public sealed class NewLeaderBoard : MGRecyclableListCell<User>
{
    public Image back = null!;
    public Image medal = null!;
    public Image avatar = null!;
    public Image imgFrameAvatar = null!;
    public Image flag = null!;
    public Image emblem = null!;
    public Image vip = null!;
    public Image badge = null!;
    public Image[] stars = [];
    public Text txtTop = null!;
    public Text txtUserLevel = null!;
    public Text txtName = null!;
    public Text txtNameClan = null!;
    public Text txtLevel = null!;
    public Text txtStar = null!;
    public Text txtEndless = null!;

    public override void ConfigureCell(User data, int cellIndex)
    {
        base.ConfigureCell(data, cellIndex);
        // Cell 0 becomes place "1". The invariant format keeps plain digits, which the medal test
        // and the sprite name in Show rely on.
        Show(data, (cellIndex + 1).ToString(CultureInfo.InvariantCulture));
    }

    public void Show(User user, string place)
    {
        bool isOwn = user.k == GAMESTATE.user_id;
        // The place is compared as text, so only exactly "1", "2" or "3" earns a medal, and its
        // icon then replaces the number.
        bool hasMedal = place is "1" or "2" or "3";
        back.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        medal.GameObject.SetActive(hasMedal);
        if (hasMedal)
            medal.Sprite = Sprite.Load("icons/rank-" + place);
        // Both an empty place, as when no board is loaded, and "--" become a single dash.
        string placeText = place is "" or "--" ? "–" : place;
        txtTop.Value = hasMedal ? "" : placeText;
        // The player's own picture and name come from local state, not from the row's data, which
        // may be older.
        avatar.Sprite = Avatars.Picture(isOwn ? Avatars.Own : user.offlineAvatar);
        imgFrameAvatar.Sprite = Avatars.Frame(user.userLv);
        // A level below 1 is displayed as 1, while the frame above is chosen by the unchanged
        // level.
        txtUserLevel.Value = Number(Math.Max(1, user.userLv));
        FlagManager.Show(flag, user.idCountry);
        txtName.Value = RankingRow.NameOf(isOwn ? SyncDataUtil.GetNameUser("") : user.n);
        ShowVip(user.vip);
        ShowMatches(user.pvpPoint);
        ShowClan(user);
        txtLevel.Value = Number(user.c);
        txtStar.Value = Number(user.d);
        txtEndless.Value = Number(user.b);
        this.OpenOnTap(user.k);
    }

    /// <summary>Without a VIP badge behind it, the name can be longer.</summary>
    void ShowVip(int level)
    {
        const float NameWidth = 246;
        const float BadgeWidth = 42;
        vip.GameObject.SetActive(level > 0);
        vip.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, 12)}");
        // Starting from the constants (246 - 42 = 204 with a badge) instead of the current width
        // keeps the result the same however often the cell is reused.
        txtName.Rect.SizeDelta = txtName.Rect.SizeDelta with { X = level > 0 ? NameWidth - BadgeWidth : NameWidth };
    }

    void ShowMatches(int points)
    {
        badge.GameObject.SetActive(points > 0);
        badge.Sprite = MatchStanding.MedalOf(points);
        // With 2 stars earned, indexes 0 and 1 are lit and the rest are set to off, which also
        // clears stars left from another player.
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
    }

    void ShowClan(User user)
    {
        bool hasClan = user.clanName != "";
        emblem.GameObject.SetActive(hasClan);
        emblem.Sprite = ClanHomeManager.Emblem(user.clanAvatar);
        txtNameClan.Value = Text.Escape(user.clanName);
        // Null is handed on as well when there is no clan, since the cell may still have the
        // previous player's handler.
        Action? toClan = hasClan ? () => UIClanInfo.OpenClanOf(user.k) : null;
        emblem.OpenOnTap(toClan);
        txtNameClan.OpenOnTap(toClan);
        txtNameClan.TakesTaps = hasClan;
    }
}
