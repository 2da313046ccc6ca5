namespace Vantorix.Game;

/// <summary>A new mail to one player or to the whole clan.</summary>
public sealed class PopupSendMail : SingletonPopup<PopupSendMail>
{
    public Text txtToUserName = null!;
    public Text txtPaper = null!;
    public InputField ipfTitle = null!;
    public InputField ipfContent = null!;

    string toUserID = "";
    string toUserName = "";

    /// <summary>If the title is already written, continue with the text.</summary>
    protected override InputField RequestedField => ipfTitle.Value == "" ? ipfTitle : ipfContent;

    /// <summary>Opens a new mail. Players without a name have to choose one first.</summary>
    public static void Write(string toUserName, string toUserID)
    {
        if (ClosedFeatures.CheckAndNotify(BFlag.mail))
            return;
        UIInputName.EnsureName(() => Instance.Show(toUserName, toUserID));
    }

    public void Show(string toUserName, string toUserID)
    {
        this.toUserName = RankingRow.NameOf(toUserName);
        this.toUserID = toUserID;
        txtToUserName.Value = Localize("mail_to", this.toUserName);
        ipfTitle.DraftKey = "title " + toUserID;
        ipfContent.DraftKey = "letter " + toUserID;
        ShowOnTop();
    }

    protected override void Wake()
    {
        ipfTitle.OnSubmit.Add(_ => ipfContent.FocusAndSelect());
        // The input field has only one line, so the whole text is shown below it.
        ipfContent.OnChanged.Add(text =>
        {
            txtPaper.Value = Text.Escape(text);
            txtPaper.Transform.Parent!.GameObject.SetActive(text != "");
        });
    }

    public void Send()
    {
        SoundManager.PlayClick();
        string title = ipfTitle.Value.Trim();
        string text = ipfContent.Value.Trim();
        if (title == "" || text == "")
        {
            ToastManager.instance.Show(Localize("mail_needs_words"));
            (title == "" ? ipfTitle : ipfContent).FocusAndSelect();
            return;
        }
        if (!MGProfanityFilter.Check(title, true) || !MGProfanityFilter.Check(text, true))
            return;
        Inbox mail = new()
        {
            name = SyncDataUtil.GetNameUser(""),
            avaOff = Avatars.Own,
            toUserId = toUserID,
            title = title,
            text = text,
        };
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            new SendInboxRequest { data = mail },
            _ =>
                UIWaiting.Instance.Hide(() =>
                {
                    ToastManager.instance.Show(Localize("mail_sent", toUserName));
                    if (!this.IsAlive())
                        return;
                    ipfTitle.Value = ipfContent.Value = "";
                    // The callback prevents a return to the mail that was answered.
                    Hide(static () => { });
                }),
            static problem => UIWaiting.Instance.Hide(problem)
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
