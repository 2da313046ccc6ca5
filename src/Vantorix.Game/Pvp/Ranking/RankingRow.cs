using System.Globalization;

namespace Vantorix.Game;

/// <summary>A player on a match leaderboard.</summary>
/// <param name="Place">Rank, from 1; 0 if the player has none.</param>
/// <param name="Score">The value by which this board ranks players.</param>
/// <param name="Points">Season points, which determine the medal. Negative if the board does not show them.</param>
/// <param name="Hearts">Hearts in the arena; negative on the other boards.</param>
public sealed record RankingEntry(
    int Place,
    string Id,
    string Name,
    string Country,
    string Clan,
    int Face,
    int UserLevel,
    int Score,
    int Points,
    int Hearts = -1
)
{
    public int Vip { get; init; }

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    public int Emblem { get; init; } = -1;

    static int ParsePlace(string rank) =>
        int.TryParse(rank, NumberStyles.None, CultureInfo.InvariantCulture, out int place) ? place : 0;

    /// <summary>
    /// Returns the entry for a score, or the player's own entry from local data if there is no score.
    /// </summary>
    public static RankingEntry Of(RankingBoard board, PvPUserScore? score, string rank)
    {
        if (score != null)
            return new(
                ParsePlace(rank),
                score.id,
                score.nickname,
                score.idCountry,
                score.clanName,
                score.avaOff,
                score.userLv,
                board == RankingBoard.Today ? score.pvpD : score.pvpPoint,
                score.pvpPoint
            )
            {
                Vip = score.vip,
                Emblem = score.clanAvatar,
            };
        int points = DecodeData.Get(SaveKeys.PVP_POINT);
        bool isArena = board == RankingBoard.Arena;
        int ownScore = board switch
        {
            RankingBoard.Today => DailyTrack.Points,
            RankingBoard.Arena => ArenaRun.Wins,
            _ => points,
        };
        return new(
            ParsePlace(rank),
            GAMESTATE.user_id,
            SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)),
            GAMESTATE.Us.idCountry ?? "",
            OwnClan.Name,
            Avatars.Own,
            Inventory.GetUserProfileLevel(),
            ownScore,
            isArena ? -1 : points,
            isArena ? ArenaRun.Hearts : -1
        )
        {
            Vip = DecodeData.Get(SaveKeys.VIP),
            Emblem = OwnClan.Emblem,
        };
    }

    public static RankingEntry Of(PvPArenaRecord record, int index) =>
        new(
            index + 1,
            record.userId,
            record.nickname,
            record.countryCode,
            record.clanName,
            record.avaOff,
            record.userLv,
            record.win,
            -1,
            record.lose
        )
        {
            Vip = record.vip,
            Emblem = record.clanAvatar,
        };
}

public sealed class RankingList : MGRecyclableList<RankingEntry>
{
    float ScrollRange => recyclableScrollRect.Content!.Height - WindowHeight;

    float WindowHeight => recyclableScrollRect.Content!.Transform.Parent!.GameObject.Get<UIRect>()!.Size.Y;

    float RowHeight => cellTemplate.SizeDelta.Y + spacing;

    /// <summary>Returns the distance from the top of the list to the middle of the row with that rank.</summary>
    float Middle(float place) => (place - 0.5f) * RowHeight;

    /// <summary>Scrolls the row to the middle of the window, as far as the list allows.</summary>
    public void ScrollToPlace(float place)
    {
        if (ScrollRange > 0)
        {
            float scrolled = Math.Clamp((Middle(place) - WindowHeight / 2) / ScrollRange, 0, 1);
            recyclableScrollRect.NormalizedPosition = new Vector2(0, 1 - scrolled);
        }
        Refresh();
    }

    /// <summary>Returns how far the row is above the middle of the window.</summary>
    public float OffsetFromMiddle(float place)
    {
        float scrolled = Math.Max(0, ScrollRange) * (1 - recyclableScrollRect.NormalizedPosition.Y);
        return WindowHeight / 2 - (Middle(place) - scrolled);
    }
}

/// <summary>Shows a <see cref="RankingEntry"/>.</summary>
public sealed class RankingRow : MGRecyclableListCell<RankingEntry>
{
    static readonly Color Own = Color.Hex("#FFE08A");

    public Image back = null!;
    public Image medal = null!;
    public Image avatar = null!;
    public Image frame = null!;
    public Image flag = null!;
    public Image league = null!;
    public Image emblem = null!;
    public Image vip = null!;
    public Text txtUserLevel = null!;
    public Text txtPlace = null!;
    public Text txtName = null!;
    public Text txtClan = null!;
    public Text txtScore = null!;
    public Image[] stars = [];

    public override void ConfigureCell(RankingEntry data, int cellIndex)
    {
        base.ConfigureCell(data, cellIndex);
        Show(data);
    }

    /// <summary>
    /// Returns the name to display: without profanity, or a generic one if the player has not chosen any.
    /// </summary>
    public static string NameOf(string name) =>
        Text.Escape(name is "" or "---" ? Localize(LocalizationKey.title_player) : MGProfanityFilter.Parse(name));

    public void Place(float height) => GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, height);

    public void Show(RankingEntry entry)
    {
        bool isOwn = entry.Id == GAMESTATE.user_id;
        bool hasMedal = entry.Place is > 0 and <= 3;
        back.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        medal.GameObject.SetActive(hasMedal);
        if (hasMedal)
        {
            medal.Sprite = Sprite.Load("icons/rank-" + entry.Place);
            txtPlace.Value = "";
        }
        else
        {
            txtPlace.Value = entry.Place == 0 ? "–" : Number(entry.Place);
        }
        avatar.Sprite = Avatars.Picture(isOwn ? Avatars.Own : entry.Face);
        frame.Sprite = Avatars.Frame(entry.UserLevel);
        txtUserLevel.Value = Number(Math.Max(1, entry.UserLevel));
        FlagManager.Show(flag, entry.Country);
        txtName.Value = NameOf(isOwn ? SyncDataUtil.GetNameUser("") : entry.Name);
        txtName.Color = isOwn ? Own : Color.White;
        ShowVip(entry.Vip);
        txtClan.Value = Text.Escape(entry.Clan);
        emblem.GameObject.SetActive(entry is { Clan: not "", Emblem: >= 0 });
        emblem.Sprite = ClanHomeManager.Emblem(entry.Emblem);
        txtScore.Value = Number(entry.Score);
        if (entry.Points < 0)
            ShowHearts(entry.Hearts);
        else
            ShowLeague(entry.Points);
        this.OpenOnTap(entry.Id);
    }

    void ShowLeague(int points)
    {
        league.Sprite = MatchStanding.MedalOf(points);
        int lit = MatchStanding.StarsOf(points);
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Sprite = Sprite.Load(i < lit ? "ui/star-on" : "ui/star-off");
            stars[i].GameObject.SetActive(true);
        }
    }

    void ShowHearts(int hearts)
    {
        league.Sprite = Sprite.Load("icons/trophy");
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Sprite = Sprite.Load("icons/heart");
            stars[i].GameObject.SetActive(i < hearts);
        }
    }

    /// <summary>Shows the VIP badge. Without one, the name may be longer.</summary>
    void ShowVip(int level)
    {
        const float Widest = 276;
        const float Badge = 40;
        vip.GameObject.SetActive(level > 0);
        vip.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(level, 0, 12)}");
        txtName.Rect.SizeDelta = txtName.Rect.SizeDelta with { X = level > 0 ? Widest - Badge : Widest };
    }
}
