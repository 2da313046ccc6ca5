/*
 * Shows one mail that MailboxPopup hands over, and reports back through a callback once the mail
 * turns read. Show stores the mail and the callback in fields first, because the click handlers
 * and the claim work on these fields later. A mail without attachments is reported to the server
 * as soon as it opens. One with attachments turns read only when its claim succeeds, and the claim
 * starts from the button or from Hide. Both paths end in MarkRead.
 */
namespace Vantorix.Game;

/// <summary>An open mail. Its attachments are claimed with the button, or when the mail is closed.</summary>
public sealed class MailPopup : SingletonPopup<MailPopup>
{
    const int AttachmentsPerRow = 6;
    const float RowHeight = 84;

    public Image SenderAvatarImage = null!;
    public Text SenderNameText = null!;
    public Text TitleText = null!;
    public Text ContentText = null!;
    public Text TimeText = null!;
    public PrizeTag[] AttachmentTags = [];
    public GameObject AttachmentArea = null!;
    public GameObject ClaimedMark = null!;
    public Button ClaimButton = null!;
    public Button BlockButton = null!;
    public Button OpenLinkButton = null!;
    public Button AnswerButton = null!;
    public Button SenderAvatarButton = null!;
    public UIRect TextArea = null!;
    public UIRect Paper = null!;

    MailMessage shownMail = new();
    Action onMailChanged = static () => { };

    bool HasAttachments => shownMail.Items.Length > 0;

    /// <param name="onChanged">Called when the mail has been read, or its attachments have been claimed.</param>
    public void Show(MailMessage mail, Action onChanged)
    {
        shownMail = mail;
        onMailChanged = onChanged;
        // An empty SenderId marks a mail of the game itself: there is no player to block, to
        // answer or to look up.
        bool isPersonal = mail.SenderId != "";
        SenderAvatarImage.Sprite = MailTexts.GetAvatar(mail);
        SenderNameText.Value = MailTexts.GetSenderName(mail);
        TimeText.Value = MailTexts.FormatAge(mail.Time);
        // The whole mail goes along because its SenderId decides whether the text is censored or
        // looked up as a key, and its PlaceholderValues fill the translation.
        TitleText.Value = MailTexts.Format(mail.Title, mail);
        ContentText.Value = MailTexts.Format(mail.Text, mail);
        ShowAttachments([.. MailAttachments.GetPrizes(mail)]);
        BlockButton.GameObject.SetActive(isPersonal);
        AnswerButton.GameObject.SetActive(isPersonal);
        OpenLinkButton.GameObject.SetActive(mail.Link != "");
        SenderAvatarButton.Enabled = isPersonal;
        BindButtons();
        ShowClaimState();
        ShowOnTop();
        // Mails with attachments are left out, because turning read would hide their claim button.
        // The flag is set in the response, so a mail stays unread if the request fails.
        if (!mail.IsRead && !HasAttachments)
            ClanRequests.Send(new OpenMailRequest { MailId = mail.Id }, _ => MarkRead());
    }

    void ShowAttachments(Prize[] attachments)
    {
        AttachmentArea.SetActive(attachments.Length > 0);
        // The loop runs over the tags, so tags beyond the last attachment get the default value
        // instead of keeping a prize of the previous mail.
        for (int i = 0; i < AttachmentTags.Length; i++)
            AttachmentTags[i].Show(attachments.ElementAtOrDefault(i));
        // MakeRoomForAttachments changes sizes and positions relative to the current ones, so the
        // boxes are reset first. Otherwise each long mail would add to the layout of the one
        // before.
        ResetBox(AttachmentArea.Get<UIRect>()!);
        ResetBox(TextArea);
        ResetBox(Paper);
        // Integer division: 6 attachments give 5 / 6 = 0 extra rows, 7 give 1 and 13 give 2. For
        // none, -1 / 6 is also 0.
        int extraRows = (attachments.Length - 1) / AttachmentsPerRow;
        if (extraRows > 0)
            MakeRoomForAttachments(extraRows);
    }

    /// <summary>The second row takes space from the text. Further rows make the popup taller.</summary>
    void MakeRoomForAttachments(int extraRows)
    {
        UIRect attachmentRect = AttachmentArea.Get<UIRect>()!;
        attachmentRect.SizeDelta += new Vector2(0, extraRows * RowHeight);
        attachmentRect.AnchoredPosition += new Vector2(0, extraRows * RowHeight / 2);
        TextArea.SizeDelta -= new Vector2(0, RowHeight);
        TextArea.AnchoredPosition += new Vector2(0, RowHeight / 2);
        // With 13 attachments, the area grows by 168, of which the text gives up 84 and the paper
        // adds the other 84. With one extra row the paper keeps its height.
        Paper.SizeDelta += new Vector2(0, (extraRows - 1) * RowHeight);
    }

    void BindButtons()
    {
        ClaimButton.Clicked.SetOnlyListener(ClickClaim);
        BlockButton.Clicked.SetOnlyListener(ClickBlock);
        AnswerButton.Clicked.SetOnlyListener(ClickAnswer);
        OpenLinkButton.Clicked.SetOnlyListener(ClickOpenLink);
        SenderAvatarButton.Clicked.SetOnlyListener(() => PlayerCardLoader.OpenCard(shownMail.SenderId));
    }

    /// <summary>A mail with attachments counts as read once they are claimed.</summary>
    void ShowClaimState()
    {
        ClaimButton.GameObject.SetActive(HasAttachments && !shownMail.IsRead);
        ClaimedMark.SetActive(HasAttachments && shownMail.IsRead);
    }

    void MarkRead()
    {
        shownMail.IsRead = true;
        onMailChanged();
    }

    void ClaimAttachments() =>
        ClanDeals.MakeDeal(
            ClanDeals.OpenMail,
            new() { MailId = shownMail.Id },
            () =>
            {
                // Runs even if the popup is gone, because Hide claims after closing and the
                // mailbox still has to learn of it. Only the buttons need a living popup.
                MarkRead();
                if (this.Exists())
                    ShowClaimState();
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
    /// Closes the mail, and then claims its attachments. If the server does not answer, they stay in the mail, and the
    /// player is not stuck here.
    /// </summary>
    public override void Hide()
    {
        bool hasUnclaimedAttachments = HasAttachments && !shownMail.IsRead;
        Hide(hasUnclaimedAttachments ? ClaimAttachments : null);
    }

    void ClickBlock()
    {
        SoundManager.PlayClick();
        Blocking.ConfirmAndBlock(
            shownMail.SenderId,
            shownMail.SenderName,
            () =>
            {
                // This is the override without parameters, so blocking the sender still claims
                // attachments that are left in the mail.
                if (this.Exists())
                    Hide();
            }
        );
    }

    void ClickAnswer()
    {
        SoundManager.PlayClick();
        // Coming back runs Show again with the same mail and callback, so the popup is filled anew
        // and can still notify the mailbox.
        HideUntilReturn(
            () => WriteMailPopup.Instance.Show(shownMail.SenderName, shownMail.SenderId),
            () => Instance.Show(shownMail, onMailChanged)
        );
    }

    void ClickOpenLink()
    {
        SoundManager.PlayClick();
        Browser.Open(shownMail.Link);
    }
}
