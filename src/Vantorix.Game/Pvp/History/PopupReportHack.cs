/*
 * Collects the reasons for a report as flags and sends them with the player's id, the calling
 * screen and, for insults, recent chat lines. Show resets the state for a new player, Select flips
 * one flag, and Refresh redraws whatever depends on the flags. ClickSend passes everything to
 * ReportOtherUserRequest, which reduces the server's reply to a single bool for the callback. Show
 * has to come first, since the other methods work on the player it stored.
 */
namespace Vantorix.Game;

/// <summary>
/// Reports a player to the server for cheating or insults, or blocks that player. The report counts as sent only when
/// the server has confirmed it.
/// </summary>
public sealed class PopupReportHack : SingletonPopup<PopupReportHack>
{
    public Text txtName = null!;
    public Text txtTalk = null!;
    public Image[] marks = [];
    public Button btnSend = null!;

    /// <summary>
    /// Each entry is 0 or 1, and its index is the reason's number, shared by the checkboxes, Select
    /// and the request.
    /// </summary>
    readonly int[] reasons = new int[UserReportOthersRequest.Reasons];
    string victim = "";
    string name = "";
    string source = "";

    public void Show(string victimId, string victimName, string source)
    {
        victim = victimId;
        name = victimName;
        this.source = source;
        txtName.Value = RankingRow.NameOf(victimName);
        // Without this, reasons ticked for the previous player would carry over. It must precede
        // Refresh, which reads the flags, and so must the assignment of victim, by which the chat
        // is found.
        Array.Clear(reasons);
        Refresh();
        btnSend.Interactable = true;
        ShowOnTop();
    }

    void Refresh()
    {
        // Checkbox i shows reason i, so there must not be more checkboxes than reasons.
        for (int i = 0; i < marks.Length; i++)
            marks[i].Sprite = Sprite.Load(reasons[i] == 1 ? "ui/checkbox-on" : "ui/checkbox-off");
        btnSend.Dim(!reasons.Contains(1));
        // The notice uses the same property as ClickSend, so it appears only if there are lines to
        // attach.
        txtTalk.GameObject.SetActive(AttachedMessages.Length > 0);
    }

    /// <summary>Chat messages are private, so they are only sent along if the reason is insults.</summary>
    SaidLine[] AttachedMessages
    {
        get
        {
            if (reasons[UserReportOthersRequest.Insults] == 0 || DataStorage.ChatWith(victim) is not { } chat)
                return [];
            // TakeLast keeps the messages in their order and takes the whole chat if it is shorter
            // than the limit.
            return
            [
                .. chat
                    .Messages.TakeLast(UserReportOthersRequest.MostLines)
                    .Select(static message => new SaidLine
                    {
                        by = message.fK,
                        time = message.ti,
                        text = message.t,
                    }),
            ];
        }
    }

    public void Select(int reason)
    {
        SoundManager.PlayClick();
        // Flips the flag: 1 - 0 = 1 and 1 - 1 = 0.
        reasons[reason] = 1 - reasons[reason];
        Refresh();
    }

    public void ClickBlock()
    {
        SoundManager.PlayClick();
        Blocking.ConfirmAndBlock(
            victim,
            name,
            () =>
            {
                // The callback can run after the popup was destroyed, when there is nothing left
                // to hide.
                if (this.IsAlive())
                    Hide();
            }
        );
    }

    public void ClickSend()
    {
        SoundManager.PlayClick();
        if (!reasons.Contains(1))
        {
            ToastManager.instance.Show(Localize("txt_reason_list"));
            return;
        }
        // Stays off until the reply arrives, so that a second click does not send the report
        // twice.
        btnSend.Interactable = false;
        // The flags are copied, so later clicks on the checkboxes do not change the request.
        GameRequests.ReportOtherUser.Request(
            victim,
            [.. reasons],
            source,
            AttachedMessages,
            isSent =>
            {
                ToastManager.instance.Show(
                    isSent ? Localize("report_sent", RankingRow.NameOf(name)) : Localize("report_not_sent")
                );
                // The result is announced before this check, so the player learns it even if the
                // popup is gone.
                if (!this.IsAlive())
                    return;
                // After a failure the popup stays open with its reasons still ticked, ready for
                // another try.
                btnSend.Interactable = true;
                if (isSent)
                    Hide();
            }
        );
    }
}

public sealed class ReportOtherUserRequest : RequestBehaviour<UserReportOthersRequest, UserReportOthersRespone>
{
    /// <summary>
    /// A missing reply counts as a failure, just like any status other than Ok.
    /// </summary>
    public void Request(string victimId, int[] reasons, string source, SaidLine[] talk, Action<bool> done) =>
        SendRequest(
            new()
            {
                victimId = victimId,
                reasons = reasons,
                source = source,
                talk = talk,
            },
            reply => done(reply?.status == ReplyStatus.Ok)
        );
}

public partial class GameRequests
{
    public static ReportOtherUserRequest ReportOtherUser => Sender<ReportOtherUserRequest>();
}
