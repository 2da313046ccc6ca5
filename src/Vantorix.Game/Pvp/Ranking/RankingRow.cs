using System.Globalization;

namespace Vantorix.Game;

/// <summary>A player on a match leaderboard.</summary>
/// <param name="Place">From 1; 0 if the player has none.</param>
/// <param name="Score">The value by which this board ranks players.</param>
/// <param name="Points">Season points, which determine the league. Negative if the board does not show them.</param>
/// <param name="Hearts">Hearts in the arena; negative on the other boards.</param>
public sealed record RankingEntry(
    int Place,
    string Id,
    string Name,
    string CountryCode,
    string ClanName,
    int Avatar,
    int PlayerLevel,
    int Score,
    int Points,
    int Hearts = -1
)
{
    public int VipLevel { get; init; }

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    public int ClanEmblem { get; init; } = -1;

    public static RankingEntry Of(RankingBoard board, MatchPointsScore score, int place) =>
        new(
            place,
            score.PlayerId,
            score.Name,
            score.CountryCode,
            score.ClanName,
            score.Avatar,
            score.PlayerLevel,
            Score: board == RankingBoard.Today ? score.PointsToday : score.Points,
            score.Points
        )
        {
            VipLevel = score.VipLevel,
            ClanEmblem = score.ClanEmblem,
        };

    /// <summary>Returns the player's own entry, with the data of this client.</summary>
    /// <param name="placeText">
    /// The place as the server writes it. Anything but a number means that there is none.
    /// </param>
    public static RankingEntry CreateOwn(RankingBoard board, string placeText)
    {
        int points = ProtectedData.Get(SaveKeys.PvpPoints);
        bool isArena = board == RankingBoard.Arena;
        int ownScore = board switch
        {
            RankingBoard.Today => DailyMatchRewards.Points,
            RankingBoard.Arena => ArenaRun.Wins,
            _ => points,
        };
        bool hasPlace = int.TryParse(placeText, NumberStyles.None, CultureInfo.InvariantCulture, out int place);
        return new(
            hasPlace ? place : 0,
            PlayerSession.PlayerId,
            ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            PlayerSession.OwnProfile.CountryCode ?? "",
            OwnClan.Name,
            Avatars.ChosenAvatar,
            Inventory.GetProfileLevel(),
            ownScore,
            Points: isArena ? -1 : points,
            Hearts: isArena ? ArenaRun.Hearts : -1
        )
        {
            VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
            ClanEmblem = OwnClan.Emblem,
        };
    }

    /// <param name="index">Index of the run on the leaderboard.</param>
    public static RankingEntry Of(ArenaRunScore run, int index) =>
        new(
            index + 1,
            run.PlayerId,
            run.Name,
            run.CountryCode,
            run.ClanName,
            run.Avatar,
            run.PlayerLevel,
            Score: run.Wins,
            Points: -1,
            run.HeartsLeft
        )
        {
            VipLevel = run.VipLevel,
            ClanEmblem = run.ClanEmblem,
        };
}

/// <summary>A leaderboard that can scroll to a player's row.</summary>
public sealed class RankingList : RecycledList<RankingEntry>
{
    float ScrollRange => ScrollView.Content!.Height - WindowHeight;

    float WindowHeight => ScrollView.Content!.Transform.Parent!.GameObject.Get<UIRect>()!.Size.Y;

    float RowHeight => RowTemplate.SizeDelta.Y + Spacing;

    /// <summary>Returns the distance from the top of the list to the middle of the row with that place.</summary>
    float GetRowMiddle(float place) => (place - 0.5f) * RowHeight;

    /// <summary>Scrolls the row to the middle of the window, as far as the list allows.</summary>
    /// <param name="place">Place of the row. A fraction means a point between two rows.</param>
    public void ScrollToPlace(float place)
    {
        if (ScrollRange > 0)
        {
            float scrolled = Math.Clamp((GetRowMiddle(place) - WindowHeight / 2) / ScrollRange, 0, 1);
            ScrollView.ScrollPosition = new Vector2(0, 1 - scrolled);
        }
        RefreshVisibleRows();
    }

    /// <summary>Returns how far the row is above the middle of the window.</summary>
    public float GetOffsetFromMiddle(float place)
    {
        float scrolled = Math.Max(0, ScrollRange) * (1 - ScrollView.ScrollPosition.Y);
        return WindowHeight / 2 - (GetRowMiddle(place) - scrolled);
    }
}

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

    public void MoveTo(float height) => GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, height);

    public void Show(RankingEntry entry)
    {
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
        if (entry.Points < 0)
            ShowHearts(entry.Hearts);
        else
            ShowLeague(entry.Points);
        this.OpenOnClick(entry.Id);
    }

    void ShowLeague(int points)
    {
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        int lit = MatchStanding.GetStarCount(points);
        for (int i = 0; i < Stars.Length; i++)
        {
            Stars[i].Sprite = Sprite.Load(i < lit ? "ui/star-on" : "ui/star-off");
            Stars[i].GameObject.SetActive(true);
        }
    }

    void ShowHearts(int hearts)
    {
        LeagueImage.Sprite = Sprite.Load("icons/trophy");
        for (int i = 0; i < Stars.Length; i++)
        {
            Stars[i].Sprite = Sprite.Load("icons/heart");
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
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, HighestBadge)}");
        NameText.Rect.SizeDelta = NameText.Rect.SizeDelta with { X = hasBadge ? NameWidth - BadgeWidth : NameWidth };
    }
}
