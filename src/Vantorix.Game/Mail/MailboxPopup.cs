namespace Vantorix.Game;

/// <summary>The player's mailbox, with a tab for personal mails and one for mails to all players.</summary>
public sealed class MailboxPopup : SingletonPopup<MailboxPopup>
{
    enum MailTab
    {
        User,
        System,
    }

    public List<HangarTab> Tabs = [];
    public GameObject Rows = null!;
    public Text NoticeText = null!;

    readonly List<ClanRow> shownRows = [];
    MailTab openTab;

    /// <summary>Counts page changes, so that a late response for another page can be ignored.</summary>
    int reloadCount;

    /// <summary>The number of unread mails when the list was requested.</summary>
    int unreadCountAtRequest;

    /// <summary>
    /// Opens a tab with unread mails. Also repeats claims whose response was lost: such a mail looks claimed, but its
    /// attachments have not been granted yet.
    /// </summary>
    public void Show()
    {
        openTab =
            PlayerState.UnreadPersonalMails == 0 && PlayerState.UnreadGlobalMails > 0 ? MailTab.System : MailTab.User;
        Reload();
        ShowOnTop();
        ClanDeals.SettleOutstanding(ClanDeals.ShowRewards, static _ => { });
    }

    protected override void Start()
    {
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = Reload;
        for (int i = 0; i < Tabs.Count; i++)
        {
            MailTab target = (MailTab)i;
            Tabs[i]
                .Button.OnClick.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    openTab = target;
                    Rows.ScrollToTop();
                    Reload();
                });
        }
    }

    /// <summary>Lists mails that arrive meanwhile, but not during input, because the rows would move.</summary>
    protected override void Update()
    {
        if (MailNews.UnreadCount > unreadCountAtRequest && Input.IsIdle)
            RequestMails();
    }

    public void Reload()
    {
        reloadCount++;
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].Show(i == (int)openTab);
        shownRows.Hide(Rows);
        NoticeText.Value = Localize("clan_waiting");
        RequestMails();
    }

    void RequestMails()
    {
        int requestedTurn = reloadCount;
        unreadCountAtRequest = MailNews.UnreadCount;
        void Fill(FetchMailResponse response)
        {
            if (requestedTurn == reloadCount && this.IsAlive())
                ShowMails(response.Mails);
        }
        void Fail(string problem)
        {
            // Mails that are already listed are more useful than the error, so keep them.
            if (requestedTurn == reloadCount && this.IsAlive() && NoticeText.Value != "")
                NoticeText.Value = problem;
        }
        if (openTab == MailTab.User)
            GameRequests.SendClanRequest(new FetchReceivedMailRequest(), Fill, Fail);
        else
            GameRequests.SendClanRequest(new FetchGlobalMailRequest(), Fill, Fail);
    }

    void ShowMails(List<MailMessage> records)
    {
        NoticeText.Value = records.Count == 0 ? Localize("mail_none") : "";
        shownRows.Fill(Rows, [.. records.Select(RowEntryOf)]);
        int unread = records.Count(static mail => !mail.IsRead);
        MailNews.SetUnreadCounts(
            openTab == MailTab.User ? unread : PlayerState.UnreadPersonalMails,
            openTab == MailTab.System ? unread : PlayerState.UnreadGlobalMails
        );
        unreadCountAtRequest = MailNews.UnreadCount;
        HomeEntries.Mail.MarkSeen();
        Tabs[0].RedDot.SetActive(PlayerState.UnreadPersonalMails > 0);
        Tabs[1].RedDot.SetActive(PlayerState.UnreadGlobalMails > 0);
    }

    ClanEntry RowEntryOf(MailMessage mail)
    {
        string[] details = [MailNews.SenderOf(mail), MailNews.AgeOf(mail.Time)];
        string about = string.Join(" · ", details.Where(static detail => detail != ""));
        string unreadKey = mail.Items.Length > 0 ? "mail_open_gift" : "mail_read";
        void Open() => MailPopup.Instance.Show(mail, Reload);
        return new(
            MailNews.AvatarOf(mail),
            MailNews.TextOf(mail.Title, mail),
            about,
            new(mail.IsRead ? "mail_open" : unreadKey, Open),
            mail.IsForEverybody || !mail.IsRead ? null : new("mail_delete", () => Delete(mail))
        )
        {
            IsFaded = mail.IsRead,
            OnClick = Open,
        };
    }

    void Delete(MailMessage mail) =>
        GameRequests.SendClanRequest(
            new DeleteMailRequest { MailId = mail.Id },
            _ =>
            {
                if (this.IsAlive())
                    Reload();
            },
            static problem => ToastManager.Instance.Show(problem)
        );

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
        MailNews.RequestNews();
    }
}
