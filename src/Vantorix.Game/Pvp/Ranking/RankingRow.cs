/*
 * Fills one leaderboard row from an entry. Rows of the list come in through ShowEntry, while the
 * ranking screen calls Show directly for its own row and the gliding one. The same row is filled
 * again and again with other players, so Show sets images, texts and visibility anew instead of
 * relying on what the last entry left. Entries with points get a league icon and stars, those
 * without get hearts in the same images.
 */
namespace Vantorix.Game;

/// <summary>Shows a <see cref="RankingEntry"/>.</summary>
public sealed class RankingRow : RecycledRow<RankingEntry>
{
    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");

    public Image Background = null!;
    public Image MedalImage = null!;
    public Image AvatarImage = null!;
    public Image AvatarFrame = null!;
    public Image FlagImage = null!;
    public Image LeagueImage = null!;
    public Image ClanEmblem = null!;
    public Image VipImage = null!;
    public Text PlayerLevelText = null!;
    public Text PlaceText = null!;
    public Text NameText = null!;
    public Text ClanText = null!;
    public Text ScoreText = null!;
    public Image[] Stars = [];

    public override void ShowEntry(RankingEntry entry, int index)
    {
        base.ShowEntry(entry, index);
        Show(entry);
    }

    /// <summary>
    /// Returns the name to display: without profanity, or a generic one if the player has not chosen any.
    /// </summary>
    public static string GetDisplayName(string name) =>
        Text.Escape(name is "" or "---" ? Localize(LocalizationKey.title_player) : ProfanityFilter.Censor(name));

    /// <summary>
    /// The ranking screen passes the offset from the middle of the list's window here on each step
    /// of the glide.
    /// </summary>
    public void MoveTo(float height) => GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, height);

    public void Show(RankingEntry entry)
    {
        // The screen keeps boards it has loaded, so the player's own avatar and name come from
        // this client, not from the older entry.
        bool isOwn = entry.Id == PlayerSession.PlayerId;
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        RankingPlace.Show(entry.Place, MedalImage, PlaceText);
        AvatarImage.Sprite = Avatars.GetPicture(isOwn ? Avatars.ChosenAvatar : entry.Avatar);
        AvatarFrame.Sprite = Avatars.GetFrame(entry.PlayerLevel);
        PlayerLevelText.Value = FormatNumber(Math.Max(1, entry.PlayerLevel));
        Countries.ShowFlag(FlagImage, entry.CountryCode);
        NameText.Value = GetDisplayName(isOwn ? ProgressStore.GetPlayerName("") : entry.Name);
        NameText.Color = isOwn ? OwnNameColor : Color.White;
        ShowVip(entry.VipLevel);
        ClanText.Value = Text.Escape(entry.ClanName);
        ClanEmblem.GameObject.SetActive(entry is { ClanName: not "", ClanEmblem: >= 0 });
        ClanEmblem.Sprite = ClanScreen.GetEmblemSprite(entry.ClanEmblem);
        ScoreText.Value = FormatNumber(entry.Score);
        // Zero points still show a league; only null, as in the arena, leads to hearts.
        if (entry.Points is { } points)
            ShowLeague(points);
        else
            ShowHearts(entry.Hearts);
        this.OpenOnClick(entry.Id);
    }

    void ShowLeague(int points)
    {
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        int lit = MatchStanding.GetStarCount(points);
        for (int i = 0; i < Stars.Length; i++)
        {
            Stars[i].Sprite = Sprite.Load(i < lit ? "ui/star-on" : "ui/star-off");
            // ShowHearts may have hidden this image when the row last showed an arena run.
            Stars[i].GameObject.SetActive(true);
        }
    }

    void ShowHearts(int hearts)
    {
        LeagueImage.Sprite = Sprite.Load("icons/trophy");
        for (int i = 0; i < Stars.Length; i++)
        {
            Stars[i].Sprite = Sprite.Load("icons/heart");
            // With 2 hearts, images 0 and 1 stay visible and the rest are hidden.
            Stars[i].GameObject.SetActive(i < hearts);
        }
    }

    /// <summary>Shows the VIP badge. Without one, the name may be longer.</summary>
    void ShowVip(int level)
    {
        const float NameWidth = 276;
        const float BadgeWidth = 40;
        const int HighestBadge = 12;
        bool hasBadge = level > 0;
        VipImage.GameObject.SetActive(hasBadge);
        // Levels above the highest badge share it: level 15 loads badge 12.
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, HighestBadge)}");
        // With a badge, the name gets 276 - 40 = 236.
        NameText.Rect.SizeDelta = NameText.Rect.SizeDelta with { X = hasBadge ? NameWidth - BadgeWidth : NameWidth };
    }
}
