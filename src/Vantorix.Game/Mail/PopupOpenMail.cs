/*
 * Displays a single mail from PopupBoxInbox and tells that list, through a callback, when the mail
 * has become read. Show fills the popup and keeps mail and callback for the handlers that run
 * later. Reading is settled in one of two ways: without attachments, a request goes out on
 * opening; with attachments, the claim does it, started by the button or on closing. The server's
 * response leads to MarkRead in both cases.
 */
namespace Vantorix.Game;

/// <summary>An open mail. Its attachments are claimed with the button, or when the mail is closed.</summary>
public sealed class PopupOpenMail : SingletonPopup<PopupOpenMail>
{
    public Image fromAvatar = null!;
    public Text fromName = null!;
    public Text txtTitle = null!;
    public Text txtContent = null!;
    public Text txtTime = null!;
    public PrizeTag[] itemMail = [];
    public GameObject ojReward = null!;
    public GameObject claimed = null!;
    public Button btnClaim = null!;
    public Button btnBlock = null!;
    public Button btnGo = null!;
    public Button btnAnswer = null!;
    public Button btnClickAvatar = null!;

    Inbox data = new();
    /// <summary>
    /// Starts as an empty action, so MarkRead can call it without a null check.
    /// </summary>
    Action changed = static () => { };

    /// <summary>
    /// Attachments in a row. A second row takes space from the text; further rows make the popup taller.
    /// </summary>
    const int AttachmentsPerRow = 6;
    const float RowHeight = 84;

    public UIRect contentArea = null!;
    public UIRect paper = null!;

    bool HasAttachments => data.itemsType.Length > 0;

    public void Show(Inbox mail, Action changed)
    {
        data = mail;
        // The parameter hides the field of the same name, so without "this." the callback would
        // not be stored.
        this.changed = changed;
        // Mails of the game carry an empty userId. Blocking, answering and visiting a profile need
        // a player, so those controls depend on this.
        bool isPersonal = mail.userId != "";
        fromAvatar.Sprite = MailHome.AvatarOf(mail);
        fromName.Value = MailHome.SenderOf(mail);
        txtTime.Value = MailHome.AgeOf(mail.time);
        txtTitle.Value = MailHome.TextOf(mail.title, mail);
        txtContent.Value = MailHome.TextOf(mail.text, mail);
        Prize[] attachments = [.. MailAttachments.In(mail)];
        ojReward.SetActive(attachments.Length > 0);
        // Visits each tag, even those without an attachment, which receive the default value and
        // so do not show the last mail's prizes.
        for (int i = 0; i < itemMail.Length; i++)
            itemMail[i].Show(attachments.ElementAtOrDefault(i));
        // The division drops the remainder: 1 to 6 attachments yield 0 extra rows, 7 to 12 yield
        // 1. An empty mail yields 0 too, since -1 / 6 rounds toward zero.
        int extraRows = (attachments.Length - 1) / AttachmentsPerRow;
        if (extraRows > 0)
        {
            UIRect rewardArea = ojReward.Get<UIRect>()!;
            rewardArea.SizeDelta += new Vector2(0, extraRows * RowHeight);
            rewardArea.AnchoredPosition += new Vector2(0, extraRows * RowHeight / 2);
            contentArea.SizeDelta -= new Vector2(0, RowHeight);
            contentArea.AnchoredPosition += new Vector2(0, RowHeight / 2);
            paper.SizeDelta += new Vector2(0, (extraRows - 1) * RowHeight);
        }
        btnBlock.GameObject.SetActive(isPersonal);
        btnAnswer.GameObject.SetActive(isPersonal);
        btnGo.GameObject.SetActive(mail.linkAttach != "");
        btnClaim.OnClick.Set(ClickClaim);
        btnBlock.OnClick.Set(ClickBlock);
        btnAnswer.OnClick.Set(ClickAnswer);
        btnGo.OnClick.Set(ClickGo);
        btnClickAvatar.Enabled = isPersonal;
        // Reads data at the time of the click, not when the handler is set.
        btnClickAvatar.OnClick.Set(() => ProfileBehaviour.Visit(data.userId));
        ShowClaim();
        ShowOnTop();
        // HasAttachments looks at data, which by now is this same mail. A mail that is already
        // read sends nothing, so reopening it does not trigger the callback and reload the list.
        if (!mail.read && !HasAttachments)
            GameRequests.SendClanRequest(new ReadInboxRequest { ibId = mail.ibId }, _ => MarkRead());
    }

    void ShowClaim()
    {
        // At most one of the two is visible: the button before the claim, the mark after it.
        // Without attachments both stay hidden.
        btnClaim.GameObject.SetActive(HasAttachments && !data.read);
        claimed.SetActive(HasAttachments && data.read);
    }

    void MarkRead()
    {
        data.read = true;
        changed();
    }

    void ClaimAttachments() =>
        ClanDeals.Make(
            ClanDeals.OpenMail,
            new() { ibId = data.ibId },
            () =>
            {
                // Comes before the check for a living popup, since a claim started by Hide may
                // finish after the popup is gone, and the list must reload all the same.
                MarkRead();
                if (this.IsAlive())
                    ShowClaim();
            }
        );

    void ClickClaim()
    {
        SoundManager.PlayClick();
        ClaimAttachments();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Closes before the attachments are claimed. If the server does not answer, they stay in the mail, and the player
    /// is not stuck here.
    /// </summary>
    public override void Hide() => Hide(HasAttachments && !data.read ? ClaimAttachments : null);

    void ClickBlock()
    {
        SoundManager.PlayClick();
        Blocking.ConfirmAndBlock(
            data.userId,
            data.name,
            () =>
            {
                // The callback may run after the popup has gone, hence the check. Hide then also
                // claims attachments that are still waiting.
                if (this.IsAlive())
                    Hide();
            }
        );
    }

    void ClickAnswer()
    {
        SoundManager.PlayClick();
        // The second callback reopens this mail when the player returns from writing, and passes
        // the stored callback on so that the list is still notified.
        HideUntilReturn(() => PopupSendMail.Instance.Show(data.name, data.userId), () => Instance.Show(data, changed));
    }

    void ClickGo()
    {
        SoundManager.PlayClick();
        Browser.Open(data.linkAttach);
    }
}
