namespace Vantorix.Game;

/// <summary>The player's mailbox, with a tab for personal mails and one for mails to all players.</summary>
public sealed class PopupBoxInbox : SingletonPopup<PopupBoxInbox>
{
    enum typeIb
    {
        User,
        System,
    }

    public List<HangarTab> tabs = [];
    public GameObject rows = null!;
    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];
    typeIb page;

    /// <summary>Counts page changes, so that a late response for another page can be ignored.</summary>
    int turn;

    /// <summary>The number of unread mails when the list was requested.</summary>
    int lastUnread;

    /// <summary>
    /// Opens a tab with unread mails. Also repeats claims whose response was lost: such a mail looks claimed, but its
    /// attachments have not been granted yet.
    /// </summary>
    public void Show()
    {
        page = ItemManager.totalMailUser == 0 && ItemManager.totalMailGlobal > 0 ? typeIb.System : typeIb.User;
        Reload();
        ShowOnTop();
        ClanDeals.Settle(ClanDeals.Show, static _ => { });
    }

    protected override void Start()
    {
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = Reload;
        for (int i = 0; i < tabs.Count; i++)
        {
            typeIb target = (typeIb)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    page = target;
                    rows.ScrollToTop();
                    Reload();
                });
        }
    }

    /// <summary>Lists mails that arrive meanwhile, but not during input, because the rows would move.</summary>
    protected override void Update()
    {
        if (MailHome.Unread > lastUnread && Input.IsIdle)
            RequestMails();
    }

    public void Reload()
    {
        turn++;
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == (int)page);
        shown.Hide(rows);
        txtNotice.Value = Localize("clan_waiting");
        RequestMails();
    }

    void RequestMails()
    {
        int requestedTurn = turn;
        lastUnread = MailHome.Unread;
        void Fill(FetchInboxResponse response)
        {
            if (requestedTurn == turn && this.IsAlive())
                ShowMessage(response.records);
        }
        void Fail(string problem)
        {
            // Mails that are already listed are more useful than the error, so keep them.
            if (requestedTurn == turn && this.IsAlive() && txtNotice.Value != "")
                txtNotice.Value = problem;
        }
        if (page == typeIb.User)
            GameRequests.SendClanRequest(new FetchReceivedInboxRequest(), Fill, Fail);
        else
            GameRequests.SendClanRequest(new FetchGlobalInboxRequest(), Fill, Fail);
    }

    void ShowMessage(List<Inbox> records)
    {
        txtNotice.Value = records.Count == 0 ? Localize("mail_none") : "";
        shown.Fill(rows, [.. records.Select(EntryOf)]);
        int unread = records.Count(static mail => !mail.read);
        MailHome.Count(
            page == typeIb.User ? unread : ItemManager.totalMailUser,
            page == typeIb.System ? unread : ItemManager.totalMailGlobal
        );
        lastUnread = MailHome.Unread;
        HomeEntries.Mail.MarkSeen();
        tabs[0].notice.SetActive(ItemManager.totalMailUser > 0);
        tabs[1].notice.SetActive(ItemManager.totalMailGlobal > 0);
    }

    ClanEntry EntryOf(Inbox mail)
    {
        string[] details = [MailHome.SenderOf(mail), MailHome.AgeOf(mail.time)];
        string about = string.Join(" · ", details.Where(static detail => detail != ""));
        string unreadKey = mail.itemsType.Length > 0 ? "mail_open_gift" : "mail_read";
        void Open() => PopupOpenMail.Instance.Show(mail, Reload);
        return new(
            MailHome.AvatarOf(mail),
            MailHome.TextOf(mail.title, mail),
            about,
            new(mail.read ? "mail_open" : unreadKey, Open),
            mail.global || !mail.read ? null : new("mail_delete", () => Delete(mail))
        )
        {
            IsFaded = mail.read,
            Open = Open,
        };
    }

    void Delete(Inbox mail) =>
        GameRequests.SendClanRequest(
            new DeleteInboxRequest { ibId = mail.ibId },
            _ =>
            {
                if (this.IsAlive())
                    Reload();
            },
            static problem => ToastManager.instance.Show(problem)
        );

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
        MailHome.CheckNoti();
    }
}
