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

    readonly int[] selectedReasons = new int[ReportPlayerRequest.ReasonCount];
    string reportedPlayerId = "";
    string reportedPlayerName = "";
    string source = "";

    public void Show(string victimId, string victimName, string source)
    {
        reportedPlayerId = victimId;
        reportedPlayerName = victimName;
        this.source = source;
        NameText.Value = RankingRow.DisplayNameOf(victimName);
        Array.Clear(selectedReasons);
        Refresh();
        SendButton.Interactable = true;
        ShowOnTop();
    }

    void Refresh()
    {
        for (int i = 0; i < ReasonCheckboxes.Length; i++)
            ReasonCheckboxes[i].Sprite = Sprite.Load(selectedReasons[i] == 1 ? "ui/checkbox-on" : "ui/checkbox-off");
        SendButton.Dim(!selectedReasons.Contains(1));
        ChatAttachedText.GameObject.SetActive(AttachedMessages.Length > 0);
    }

    /// <summary>Chat messages are private, so they are only sent along if the reason is insults.</summary>
    ReportedChatLine[] AttachedMessages
    {
        get
        {
            if (
                selectedReasons[ReportPlayerRequest.InsultReason] == 0
                || SocialData.ChatWith(reportedPlayerId) is not { } chat
            )
                return [];
            return
            [
                .. chat
                    .Messages.TakeLast(ReportPlayerRequest.MaxChatLines)
                    .Select(static message => new ReportedChatLine
                    {
                        SenderId = message.SenderId,
                        Time = message.Time,
                        Text = message.Text,
                    }),
            ];
        }
    }

    public void Select(int reason)
    {
        SoundManager.PlayClick();
        selectedReasons[reason] = 1 - selectedReasons[reason];
        Refresh();
    }

    public void ClickBlock()
    {
        SoundManager.PlayClick();
        Blocking.ConfirmAndBlock(
            reportedPlayerId,
            reportedPlayerName,
            () =>
            {
                if (this.IsAlive())
                    Hide();
            }
        );
    }

    public void ClickSend()
    {
        SoundManager.PlayClick();
        if (!selectedReasons.Contains(1))
        {
            ToastManager.Instance.Show(Localize("txt_reason_list"));
            return;
        }
        SendButton.Interactable = false;
        GameRequests.ReportPlayer.Request(
            reportedPlayerId,
            [.. selectedReasons],
            source,
            AttachedMessages,
            isSent =>
            {
                ToastManager.Instance.Show(
                    isSent
                        ? Localize("report_sent", RankingRow.DisplayNameOf(reportedPlayerName))
                        : Localize("report_not_sent")
                );
                if (!this.IsAlive())
                    return;
                SendButton.Interactable = true;
                if (isSent)
                    Hide();
            }
        );
    }
}

public sealed class ReportPlayerBehaviour : RequestBehaviour<ReportPlayerRequest, ReportPlayerResponse>
{
    public void Request(string victimId, int[] reasons, string source, ReportedChatLine[] talk, Action<bool> done) =>
        SendRequest(
            new()
            {
                ReportedPlayerId = victimId,
                Reasons = reasons,
                ScreenName = source,
                ChatLines = talk,
            },
            reply => done(reply?.Status == ReplyStatus.Ok)
        );
}

public partial class GameRequests
{
    public static ReportPlayerBehaviour ReportPlayer => GetOrAddBehaviour<ReportPlayerBehaviour>();
}
