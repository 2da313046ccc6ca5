/*
 * Fills a window from one PlayedMatch and sizes it to the number of participants.
 * MatchDetailsPopup writes the header and lets Fill pair each participant with a MatchDetailsRow,
 * whose Show draws that player. The row keeps its participant, because its two click handlers run
 * later and pass the id and name on to the invitation or report popup. Show must therefore have
 * run on a row before its buttons are used.
 */
namespace Vantorix.Game;

/// <summary>
/// Details of one match: all players with their waves, ships and combat power. From here the player can open their
/// cards, invite them to another match, or report them.
/// </summary>
public sealed class MatchDetailsPopup : SingletonPopup<MatchDetailsPopup>
{
    public Text ModeText = null!;
    public Text TimeText = null!;
    public Text PlaceOrStakeText = null!;
    public GameObject PlayerRowParent = null!;
    public GameObject MasterLeagueMark = null!;
    public UIRect WindowRect = null!;

    /// <summary>
    /// The window height is this plus RowHeight for each participant, so both must change together
    /// with the layout of the window and its row template.
    /// </summary>
    const float HeightWithoutRows = 186;
    const float RowHeight = 128;

    /// <summary>
    /// The rows stay in this list between openings, and Fill gets the same list each time.
    /// </summary>
    readonly List<MatchDetailsRow> playerRows = [];

    public void Show(PlayedMatch match)
    {
        MatchHistoryEntry record = match.Record;
        ModeText.Value = match.ModeName;
        MasterLeagueMark.SetActive(record.Kind.IsMasterLeague());
        // Minutes are not split into hours: 125 seconds give 02:05, and 3725 seconds give 62:05.
        string duration = $"{record.PlayedSeconds / 60:00}:{record.PlayedSeconds % 60:00}";
        TimeText.Value = $"{match.TimeSinceMatchText}   {duration}";
        PlaceOrStakeText.Value = GetPlaceOrStakeText(record);
        playerRows.Fill(
            PlayerRowParent,
            "UI/MatchDetailsRow",
            record.Participants,
            (row, player, _) => row.Show(player)
        );
        // A record without participants still gets the height of one row. Two participants give
        // 186 + 128 * 2 = 442, none give 186 + 128 = 314.
        WindowRect.SizeDelta = WindowRect.SizeDelta with
        {
            Y = HeightWithoutRows + RowHeight * Math.Max(1, record.Participants.Count),
        };
        ShowOnTop();
    }

    /// <summary>
    /// Returns the place in a race, or the stake of a match, if there was one. If the match was called off, says so.
    /// </summary>
    static string GetPlaceOrStakeText(MatchHistoryEntry record)
    {
        // The order of these checks decides what is shown when several apply. A place hides
        // everything else, and a match that was called off with a stake of 500 shows only that it
        // was called off.
        if (record.RacePlace > 0)
            return Localize("match_today_place", record.RacePlace);
        if (record.Outcome == MatchOutcome.CalledOff)
            return Localize("match_called_off");
        if (record.Stake <= 0)
            return "";
        // Any currency other than crystals is labelled as gold.
        return Localize(
            record.StakeCurrency == StakeCurrency.Crystal ? "match_history_crystals" : "match_history_gold",
            FormatNumber(record.Stake)
        );
    }
}

/// <summary>A player in the details of a match.</summary>
public sealed class MatchDetailsRow : Component
{
    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");

    public Image Background = null!;
    public Image AvatarImage = null!;
    public Image AvatarFrame = null!;
    public Image FlagImage = null!;
    public Image ShipImage = null!;
    public Text NameText = null!;
    public Text CombatPowerText = null!;
    public Text WaveText = null!;
    public GameObject WinnerMark = null!;
    public GameObject InviteButton = null!;
    public GameObject ReportButton = null!;

    MatchParticipant player = null!;

    public void Show(MatchParticipant participant)
    {
        player = participant;
        bool isOwn = participant.PlayerId == PlayerSession.PlayerId;
        Background.Sprite = Sprite.Load(participant.HasWon ? "ui/panel-card-selected" : "ui/panel-card");
        AvatarImage.Sprite = Avatars.GetPicture(participant.Avatar);
        AvatarFrame.Sprite = Avatars.GetFrame(participant.PlayerLevel);
        Countries.ShowFlag(FlagImage, participant.CountryCode);
        // A ship number outside the range still gets a picture: 0 is drawn as ship 1, and a number
        // above ShipCount as the last ship.
        ShipImage.Sprite = Sprite.Load(
            ShipLooks.GetSpriteName(Math.Clamp(participant.Ship, 1, GameNumbers.ShipCount)),
            ShipLooks.GetPalette(participant.Skin)
        );
        NameText.Value = RankingRow.GetDisplayName(participant.Name);
        NameText.Color = isOwn ? OwnNameColor : Color.White;
        // A combat power of zero or less leaves the text empty instead of showing a number.
        CombatPowerText.Value = participant.CombatPower > 0 ? FormatNumber(participant.CombatPower) : "";
        WaveText.Value = Localize("battle_wave_reached", participant.LastWave);
        WinnerMark.SetActive(participant.HasWon);
        // The player's own row and participants with an empty id get neither button, since
        // inviting and reporting both need another player's id.
        bool isOtherUser = !isOwn && participant.PlayerId != "";
        InviteButton.SetActive(isOtherUser);
        ReportButton.SetActive(isOtherUser);
        this.OpenOnClick(participant.PlayerId, PlayerCardPlace.Match);
    }

    public void ClickInvite()
    {
        SoundManager.PlayClick();
        MatchInvitePopup.Show(new PlayerInfo(player.PlayerId, player.Name, player.Avatar));
    }

    public void ClickReport()
    {
        SoundManager.PlayClick();
        // The last argument tells the report popup which screen it was opened from, and it is sent
        // with the report.
        ReportPlayerPopup.Instance.Show(player.PlayerId, player.Name, "history");
    }
}
