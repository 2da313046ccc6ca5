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
    public static void EnsureNameAndShow(string name, string id)
    {
        if (ClosedFeatures.NotifyIfClosed(ClosableFeatures.mail))
            return;
        PlayerNamePopup.EnsureName(() => Instance.Show(name, id));
    }

    /// <summary>Opens a new mail to a player or clan. An unsent one to the same recipient is still there.</summary>
    public void Show(string name, string id)
    {
        recipientName = RankingRow.GetDisplayName(name);
        recipientId = id;
        RecipientNameText.Value = Localize("mail_to", recipientName);
        TitleInput.DraftKey = "title " + id;
        ContentInput.DraftKey = "letter " + id;
        ShowOnTop();
    }

    protected override void Wake()
    {
        TitleInput.Submitted.Add(_ => ContentInput.Focus());
        // The input field has only one line, so the whole text is shown below it.
        ContentInput.Changed.Add(text =>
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
            InputField emptyInput = title == "" ? TitleInput : ContentInput;
            emptyInput.Focus();
            return;
        }
        if (!ProfanityFilter.CheckAndNotify(title) || !ProfanityFilter.CheckAndNotify(text))
            return;
        MailMessage mail = new()
        {
            SenderName = ProgressStore.GetPlayerName(""),
            SenderAvatar = Avatars.ChosenAvatar,
            RecipientId = recipientId,
            Title = title,
            Text = text,
        };
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            new SendMailRequest { Message = mail },
            _ => WaitingPopup.Instance.Finish(ConfirmAndClose),
            static problem => WaitingPopup.Instance.FinishWithError(problem)
        );
    }

    void ConfirmAndClose()
    {
        ToastManager.Instance.Show(Localize("mail_sent", recipientName));
        if (!this.Exists())
            return;
        // Otherwise, the fields would keep the text as a draft.
        ContentInput.Value = "";
        TitleInput.Value = "";
        HideWithoutReturn();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
