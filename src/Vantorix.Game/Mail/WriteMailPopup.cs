namespace Vantorix.Game;

/// <summary>A new mail to one player or to the whole clan.</summary>
public sealed class WriteMailPopup : SingletonPopup<WriteMailPopup>
{
    public Text RecipientNameText = null!;
    public Text PaperText = null!;
    public InputField TitleInput = null!;
    public InputField ContentInput = null!;

    string recipientId = "";
    string recipientName = "";

    /// <summary>If the title is already written, continue with the text.</summary>
    protected override InputField RequestedField => TitleInput.Value == "" ? TitleInput : ContentInput;

    /// <summary>Opens a new mail. Players without a name have to choose one first.</summary>
    public static void EnsureNameAndShow(string toUserName, string toUserID)
    {
        if (ClosedFeatures.NotifyIfClosed(ClosableFeatures.mail))
            return;
        PlayerNamePopup.EnsureName(() => Instance.Show(toUserName, toUserID));
    }

    public void Show(string toUserName, string toUserID)
    {
        this.recipientName = RankingRow.DisplayNameOf(toUserName);
        this.recipientId = toUserID;
        RecipientNameText.Value = Localize("mail_to", this.recipientName);
        TitleInput.DraftKey = "title " + toUserID;
        ContentInput.DraftKey = "letter " + toUserID;
        ShowOnTop();
    }

    protected override void Wake()
    {
        TitleInput.OnSubmit.Add(_ => ContentInput.FocusAndSelect());
        // The input field has only one line, so the whole text is shown below it.
        ContentInput.OnChanged.Add(text =>
        {
            PaperText.Value = Text.Escape(text);
            PaperText.Transform.Parent!.GameObject.SetActive(text != "");
        });
    }

    public void Send()
    {
        SoundManager.PlayClick();
        string title = TitleInput.Value.Trim();
        string text = ContentInput.Value.Trim();
        if (title == "" || text == "")
        {
            ToastManager.Instance.Show(Localize("mail_needs_words"));
            (title == "" ? TitleInput : ContentInput).FocusAndSelect();
            return;
        }
        if (!ProfanityFilter.CheckAndNotify(title, true) || !ProfanityFilter.CheckAndNotify(text, true))
            return;
        MailMessage mail = new()
        {
            SenderName = ProgressStore.GetPlayerName(""),
            SenderAvatar = Avatars.OwnAvatar,
            RecipientId = recipientId,
            Title = title,
            Text = text,
        };
        WaitingPopup.Instance.Show();
        GameRequests.SendClanRequest(
            new SendMailRequest { Mail = mail },
            _ =>
                WaitingPopup.Instance.Hide(() =>
                {
                    ToastManager.Instance.Show(Localize("mail_sent", recipientName));
                    if (!this.IsAlive())
                        return;
                    TitleInput.Value = ContentInput.Value = "";
                    // The callback prevents a return to the mail that was answered.
                    Hide(static () => { });
                }),
            static problem => WaitingPopup.Instance.Hide(problem)
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
