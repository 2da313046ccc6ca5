/*
 * Shows a player's past matches in a popup. The static Open requests the records by the player's
 * id and hands them to Show, which fills the header and wraps each record in a PlayedMatch
 * together with that id. PlayedMatch derives from the record what a row needs, such as both
 * flyers, the mode and the age, anew on each read. ShowUserPvPHistory turns one PlayedMatch into
 * texts and colours, and a tap passes the same object on to the detail popup.
 */
namespace Vantorix.Game;

/// <summary>The last fifty matches of a player, latest first. A click on a match shows its details.</summary>
public sealed class UiUserPvPHistory : SingletonPopup<UiUserPvPHistory>
{
    public HistoryList list = null!;
    public Image userAvatar = null!;
    public Image clanAvatar = null!;
    public Text txtName = null!;
    public Text nameClan = null!;
    public Text txtNone = null!;

    /// <summary>Requests the history and then opens the popup. If there is no answer, shows an error instead.</summary>
    public static void Open(User player)
    {
        UIWaiting.Instance.Show();
        GameRequests.mReadUserPvPHistory.Request(
            player.k,
            records =>
                UIWaiting.Instance.Hide(() =>
                {
                    // Null means that no answer came. An empty list is a valid answer and opens
                    // the popup with txtNone visible.
                    if (records == null)
                        ToastManager.instance.Show(Localize("txt_msg_server_error"));
                    else
                        Instance.Show(records, player);
                })
        );
    }

    void Show(List<PvPUserHistory> records, User player)
    {
        txtName.Value = RankingRow.NameOf(player.n);
        userAvatar.Sprite = Avatars.Picture(player.offlineAvatar);
        // An empty name means that the player has no clan, so the emblem is hidden.
        clanAvatar.GameObject.SetActive(player.clanName != "");
        clanAvatar.Sprite = ClanHomeManager.Emblem(player.clanAvatar);
        nameClan.Value = Text.Escape(player.clanName);
        txtNone.GameObject.SetActive(records.Count == 0);
        ShowOnTop();
        // Keeps the order of the answer; nothing is sorted here. The id goes into each row because
        // a record lists its flyers without saying whose history it is in.
        list.RenderList([.. records.Select(record => new PlayedMatch(record, player.k))]);
    }
}

/// <param name="Player">Id of the player whose history contains the match.</param>
public sealed record PlayedMatch(PvPUserHistory Record, string Player)
{
    /// <summary>
    /// Null if no flyer has the player's id, as in a record without flyers; callers must allow for
    /// that.
    /// </summary>
    public MatchFlyer? Own => Record.flyers.Find(flyer => flyer.id == Player);

    /// <summary>The best player on another side, or, if there is none, the best of all others.</summary>
    public MatchFlyer? Rival =>
        Record.flyers.Find(flyer => flyer.id != Player && flyer.side != Own?.side)
        ?? Record.flyers.Find(flyer => flyer.id != Player);

    /// <summary>Returns the total number of waves that the player's side reached, which decided the match.</summary>
    public int TeamWavesOf(MatchFlyer? flyer) =>
        Record.flyers.Where(other => other.side == flyer?.side).Sum(static other => other.wave);

    public bool IsRace => Record.pvpType.IsRace();

    /// <summary>
    /// Arena and survival are told apart by type, all others by their form. Team size is tested
    /// before seats: a form with Team 2 and Seats 4 would fit both patterns and must read as teams.
    /// </summary>
    public string Mode =>
        Record.pvpType switch
        {
            PVPType.PVPArena => Localize("txt_arena"),
            PVPType.PVPSurvival or PVPType.PVPSurvival_Master => Localize("survival_title") + " 30",
            PVPType.PVPSurvival_1vs100 or PVPType.PVPSurvival_1vs100_Master => Localize("survival_title") + " 100",
            PVPType.PVPSurvival_Squad or PVPType.PVPSurvival_Squad_Master => Localize("survival_squads"),
            _ => MatchForm.Of(Record.pvpType) switch
            {
                { Team: > 1 } => Localize("match_teams"),
                { Seats: > 2 } => Localize("txt_online_pvp1vs3"),
                _ => Localize("txt_online_pvp1vs1"),
            },
        };

    public TimeSpan Ago => TrustedTime.Instance.UtcNow - TrustedTime.DateOf(Record.timestamp);

    /// <summary>
    /// The casts cut off fractions, so 47 hours read as 1 day and 90 minutes as 1 hour. Anything
    /// under a minute, even a time slightly in the future, reads as 1 minute.
    /// </summary>
    public string When =>
        Ago switch
        {
            { TotalDays: >= 1 } => Localize("history_days", (int)Ago.TotalDays),
            { TotalHours: >= 1 } => Localize("history_hours", (int)Ago.TotalHours),
            _ => Localize("history_minutes", Math.Max(1, (int)Ago.TotalMinutes)),
        };
}

public sealed class HistoryList : MGRecyclableList<PlayedMatch>;

/// <summary>
/// A match in the history: the result, the opponent, the waves of both sides, and the change in points.
/// </summary>
public sealed class ShowUserPvPHistory : MGRecyclableListCell<PlayedMatch>
{
    static readonly Color Won = Color.Hex("#8DF2AE");
    static readonly Color Lost = Color.Hex("#FF9A9A");
    static readonly Color Neutral = Color.Hex("#B8C6E6");

    public Image face = null!;
    public Image edge = null!;
    public Image stake = null!;
    public Text txtName = null!;
    public Text txtMode = null!;
    public Text txtWhen = null!;
    public Text txtWaves = null!;
    public Text txtChange = null!;
    public Text txtStake = null!;
    public GameObject masterLeague = null!;

    /// <summary>
    /// The list reuses its cells, so each text, colour and visibility must be set on every path. A
    /// branch that left one out would show the value of the previous match.
    /// </summary>
    public override void ConfigureCell(PlayedMatch data, int cellIndex)
    {
        base.ConfigureCell(data, cellIndex);
        PvPUserHistory record = data.Record;
        MatchFlyer? rival = data.Rival;
        // Picture 1 stands in when the record has no other flyer.
        face.Sprite = Avatars.Picture(rival?.face ?? 1);
        masterLeague.SetActive(record.pvpType.IsMaster());
        // The record of a cancelled match contains no players.
        bool hasRival = !data.IsRace && rival != null;
        // The player's own wave, not the team's sum; 0 if the player is not among the flyers.
        string wave = Localize("battle_wave_reached", data.Own?.wave ?? 0);
        if (hasRival)
        {
            // Besides the player and the rival.
            int others = record.flyers.Count - 2;
            // Four flyers give others = 2 and the suffix " +2"; a duel gives 0 and the name stands
            // alone.
            txtName.Value = RankingRow.NameOf(rival!.name) + (others > 0 ? $" +{others}" : "");
            txtMode.Value = data.Mode;
        }
        else
        {
            txtName.Value = data.Mode;
            // With a place, txtWaves below shows the place, so the wave moves here. Without one it
            // stays empty, or a race could show the wave twice.
            txtMode.Value = record.place > 0 ? wave : "";
        }
        txtWhen.Value = data.When;
        // The first case that fits wins: a place, then a cancelled match, then the score of both
        // sides, and last the player's own wave.
        if (record.place > 0)
            txtWaves.Value = Localize("today_place", record.place);
        else if (record.outcome == MatchOutcome.CalledOff)
            txtWaves.Value = Localize("match_called_off");
        else if (hasRival)
            txtWaves.Value = $"{data.TeamWavesOf(data.Own)} : {data.TeamWavesOf(rival)}";
        else
            txtWaves.Value = wave;
        // A cancelled match, like any outcome other than won or lost, gets the neutral colour.
        Color colour = record.outcome switch
        {
            MatchOutcome.Won => Won,
            MatchOutcome.Lost => Lost,
            _ => Neutral,
        };
        edge.Color = colour;
        txtWaves.Color = colour;
        // The three sections are for positive, negative and zero: 12 gives "+12", -7 gives "−7"
        // with a true minus sign, and 0 has no sign.
        txtChange.Value = record.change.ToString("+0;−0;0", System.Globalization.CultureInfo.InvariantCulture);
        txtChange.Color = record.change switch
        {
            > 0 => Won,
            < 0 => Lost,
            _ => Neutral,
        };
        stake.GameObject.SetActive(record.bet > 0);
        stake.Sprite = Sprite.Load(record.betType == BetType.Crystal ? "icons/crystal" : "icons/gold");
        // Emptied without a bet, so that a reused cell does not keep an earlier amount.
        txtStake.Value = record.bet > 0 ? Number(record.bet) : "";
        // The handler captures data, so it has to be set again for each match that the cell takes
        // on.
        this.OpenOnTap(() => UiDetailPvPHistory.Instance.Show(data));
    }
}
