/*
 * Turns one PlayedMatch into a header and a list of player rows. UiDetailPvPHistory takes the mode
 * and age from the match and the rest from its record, then Fill calls Show on a
 * DetailUserPvPHistory for each flyer. Each row remembers its flyer, and a click hands that player
 * to UIMatchInvite or PopupReportHack. The two button handlers rely on Show having set the flyer.
 */
namespace Vantorix.Game;

/// <summary>
/// Details of one match: all players with their waves, ships and combat power. From here the player can open their
/// cards, invite them to another match, or report them.
/// </summary>
public sealed class UiDetailPvPHistory : SingletonPopup<UiDetailPvPHistory>
{
    public Text txtMode = null!;
    public Text txtWhen = null!;
    public Text txtStake = null!;
    public GameObject rows = null!;
    public GameObject masterLeague = null!;
    public UIRect frame = null!;

    /// <summary>
    /// Both heights mirror the layout of the window and of one row, and Show adds them up to size
    /// the frame.
    /// </summary>
    const float HeightWithoutRows = 186;
    const float RowHeight = 128;

    readonly List<DetailUserPvPHistory> flyers = [];

    public void Show(PlayedMatch match)
    {
        PvPUserHistory record = match.Record;
        txtMode.Value = match.Mode;
        masterLeague.SetActive(record.pvpType.IsMaster());
        // Without the hours.
        string duration = CountDownClock.FormatTime(0, record.playTime / 60, record.playTime % 60)[3..];
        // Minutes and seconds come from the play time alone, and the minutes may exceed 59: 3725
        // seconds are passed on as 62 minutes and 5 seconds.
        txtWhen.Value = $"{match.When}   {duration}";
        txtStake.Value = StakeTextOf(record);
        flyers.Fill(rows, "UI/HistoryFlyer", record.flyers, (row, flyer, _) => row.Show(flyer));
        // At least one row is counted, so an empty record gives 186 + 128 = 314, and four flyers
        // give 186 + 128 * 4 = 698.
        frame.SizeDelta = frame.SizeDelta with { Y = HeightWithoutRows + RowHeight * Math.Max(1, record.flyers.Count) };
        ShowOnTop();
    }

    /// <summary>Returns the rank in a race, or the stake of a match, if there was one.</summary>
    static string StakeTextOf(PvPUserHistory record)
    {
        // The first case that applies wins. A place in a race comes before a cancellation, and a
        // cancellation hides the bet, even if there was one.
        if (record.place > 0)
            return Localize("today_place", record.place);
        if (record.outcome == MatchOutcome.CalledOff)
            return Localize("match_called_off");
        if (record.bet <= 0)
            return "";
        // Only crystals are told apart here; every other bet type uses the text for gold.
        return Localize(record.betType == BetType.Crystal ? "history_crystals" : "history_gold", Number(record.bet));
    }
}

/// <summary>A player in the details of a match.</summary>
public sealed class DetailUserPvPHistory : Component
{
    static readonly Color Own = Color.Hex("#FFE08A");

    public Image back = null!;
    public Image face = null!;
    public Image frame = null!;
    public Image flag = null!;
    public Image ship = null!;
    public Text txtName = null!;
    public Text txtPower = null!;
    public Text txtWave = null!;
    public GameObject crown = null!;
    public GameObject btnMatch = null!;
    public GameObject btnReport = null!;

    MatchFlyer flyer = null!;

    public void Show(MatchFlyer flyer)
    {
        // The parameter hides the field of the same name, so "this" is needed to keep the flyer
        // for the click handlers.
        this.flyer = flyer;
        bool isOwn = flyer.id == GAMESTATE.user_id;
        back.Sprite = Sprite.Load(flyer.hasWon ? "ui/panel-card-selected" : "ui/panel-card");
        face.Sprite = Avatars.Picture(flyer.face);
        frame.Sprite = Avatars.Frame(flyer.userLevel);
        FlagManager.Show(flag, flyer.country);
        // The ship number is limited to 1 through MAX_SHIP, so a record with ship 0 shows the
        // first ship.
        ship.Sprite = Sprite.Load(
            ShipLooks.SpriteOf(Math.Clamp(flyer.ship, 1, GameNumbers.MAX_SHIP)),
            ShipLooks.PaletteOf(flyer.skin)
        );
        txtName.Value = RankingRow.NameOf(flyer.name);
        txtName.Color = isOwn ? Own : Color.White;
        // Without a positive combat power the text is left empty, not shown as 0.
        txtPower.Value = flyer.power > 0 ? Number(flyer.power) : "";
        txtWave.Value = Localize("battle_wave_reached", flyer.wave);
        crown.SetActive(flyer.hasWon);
        // An empty id belongs to nobody who could be invited or reported, and on the player's own
        // row both buttons would be pointless.
        bool isOtherUser = !isOwn && flyer.id != "";
        btnMatch.SetActive(isOtherUser);
        btnReport.SetActive(isOtherUser);
        this.OpenOnTap(flyer.id, MeetingPlace.Match);
    }

    public void ClickMatch()
    {
        SoundManager.PlayClick();
        // If the current match allows a rematch with this player, Show requests that instead of
        // opening the invitation.
        UIMatchInvite.Show(new UserDataSocket(flyer.id, flyer.name, flyer.face));
    }

    public void ClickReport()
    {
        SoundManager.PlayClick();
        PopupReportHack.Instance.Show(flyer.id, flyer.name, "history");
    }
}
