/*
 * Fills one leaderboard row from a player's profile. The recycled list enters through ShowEntry
 * with an index, while a screen can call Show directly with a known place, as it does for the
 * player's own row. Show then writes the whole row again, with helpers for the VIP badge, the
 * league and the clan, because a recycled row may still hold the previous player's pictures and
 * texts.
 */
namespace Vantorix.Game;

/// <summary>
/// A player's row on a leaderboard, with the figures that decide the place: first levels, then stars, then points of
/// the endless mode. The rank in matches is shown next to the clan.
/// </summary>
public sealed class LeaderboardRow : RecycledRow<PlayerProfile>
{
    const int HighestVipIcon = 12;

    public Image Background = null!;
    public Image MedalImage = null!;
    public Image AvatarImage = null!;
    public Image AvatarFrameImage = null!;
    public Image FlagImage = null!;
    public Image ClanEmblemImage = null!;
    public Image VipImage = null!;
    public Image LeagueImage = null!;
    public Image[] LeagueStars = [];
    public Text PlaceText = null!;
    public Text PlayerLevelText = null!;
    public Text NameText = null!;
    public Text ClanNameText = null!;
    public Text CampaignLevelText = null!;
    public Text CampaignStarsText = null!;
    public Text EndlessPointsText = null!;

    public override void ShowEntry(PlayerProfile entry, int index)
    {
        base.ShowEntry(entry, index);
        // The index counts from 0, so the first entry gets place 1, and 0 stays free for a player
        // without a place.
        Show(entry, place: index + 1);
    }

    /// <param name="place">0 for a player who has no place yet.</param>
    public void Show(PlayerProfile player, int place)
    {
        // For the player's own row, avatar and name come from local state instead of the profile,
        // which may belong to a board loaded earlier.
        bool isOwn = player.Id == PlayerSession.PlayerId;
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        RankingPlace.Show(place, MedalImage, PlaceText);
        AvatarImage.Sprite = Avatars.GetPicture(isOwn ? Avatars.ChosenAvatar : player.Avatar);
        AvatarFrameImage.Sprite = Avatars.GetFrame(player.PlayerLevel);
        PlayerLevelText.Value = FormatNumber(Math.Max(1, player.PlayerLevel));
        Countries.ShowFlag(FlagImage, player.CountryCode);
        NameText.Value = RankingRow.GetDisplayName(isOwn ? ProgressStore.GetPlayerName("") : player.Name);
        ShowVip(player.VipLevel);
        ShowLeague(player.MatchPoints);
        ShowClan(player);
        CampaignLevelText.Value = FormatNumber(player.CampaignLevel);
        CampaignStarsText.Value = FormatNumber(player.Stars);
        EndlessPointsText.Value = FormatNumber(player.EndlessPoints);
        this.OpenOnClick(player.Id);
    }

    /// <summary>Without a VIP badge behind it, the name can be longer.</summary>
    void ShowVip(int level)
    {
        const float NameWidth = 246;
        const float BadgeWidth = 42;
        VipImage.GameObject.SetActive(level > 0);
        // A level above the highest icon uses that icon: level 15 loads vip-12.
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, HighestVipIcon)}");
        // The width is computed from the constants, 246 - 42 = 204 with a badge, and not from the
        // current width, so reusing the row does not shrink the name further.
        NameText.Rect.SizeDelta = NameText.Rect.SizeDelta with { X = level > 0 ? NameWidth - BadgeWidth : NameWidth };
    }

    void ShowLeague(int points)
    {
        LeagueImage.GameObject.SetActive(points > 0);
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        // Stars with an index below the star count are lit: a count of 2 lights indexes 0 and 1
        // and turns the others off.
        for (int i = 0; i < LeagueStars.Length; i++)
            LeagueStars[i].Sprite = Sprite.Load(i < MatchStanding.GetStarCount(points) ? "ui/star-on" : "ui/star-off");
    }

    void ShowClan(PlayerProfile player)
    {
        bool hasClan = player.ClanName != "";
        ClanEmblemImage.GameObject.SetActive(hasClan);
        ClanEmblemImage.Sprite = ClanScreen.GetEmblemSprite(player.ClanEmblem);
        ClanNameText.Value = Text.Escape(player.ClanName);
        // Without a clan, null is still passed on below, because a reused row may carry the
        // handler for the player shown before.
        Action? openClan = hasClan ? () => ClanInfoPopup.OpenClanOf(player.Id) : null;
        ClanEmblemImage.OpenOnClick(openClan);
        ClanNameText.OpenOnClick(openClan);
        ClanNameText.ReceivesClicks = hasClan;
    }
}
