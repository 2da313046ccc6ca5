namespace Vantorix.Game;

/// <summary>
/// The clan scene. Its pages show the player's own clan, its members, their requests for aid, and all clans. It reloads
/// after everything that the player does, and checks regularly what other members have done.
/// </summary>
public sealed partial class ClanScreen : Component
{
    /// <summary>The pages, in the order of their tabs.</summary>
    enum Page
    {
        OwnClan,
        Members,
        Aid,
        Clans,
    }

    const float RetrySeconds = 5;
    const float PollSeconds = 10;
    const float NoClanPanelY = -70;
    const float LoweredNoClanPanelY = -440;
    const float NoticeY = 90;
    const float SearchBarHeight = 66;
    const float ListTopMargin = 274;
    const float ListBottomMargin = 20;

    public HangarTab[] Tabs = [];
    public GameObject BossRedDot = null!;
    public GameObject OwnClanPage = null!;
    public GameObject ListPage = null!;
    public GameObject SearchBar = null!;
    public GameObject RowContainer = null!;
    public GameObject NoClanPanel = null!;
    public InputField SearchField = null!;
    public Text NoticeText = null!;

    /// <summary>What the red dots announce; null if the player is in no clan.</summary>
    public static ClanNotificationCounts? News { get; set; }

    /// <summary>The page that opens on the next visit.</summary>
    static Page firstPage;

    static ClanScreen() => World.OnReset(static () => firstPage = Page.OwnClan);

    readonly List<ListRow> shownRows = [];

    /// <summary>The clans on the page of all clans, or null while another page is open.</summary>
    List<ClanInfo>? foundClans;

    /// <summary>The player's clan and membership; null until the server has answered.</summary>
    ReadClanInfoResponse? ownClanInfo;
    Page currentPage;

    /// <summary>
    /// Grows whenever the page changes or reloads. A reply is ignored if the version has changed since its request,
    /// because it belongs to a page that is no longer shown.
    /// </summary>
    int pageVersion;

    internal static Sprite? GetEmblemSprite(int number) =>
        Sprite.Load($"emblems/emblem-{Math.Clamp(number, 0, 2 * ClanRules.CommonEmblemCount - 1) + 1:00}");

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Page page = (Page)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    applicants.Clear();
                    ShowPage(page);
                });
        }
        SearchField.Submitted.Add(_ =>
        {
            RowContainer.ScrollToTop();
            ShowPage(Page.Clans);
            SearchField.FocusAndSelect();
        });
        SoundManager.Instance.PlayMusic(Sounds.ClanMusic, isLoop: true);
        currentPage = firstPage;
        firstPage = Page.OwnClan;
        OwnClanBattle.Changed.Add(ShowFoundClans);
        Reload();
    }

    protected override void OnDestroy() => OwnClanBattle.Changed.Remove(ShowFoundClans);

    /// <summary>Opens the page with requests for aid, from anywhere in the game.</summary>
    public static void OpenAidPage() => OpenScreenAt(Page.Aid);

    /// <summary>Opens the page of all clans, from anywhere in the game.</summary>
    public static void OpenClansPage() => OpenScreenAt(Page.Clans);

    static void OpenScreenAt(Page page) =>
        PopupManager.Instance.HideAllPopups(() =>
        {
            if (GameObject.FindFirst<ClanScreen>() is { } screen)
            {
                screen.ShowPage(page);
                return;
            }
            firstPage = page;
            HomeEntries.Clan.Open();
        });

    /// <summary>Reloads this scene after a change made elsewhere. Returns false if it is not open.</summary>
    public static bool ReloadIfOpen()
    {
        ClanScreen? screen = GameObject.FindFirst<ClanScreen>();
        screen?.Reload();
        return screen != null;
    }

    /// <summary>
    /// Settles open deals and reloads the clan. Called after everything that changes the player's clan or membership.
    /// </summary>
    void Reload() => SettleAndReadOwnClan(StartNewPage("clan_waiting"));

    void SettleAndReadOwnClan(int version) =>
        ClanDeals.SettleOutstanding(
            rewards =>
            {
                ClanDeals.ShowRewards(rewards);
                ReadOwnClan(version);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    /// <summary>Updates the page after the player has earned clan points somewhere else in the game.</summary>
    public void RefreshOwnClan() => ReadOwnClan(pageVersion);

    static ReadClanInfoRequest OwnClanRequest =>
        new() { Name = ProgressStore.GetPlayerName(""), Avatar = Avatars.ChosenAvatar };

    /// <param name="version">The value of <see cref="pageVersion"/> when the request was sent.</param>
    bool IsOutdated(int version) => version != pageVersion || !this.Exists();

    void ReadOwnClan(int version) =>
        ClanRequests.Send(
            OwnClanRequest,
            reply =>
            {
                ShowMonthlyRewardIfNew(reply);
                if (IsOutdated(version))
                    return;
                ownClanInfo = reply;
                ShowRedDots(reply.NotificationCounts);
                ScheduleNextCheck();
                OwnClan.Store(reply.Clan?.Name ?? "", reply.Clan?.Emblem ?? 0);
                ShowPage(ownClanInfo.Clan == null && currentPage != Page.Clans ? Page.OwnClan : currentPage);
                if (ClanMarketPopup.HasInstance)
                    ClanMarketPopup.Instance.Refresh(ownClanInfo);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    void ShowRedDots(ClanNotificationCounts news)
    {
        News = news;
        Tabs[(int)Page.OwnClan].RedDot.SetActive(news.OwnRewards + news.FreeBossFights > 0);
        Tabs[(int)Page.Members].RedDot.SetActive(news.JoinRequests > 0);
        Tabs[(int)Page.Aid].RedDot.SetActive(news.ClaimableAid > 0);
        BossRedDot.SetActive(news.FreeBossFights > 0);
    }

    void ScheduleNextCheck()
    {
        CancelCalls(nameof(CheckForChanges));
        if (!this.Exists())
            return;
        bool isWaitingForClan = ownClanInfo is { Clan: null, RequestedClans.Count: > 0 };
        CallLater(nameof(CheckForChanges), isWaitingForClan ? RetrySeconds : PollSeconds, unscaled: true);
    }

    /// <summary>
    /// Checks what other players have done: a clan may have accepted this player, or a member may have sent aid.
    /// </summary>
    void CheckForChanges()
    {
        int version = pageVersion;
        ClanRequests.Send(OwnClanRequest, reply => ApplyChanges(reply, version), _ => ScheduleNextCheck());
    }

    /// <summary>Shows what has changed. If the player has joined or left a clan, everything is reloaded.</summary>
    void ApplyChanges(ReadClanInfoResponse reply, int version)
    {
        if (!this.Exists() || ownClanInfo == null)
            return;
        ScheduleNextCheck();
        ShowMonthlyRewardIfNew(reply);
        if (IsOutdated(version))
            return;
        if (reply.Clan?.Id != ownClanInfo.Clan?.Id)
        {
            currentPage = Page.OwnClan;
            // ApplyChange reloads this scene, unless the mailbox has already reported the change.
            if (!OwnClan.ApplyChange(reply.Clan?.Name ?? "", reply.Clan?.Emblem ?? 0))
                Reload();
            return;
        }
        ownClanInfo = reply;
        ShowRedDots(reply.NotificationCounts);
        if (ownClanInfo.Clan != null && currentPage == Page.OwnClan)
            ShowOwnClan(ownClanInfo.Clan);
        else if (ownClanInfo.Clan != null)
            LoadMembersOrAid(pageVersion);
    }

    void ShowPage(Page page)
    {
        if (currentPage != page)
            RowContainer.ScrollToTop();
        currentPage = page;
        if (ownClanInfo == null)
        {
            Reload();
            return;
        }
        if (page != Page.Clans && ownClanInfo.Clan == null)
        {
            ShowNoClanPanel(ownClanInfo.RequestedClans);
            return;
        }
        int version = StartNewPage("");
        ResizeList(hasSearchBar: page == Page.Clans);
        OwnClanPage.SetActive(page == Page.OwnClan);
        if (page == Page.Clans)
            LoadClans(version);
        else if (page == Page.OwnClan)
            ShowOwnClan(ownClanInfo.Clan!);
        else
            LoadMembersOrAid(version);
    }

    /// <summary>
    /// Lets a player without a clan find or create one. The clans that the player has asked to join are listed above.
    /// </summary>
    void ShowNoClanPanel(List<ClanInfo> requestedClans)
    {
        bool hasAskedToJoin = requestedClans.Count > 0;
        int version = StartNewPage(hasAskedToJoin ? "" : "clan_none");
        ResizeList(hasSearchBar: false);
        NoClanPanel.SetActive(true);
        float panelY = hasAskedToJoin ? LoweredNoClanPanelY : NoClanPanelY;
        NoClanPanel.Get<UIRect>()!.AnchoredPosition = new Vector2(0, panelY);
        if (hasAskedToJoin)
            ShowEntries(
                version,
                [
                    new(Sprite.Load("icons/clock"), Localize("clan_asked"), Localize("clan_asked_about")),
                    .. requestedClans.Select(CreateEntry),
                ],
                ""
            );
    }

    void ResizeList(bool hasSearchBar)
    {
        SearchBar.SetActive(hasSearchBar);
        float barHeight = hasSearchBar ? SearchBarHeight : 0;
        UIRect list = ListPage.Get<UIRect>()!;
        float topMargin = ListTopMargin + barHeight;
        list.AnchoredPosition = new Vector2(0, (ListBottomMargin - topMargin) / 2);
        list.SizeDelta = new Vector2(0, -(topMargin + ListBottomMargin));
        NoticeText.Get<UIRect>()!.AnchoredPosition = new Vector2(0, NoticeY - barHeight);
    }

    void LoadClans(int version)
    {
        // For a player without a clan, the server lists those first that accept this level.
        int level = ownClanInfo!.Clan != null ? 0 : HomeEntries.HighestOpenLevel;
        ClanRequests.Send(
            new SearchClanRequest { ClanName = SearchField.Value, CampaignLevel = level },
            reply =>
            {
                if (IsOutdated(version))
                    return;
                foundClans = reply.Clans;
                ShowFoundClans();
            },
            problem => ShowProblem(version, problem)
        );
    }

    /// <summary>Called again when clan battles change, because they decide which clans can be challenged.</summary>
    void ShowFoundClans()
    {
        if (foundClans != null)
            ShowEntries(pageVersion, foundClans.Select(CreateEntry), "clan_not_found");
    }

    /// <summary>Loads the current page if its content depends on other members.</summary>
    void LoadMembersOrAid(int version)
    {
        if (currentPage == Page.Members)
            LoadMembers(version);
        else if (currentPage == Page.Aid)
            LoadAidRequests(version);
    }

    void LoadMembers(int version) =>
        ClanRequests.Send(
            new ReadClanMembersRequest(),
            reply =>
                ShowEntries(
                    version,
                    [
                        .. CreateLeaderActionsEntry(reply.Members),
                        .. CreateApplicantEntries(reply.JoinRequests),
                        .. reply.Members.Select(CreateEntry),
                    ],
                    ""
                ),
            problem => ShowProblem(version, problem)
        );

    void LoadAidRequests(int version) =>
        ClanRequests.Send(
            new ReadClanAidRequest(),
            reply =>
                ShowEntries(
                    version,
                    [.. CreateAidRequestEntries(reply.AidRequests), .. CreateNewRequestEntries(reply)],
                    ""
                ),
            problem => ShowProblem(version, problem)
        );

    /// <summary>Clears the screen for another page, and returns the new value of <see cref="pageVersion"/>.</summary>
    /// <param name="notice">A text key, or an empty string.</param>
    int StartNewPage(string notice)
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].SetOpen(i == (int)currentPage);
        OwnClanPage.SetActive(false);
        SearchBar.SetActive(false);
        NoClanPanel.SetActive(false);
        shownRows.HideUntilFilled(RowContainer);
        NoticeText.Value = notice == "" ? "" : Localize(notice);
        foundClans = null;
        return ++pageVersion;
    }

    void ShowProblem(int version, string problem)
    {
        if (IsOutdated(version))
            return;
        // Data that is already shown stays, since it is better than an error.
        bool isShowingData = OwnClanPage.IsActiveSelf || shownRows.Exists(static row => row.GameObject.IsActiveSelf);
        if (!isShowingData)
            NoticeText.Value = problem;
    }

    void ShowProblemAndRetry(int version, string problem)
    {
        ShowProblem(version, problem);
        CallLater(
            () =>
            {
                if (!IsOutdated(version))
                    SettleAndReadOwnClan(version);
            },
            RetrySeconds
        );
    }

    /// <param name="notice">The text key of a notice for an empty list, or an empty string.</param>
    void ShowEntries(int version, IEnumerable<ListEntry> entries, string notice)
    {
        if (IsOutdated(version))
            return;
        ListEntry[] shownEntries = [.. entries];
        shownRows.Fill(RowContainer, shownEntries);
        NoticeText.Value = shownEntries.Length == 0 && notice != "" ? Localize(notice) : "";
    }

    /// <summary>
    /// Sends a request, and reloads everything afterwards. Until then, a waiting screen blocks all clicks.
    /// </summary>
    void SendAndReload<TReply>(ClanRequest<TReply> request, Action<TReply>? done = null)
        where TReply : ClanBaseResponse
    {
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            request,
            reply =>
            {
                done?.Invoke(reply);
                WaitingPopup.Instance.Hide((Action?)null);
                if (this.Exists())
                    Reload();
            },
            ShowFailure
        );
    }

    /// <summary>
    /// Makes a deal, and reloads everything afterwards. Deals are requests that cost the player something or bring a
    /// reward.
    /// </summary>
    /// <param name="thanks">A message to show if the deal has been made; empty for none.</param>
    public void SendAndReload<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, string thanks = "")
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse =>
        ClanDeals.MakeDeal(
            deal,
            request,
            () =>
            {
                if (thanks != "")
                    ToastManager.Instance.Show(thanks);
                if (this.Exists())
                    Reload();
            }
        );

    static void ShowFailure(string problem) => WaitingPopup.Instance.Hide(problem);

    ListEntry CreateEntry(ClanInfo clan)
    {
        string points = FormatNumber(clan.Points);
        string description =
            clan.JoinFee > 0
                ? Localize(
                    "clan_about_row_fee",
                    points,
                    clan.MemberCount,
                    clan.MaxMemberCount,
                    FormatNumber(clan.JoinFee)
                )
                : Localize("clan_about_row", points, clan.MemberCount, clan.MaxMemberCount);
        bool hasAsked = ownClanInfo!.RequestedClans.Exists(asked => asked.Id == clan.Id);
        return new(
            GetEmblemSprite(clan.Emblem),
            clan.Rank > 0 ? $"{clan.Rank}. {clan.Name}" : clan.Name,
            description,
            ClanActions.FindAction(clan, ownClanInfo.Member.ClanId, hasAsked)
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.Id),
        };
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }

    public void ClickFind()
    {
        SoundManager.PlayClick();
        ShowPage(Page.Clans);
    }

    public void ClickCreate()
    {
        SoundManager.PlayClick();
        if (!ClosedFeatures.NotifyIfClosed(ClosableFeatures.clan))
            PlayerNamePopup.EnsureName(() => ClanEditorPopup.Instance.Show(CreateClan));
    }

    void CreateClan(ClanInfo clan) => SendAndReload(ClanDeals.CreateClan, new CreateClanRequest { Clan = clan });
}
