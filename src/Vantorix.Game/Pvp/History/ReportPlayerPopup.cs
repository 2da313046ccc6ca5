namespace Vantorix.Game;

/// <summary>
/// Reports a player to the server for cheating or insults, or blocks that player. The report counts as sent only when
/// the server has confirmed it.
/// </summary>
public sealed class ReportPlayerPopup : SingletonPopup<ReportPlayerPopup>
{
    public Text NameText = null!;
    public Text ChatAttachedText = null!;
    public Image[] ReasonCheckboxes = [];
    public Button SendButton = null!;

    /// <summary>Whether each of the reasons is selected.</summary>
    readonly bool[] selectedReasons = new bool[ReportPlayerRequest.ReasonCount];
    string reportedPlayerId = "";
    string reportedPlayerName = "";

    /// <summary>The screen from which the player was reported, for the server's operator.</summary>
    string screenName = "";

    public void Show(string playerId, string playerName, string openedFrom)
    {
        reportedPlayerId = playerId;
        reportedPlayerName = playerName;
        screenName = openedFrom;
        NameText.Value = RankingRow.GetDisplayName(playerName);
        Array.Clear(selectedReasons);
        Refresh();
        SendButton.Interactable = true;
        ShowOnTop();
    }

    void Refresh()
    {
        for (int i = 0; i < ReasonCheckboxes.Length; i++)
            ReasonCheckboxes[i].Sprite = Sprite.Load(selectedReasons[i] ? "ui/checkbox-on" : "ui/checkbox-off");
        SendButton.Dim(!selectedReasons.Contains(true));
        ChatAttachedText.GameObject.SetActive(AttachedMessages.Length > 0);
    }

    /// <summary>
    /// The latest chat messages, as evidence of insults. They are private, so reports for other reasons have none.
    /// </summary>
    ReportedMessage[] AttachedMessages
    {
        get
        {
            bool isAboutInsults = selectedReasons[ReportPlayerRequest.InsultReasonIndex];
            if (!isAboutInsults || SocialData.FindChat(reportedPlayerId) is not { } chat)
                return [];
            return
            [
                .. chat
                    .Messages.TakeLast(ReportPlayerRequest.MaxChatMessages)
                    .Select(static message => new ReportedMessage
                    {
                        SenderId = message.SenderId,
                        Time = message.Time,
                        Text = message.Text,
                    }),
            ];
        }
    }

    /// <summary>Selects a reason, or deselects it.</summary>
    public void Select(int reason)
    {
        SoundManager.PlayClick();
        selectedReasons[reason] = !selectedReasons[reason];
        Refresh();
    }

    /// <summary>Blocks the player instead of sending a report, after a question.</summary>
    public void ClickBlock()
    {
        SoundManager.PlayClick();
        Blocking.ConfirmAndBlock(
            reportedPlayerId,
            reportedPlayerName,
            () =>
            {
                if (this.Exists())
                    Hide();
            }
        );
    }

    public void ClickSend()
    {
        SoundManager.PlayClick();
        if (!selectedReasons.Contains(true))
        {
            ToastManager.Instance.Show(Localize("report_choose_reason"));
            return;
        }
        SendButton.Interactable = false;
        GameRequests.Send<ReportPlayerResponse>(
            new ReportPlayerRequest
            {
                ReportedPlayerId = reportedPlayerId,
                ReasonFlags = [.. selectedReasons.Select(static isSelected => isSelected ? 1 : 0)],
                ScreenName = screenName,
                ChatMessages = AttachedMessages,
            },
            reply =>
            {
                bool isSent = reply?.Status == ReplyStatus.Ok;
                ToastManager.Instance.Show(
                    isSent
                        ? Localize("report_sent", RankingRow.GetDisplayName(reportedPlayerName))
                        : Localize("report_not_sent")
                );
                if (!this.Exists())
                    return;
                SendButton.Interactable = true;
                if (isSent)
                    Hide();
            }
        );
    }
}
