namespace Vantorix.Game;

/// <summary>
/// The player's mailbox, with a tab for received mails and one for broadcasts, the mails to all players.
/// </summary>
public sealed class MailboxPopup : SingletonPopup<MailboxPopup>
{
    enum MailTab
    {
        Received,
        Broadcasts,
    }

    public List<HangarTab> Tabs = [];
    public GameObject Rows = null!;
    public Text NoticeText = null!;

    readonly List<ListRow> shownRows = [];
    MailTab openTab;

    /// <summary>Whether the open tab shows mails, and not a notice in their place.</summary>
    bool areMailsListed;

    /// <summary>Counts page changes, so that a late response for another page can be ignored.</summary>
    int reloadCount;

    /// <summary>The number of unread mails when the list was requested.</summary>
    int unreadCountAtRequest;

    /// <summary>Opens the mailbox with received mails, unless only the other tab has unread ones.</summary>
    public void Show()
    {
        bool areOnlyBroadcastsUnread = UnreadMail.ReceivedCount == 0 && UnreadMail.BroadcastCount > 0;
        openTab = areOnlyBroadcastsUnread ? MailTab.Broadcasts : MailTab.Received;
        Reload();
        ShowOnTop();
        // If the response to a claim was lost, the mail looks claimed, but its attachments have not been granted yet.
        ClanDeals.SettleOutstanding(ClanDeals.ShowRewards, static _ => { });
    }

    protected override void Start()
    {
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = Reload;
        for (int i = 0; i < Tabs.Count; i++)
        {
            MailTab tab = (MailTab)i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(tab));
        }
    }

    void ClickTab(MailTab tab)
    {
        SoundManager.PlayClick();
        openTab = tab;
        Rows.ScrollToTop();
        Reload();
    }

    protected override void Update()
    {
        // List mails that have arrived in the meantime. Wait until there is no input, because the rows move.
        if (UnreadMail.Count > unreadCountAtRequest && Input.IsIdle)
            RequestMails();
    }

    public void Reload()
    {
        reloadCount++;
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].SetOpen(i == (int)openTab);
        shownRows.HideUntilFilled(Rows);
        areMailsListed = false;
        NoticeText.Value = Localize("loading_one_moment");
        RequestMails();
    }

    void RequestMails()
    {
        int reloadCountAtRequest = reloadCount;
        unreadCountAtRequest = UnreadMail.Count;
        if (openTab == MailTab.Received)
            ClanRequests.Send(new ReadReceivedMailRequest(), Fill, Fail);
        else
            ClanRequests.Send(new ReadBroadcastsRequest(), Fill, Fail);

        bool IsStillWanted() => reloadCountAtRequest == reloadCount && this.Exists();

        void Fill(ReadMailResponse response)
        {
            if (IsStillWanted())
                ShowMails(response.Messages);
        }

        void Fail(string problem)
        {
            // Mails that are already listed are more useful than the error, so keep them.
            if (IsStillWanted() && !areMailsListed)
                NoticeText.Value = problem;
        }
    }

    void ShowMails(List<MailMessage> mails)
    {
        areMailsListed = mails.Count > 0;
        NoticeText.Value = areMailsListed ? "" : Localize("mail_none");
        shownRows.Fill(Rows, [.. mails.Select(CreateRowEntry)]);
        int unreadCount = mails.Count(static mail => !mail.IsRead);
        UnreadMail.SetCounts(
            openTab == MailTab.Received ? unreadCount : UnreadMail.ReceivedCount,
            openTab == MailTab.Broadcasts ? unreadCount : UnreadMail.BroadcastCount
        );
        unreadCountAtRequest = UnreadMail.Count;
        HomeEntries.Mail.MarkSeen();
        Tabs[(int)MailTab.Received].RedDot.SetActive(UnreadMail.ReceivedCount > 0);
        Tabs[(int)MailTab.Broadcasts].RedDot.SetActive(UnreadMail.BroadcastCount > 0);
    }

    ListEntry CreateRowEntry(MailMessage mail)
    {
        string[] details = [MailTexts.GetSenderName(mail), MailTexts.FormatAge(mail.Time)];
        string description = string.Join(" · ", details.Where(static detail => detail != ""));
        string unreadKey = mail.Items.Length > 0 ? "mail_open_gift" : "mail_read";
        bool canDelete = mail.IsRead && !mail.IsForEverybody;
        return new(
            MailTexts.GetAvatar(mail),
            MailTexts.Format(mail.Title, mail),
            description,
            new(mail.IsRead ? "mail_open" : unreadKey, Open),
            canDelete ? new("mail_delete", () => Delete(mail)) : null
        )
        {
            IsFaded = mail.IsRead,
            OnClick = Open,
        };

        void Open() => MailPopup.Instance.Show(mail, Reload);
    }

    void Delete(MailMessage mail) =>
        ClanRequests.Send(
            new DeleteMailRequest { MailId = mail.Id },
            _ =>
            {
                if (this.Exists())
                    Reload();
            },
            static problem => ToastManager.Instance.Show(problem)
        );

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
        MailAndClanNews.Request();
    }
}
