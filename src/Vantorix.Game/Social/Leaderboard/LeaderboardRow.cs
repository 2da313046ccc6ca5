using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A player's row on a leaderboard, with the figures that decide the place: first levels, then stars, then endless
/// waves. The rank in matches is shown next to the clan.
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
    public Image MatchRankImage = null!;
    public Image[] MatchRankStars = [];
    public Text PlaceText = null!;
    public Text PlayerLevelText = null!;
    public Text NameText = null!;
    public Text ClanNameText = null!;
    public Text CampaignLevelText = null!;
    public Text CampaignStarsText = null!;
    public Text EndlessWaveText = null!;

    public override void ShowEntry(PlayerProfile entry, int index)
    {
        base.ShowEntry(entry, index);
        Show(entry, (index + 1).ToString(CultureInfo.InvariantCulture));
    }

    public void Show(PlayerProfile user, string place)
    {
        bool isOwn = user.Id == GameState.PlayerId;
        bool hasMedal = place is "1" or "2" or "3";
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        MedalImage.GameObject.SetActive(hasMedal);
        if (hasMedal)
            MedalImage.Sprite = Sprite.Load("icons/rank-" + place);
        string placeText = place is "" or "--" ? "–" : place;
        PlaceText.Value = hasMedal ? "" : placeText;
        AvatarImage.Sprite = Avatars.PictureOf(isOwn ? Avatars.ChosenAvatar : user.Avatar);
        AvatarFrameImage.Sprite = Avatars.FrameForLevel(user.PlayerLevel);
        PlayerLevelText.Value = Number(Math.Max(1, user.PlayerLevel));
        Countries.ShowFlag(FlagImage, user.CountryCode);
        NameText.Value = RankingRow.DisplayNameOf(isOwn ? ProgressStore.GetPlayerName("") : user.Name);
        ShowVip(user.VipLevel);
        ShowMatchRank(user.MatchPoints);
        ShowClan(user);
        CampaignLevelText.Value = Number(user.CampaignLevel);
        CampaignStarsText.Value = Number(user.Stars);
        EndlessWaveText.Value = Number(user.EndlessPoints);
        this.OpenOnTap(user.Id);
    }

    /// <summary>Without a VIP badge behind it, the name can be longer.</summary>
    void ShowVip(int level)
    {
        const float NameWidth = 246;
        const float BadgeWidth = 42;
        VipImage.GameObject.SetActive(level > 0);
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, HighestVipIcon)}");
        NameText.Rect.SizeDelta = NameText.Rect.SizeDelta with { X = level > 0 ? NameWidth - BadgeWidth : NameWidth };
    }

    void ShowMatchRank(int points)
    {
        MatchRankImage.GameObject.SetActive(points > 0);
        MatchRankImage.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < MatchRankStars.Length; i++)
            MatchRankStars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
    }

    void ShowClan(PlayerProfile user)
    {
        bool hasClan = user.ClanName != "";
        ClanEmblemImage.GameObject.SetActive(hasClan);
        ClanEmblemImage.Sprite = ClanScreen.EmblemSprite(user.ClanEmblem);
        ClanNameText.Value = Text.Escape(user.ClanName);
        Action? openClan = hasClan ? () => ClanInfoPopup.OpenClanOf(user.Id) : null;
        ClanEmblemImage.OpenOnTap(openClan);
        ClanNameText.OpenOnTap(openClan);
        ClanNameText.TakesTaps = hasClan;
    }
}
