using System.Globalization;

namespace Vantorix.Game;

/// <summary>The last fifty matches of a player, latest first. A click on a match shows its details.</summary>
public sealed class MatchHistoryPopup : SingletonPopup<MatchHistoryPopup>
{
    public MatchHistoryList MatchList = null!;
    public Image AvatarImage = null!;
    public Image ClanEmblem = null!;
    public Text NameText = null!;
    public Text ClanNameText = null!;
    public Text NoMatchesText = null!;

    /// <summary>Requests the history and then opens the popup. If there is no answer, shows an error instead.</summary>
    public static void RequestAndShow(PlayerProfile player)
    {
        WaitingPopup.Instance.Show();
        MatchRequests.ReadHistory(
            player.Id,
            records =>
                WaitingPopup.Instance.Finish(() =>
                {
                    if (records == null)
                        ToastManager.Instance.Show(Localize("server_no_answer"));
                    else
                        Instance.Show(records, player);
                })
        );
    }

    void Show(List<MatchHistoryEntry> records, PlayerProfile player)
    {
        NameText.Value = RankingRow.GetDisplayName(player.Name);
        AvatarImage.Sprite = Avatars.GetPicture(player.Avatar);
        ClanEmblem.GameObject.SetActive(player.ClanName != "");
        ClanEmblem.Sprite = ClanScreen.GetEmblemSprite(player.ClanEmblem);
        ClanNameText.Value = Text.Escape(player.ClanName);
        NoMatchesText.GameObject.SetActive(records.Count == 0);
        ShowOnTop();
        MatchList.ShowEntries([.. records.Select(record => new PlayedMatch(record, player.Id))]);
    }
}

/// <summary>The list in the popup. Its type exists only because templates cannot name a generic one.</summary>
public sealed class MatchHistoryList : RecycledList<PlayedMatch>;

/// <summary>
/// A match in the history: the result, the opponent, the waves of both sides, and the change in points.
/// </summary>
public sealed class MatchHistoryRow : RecycledRow<PlayedMatch>
{
    static readonly Color WonColor = Color.FromHex("#8DF2AE");
    static readonly Color LostColor = Color.FromHex("#FF9A9A");
    static readonly Color NeutralColor = Color.FromHex("#B8C6E6");

    public Image AvatarImage = null!;
    public Image ResultEdge = null!;
    public Image StakeIcon = null!;
    public Text NameText = null!;
    public Text ModeText = null!;
    public Text TimeText = null!;
    public Text ResultText = null!;
    public Text PointChangeText = null!;
    public Text StakeText = null!;
    public GameObject MasterLeagueMark = null!;

    public override void ShowEntry(PlayedMatch entry, int index)
    {
        base.ShowEntry(entry, index);
        MatchHistoryEntry record = entry.Record;
        MasterLeagueMark.SetActive(record.Kind.IsMasterLeague());
        TimeText.Value = entry.TimeSinceMatchText;
        // The record of a cancelled match contains no players.
        AvatarImage.Sprite = Avatars.GetPicture(entry.Opponent?.Avatar ?? 1);
        // In a race, all others are opponents, so only the picture shows one of them.
        MatchParticipant? singleOpponent = entry.IsRace ? null : entry.Opponent;
        ShowOpponentAndMode(entry, singleOpponent);
        ShowResult(entry, singleOpponent);
        ShowPointChange(record.PointChange);
        StakeIcon.GameObject.SetActive(record.Stake > 0);
        StakeIcon.Sprite = Sprite.Load(record.StakeCurrency == StakeCurrency.Crystal ? "icons/crystal" : "icons/gold");
        StakeText.Value = record.Stake > 0 ? FormatNumber(record.Stake) : "";
        this.OpenOnClick(() => MatchDetailsPopup.Instance.Show(entry));
    }

    static string GetWaveText(PlayedMatch entry) => Localize("battle_wave_reached", entry.Own?.LastWave ?? 0);

    /// <summary>
    /// Shows the opponent's name and the kind of match. Without an opponent, the kind of match comes first.
    /// </summary>
    void ShowOpponentAndMode(PlayedMatch entry, MatchParticipant? opponent)
    {
        if (opponent == null)
        {
            NameText.Value = entry.ModeName;
            ModeText.Value = entry.Record.RacePlace > 0 ? GetWaveText(entry) : "";
            return;
        }
        int others = entry.Record.Participants.Count - 2; // Without the player and the opponent
        NameText.Value = RankingRow.GetDisplayName(opponent.Name) + (others > 0 ? $" +{others}" : "");
        ModeText.Value = entry.ModeName;
    }

    void ShowResult(PlayedMatch entry, MatchParticipant? opponent)
    {
        MatchHistoryEntry record = entry.Record;
        if (record.RacePlace > 0)
            ResultText.Value = Localize("match_today_place", record.RacePlace);
        else if (record.Outcome == MatchOutcome.CalledOff)
            ResultText.Value = Localize("match_called_off");
        else if (opponent != null)
            ResultText.Value = $"{entry.CountTeamWaves(entry.Own)} : {entry.CountTeamWaves(opponent)}";
        else
            ResultText.Value = GetWaveText(entry);
        ResultText.Color = ResultEdge.Color = record.Outcome switch
        {
            MatchOutcome.Won => WonColor,
            MatchOutcome.Lost => LostColor,
            _ => NeutralColor,
        };
    }

    void ShowPointChange(int change)
    {
        PointChangeText.Value = change.ToString("+0;−0;0", CultureInfo.InvariantCulture);
        PointChangeText.Color = change switch
        {
            > 0 => WonColor,
            < 0 => LostColor,
            _ => NeutralColor,
        };
    }
}
