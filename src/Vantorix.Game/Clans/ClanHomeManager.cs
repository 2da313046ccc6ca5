namespace Vantorix.Game;

/// <summary>The clan scene: the own clan, its members, their requests for aid, and all other clans.</summary>
public sealed partial class ClanHomeManager : Component
{
    enum Page
    {
        Own,
        Members,
        Help,
        Clans,
    }

    const float RetrySeconds = 5;
    const float PollSeconds = 10;
    const float NoClanPanelY = -70;
    const float LoweredNoClanPanelY = -440;
    const float NoticeY = 90;
    const float SearchBarHeight = 66;

    public HangarTab[] tabs = [];
    public GameObject bossNotice = null!;
    public GameObject ownPage = null!;
    public GameObject listPage = null!;
    public GameObject searchBar = null!;
    public GameObject rows = null!;
    public GameObject noClanPanel = null!;
    public InputField ifSearch = null!;
    public Text txtNotice = null!;

    /// <summary>What the red dots announce; null if the player is in no clan.</summary>
    public static ClanNews? News { get; set; }

    readonly List<ClanRow> shown = [];

    /// <summary>The clans on the page of all clans, or null while another page is open.</summary>
    List<ClanInfo>? foundClans;

    /// <summary>The player's clan and membership; null until the server has answered.</summary>
    ReadClanInfoResponse? own;
    Page page;

    /// <summary>The page that opens on the next visit.</summary>
    static Page first;

    static ClanHomeManager() => World.OnReset(static () => first = Page.Own);

    /// <summary>Changes with every page, so that late replies for another one are ignored.</summary>
    int turn;

    internal static Sprite? Emblem(int number) =>
        Sprite.Load($"emblems/emblem-{Math.Clamp(number, 0, 2 * ClanRules.Emblems - 1) + 1:00}");

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            Page target = (Page)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    applicants.Clear();
                    Open(target);
                });
        }
        ifSearch.OnSubmit.Add(_ =>
        {
            rows.ScrollToTop();
            Open(Page.Clans);
            ifSearch.FocusAndSelect();
        });
        SoundManager.Instance.PlayMusic(Sounds.MUSIC_CLAN, true);
        page = first;
        first = Page.Own;
        ClanMatches.Changed.Add(ShowFoundClans);
        Reload();
    }

    protected override void OnDestroy() => ClanMatches.Changed.Remove(ShowFoundClans);

    /// <summary>Opens the page with requests for aid, from anywhere in the game.</summary>
    public static void ShowHelp() => Show(Page.Help);

    /// <summary>Opens the page of all clans, from anywhere in the game.</summary>
    public static void ShowClans() => Show(Page.Clans);

    static void Show(Page page) =>
        PopupManager.Instance.HideAllPopup(() =>
        {
            if (GameObject.FindFirst<ClanHomeManager>() is { } screen)
            {
                screen.Open(page);
                return;
            }
            first = page;
            HomeEntries.Clan.Go();
        });

    /// <summary>Reloads this scene after a change made elsewhere. Returns false if it is not open.</summary>
    public static bool ReloadIfOpen()
    {
        ClanHomeManager? screen = GameObject.FindFirst<ClanHomeManager>();
        screen?.Reload();
        return screen != null;
    }

    /// <summary>
    /// Settles open deals and reloads the clan. Called after everything that changes the player's clan or membership.
    /// </summary>
    void Reload() => Settle(Clear("clan_waiting"));

    void Settle(int version) =>
        ClanDeals.Settle(
            rewards =>
            {
                ClanDeals.Show(rewards);
                ReadOwn(version);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    /// <summary>Updates the points after some were earned elsewhere.</summary>
    public void UpdateClanPoint() => ReadOwn(turn);

    static ReadClanInfoRequest StateRequest => new() { name = SyncDataUtil.GetNameUser(""), avaOff = Avatars.Own };

    /// <param name="version">The value of <see cref="turn"/> when the request was sent.</param>
    bool IsOutdated(int version) => version != turn || !this.IsAlive();

    void ReadOwn(int version) =>
        GameRequests.SendClanRequest(
            StateRequest,
            answer =>
            {
                ShowMonthIfNew(answer);
                if (IsOutdated(version))
                    return;
                own = answer;
                ShowNews(answer.news);
                CheckLater();
                OwnClan.Store(answer.clan?.name ?? "", answer.clan?.avatar ?? 0);
                Open(own.clan == null && page != Page.Clans ? Page.Own : page);
                if (PopupClanMarket.hasInstance)
                    PopupClanMarket.Instance.Refresh(own);
            },
            problem => ShowProblemAndRetry(version, problem)
        );

    void ShowNews(ClanNews news)
    {
        News = news;
        tabs[(int)Page.Own].notice.SetActive(news.own + news.boss > 0);
        tabs[(int)Page.Members].notice.SetActive(news.members > 0);
        tabs[(int)Page.Help].notice.SetActive(news.help > 0);
        bossNotice.SetActive(news.boss > 0);
    }

    void CheckLater()
    {
        CancelInvoke(nameof(CheckForChanges));
        if (!this.IsAlive())
            return;
        bool isWaitingForClan = own is { clan: null, asked.Count: > 0 };
        Invoke(nameof(CheckForChanges), isWaitingForClan ? RetrySeconds : PollSeconds, unscaled: true);
    }

    /// <summary>Polls for what others do: a clan accepts the player, somebody asks to join, or sends aid.</summary>
    void CheckForChanges()
    {
        int version = turn;
        GameRequests.SendClanRequest(StateRequest, answer => CheckForChanges(answer, version), _ => CheckLater());
    }

    void CheckForChanges(ReadClanInfoResponse answer, int version)
    {
        if (!this.IsAlive() || own == null)
            return;
        CheckLater();
        ShowMonthIfNew(answer);
        if (IsOutdated(version))
            return;
        if (answer.clan?.clanId != own.clan?.clanId)
        {
            page = Page.Own;
            // ApplyChange reloads this scene, unless the mailbox has already reported the change.
            if (!OwnClan.ApplyChange(answer.clan?.name ?? "", answer.clan?.avatar ?? 0))
                Reload();
            return;
        }
        own = answer;
        ShowNews(answer.news);
        if (own.clan != null && page == Page.Own)
            ShowOwn(own.clan);
        else if (own.clan != null)
            Load(turn);
    }

    void Open(Page target)
    {
        if (page != target)
            rows.ScrollToTop();
        page = target;
        if (own == null)
        {
            Reload();
            return;
        }
        bool isMember = own.clan != null;
        bool needsClan = !isMember && page != Page.Clans;
        bool isWaiting = needsClan && own.asked.Count > 0;
        int version = Clear(needsClan && !isWaiting ? "clan_none" : "");
        ResizeList(hasSearchBar: page == Page.Clans);
        noClanPanel.SetActive(needsClan);
        noClanPanel.Get<UIRect>()!.AnchoredPosition = new Vector2(0, isWaiting ? LoweredNoClanPanelY : NoClanPanelY);
        if (isWaiting)
            Fill(
                version,
                [
                    new(Sprite.Load("icons/clock"), Localize("clan_asked"), Localize("clan_asked_about")),
                    .. own.asked.Select(EntryOf),
                ],
                ""
            );
        ownPage.SetActive(isMember && page == Page.Own);
        if (page == Page.Clans)
            LoadClans(version);
        else if (isMember && page == Page.Own)
            ShowOwn(own.clan!);
        else if (isMember)
            Load(version);
    }

    void ResizeList(bool hasSearchBar)
    {
        searchBar.SetActive(hasSearchBar);
        float barHeight = hasSearchBar ? SearchBarHeight : 0;
        UIRect list = listPage.Get<UIRect>()!;
        list.AnchoredPosition = new Vector2(0, -(254 + barHeight) / 2);
        list.SizeDelta = new Vector2(0, -(294 + barHeight));
        txtNotice.Get<UIRect>()!.AnchoredPosition = new Vector2(0, NoticeY - barHeight);
    }

    void LoadClans(int version)
    {
        int level = own!.clan != null ? 0 : HomeEntries.Level;
        GameRequests.SendClanRequest(
            new SearchClanRequest { clanName = ifSearch.Value, level = level },
            answer =>
            {
                if (IsOutdated(version))
                    return;
                foundClans = answer.clans;
                ShowFoundClans();
            },
            problem => ShowProblem(version, problem)
        );
    }

    /// <summary>Called again when clan battles change, because they decide which clans can be challenged.</summary>
    void ShowFoundClans()
    {
        if (foundClans != null)
            Fill(turn, foundClans.Select(EntryOf), "clan_not_found");
    }

    /// <summary>Loads the pages whose content other members change.</summary>
    void Load(int version)
    {
        if (page == Page.Members)
            GameRequests.SendClanRequest(
                new ReadTopMemberRequest(),
                answer =>
                    Fill(
                        version,
                        [
                            .. EntryForLeaders(answer.members),
                            .. EntriesOfApplicants(answer.asking),
                            .. answer.members.Select(EntryOf),
                        ],
                        ""
                    ),
                problem => ShowProblem(version, problem)
            );
        else if (page == Page.Help)
            GameRequests.SendClanRequest(
                new FetchClanAidRequest(),
                answer => Fill(version, EntriesOf(answer), ""),
                problem => ShowProblem(version, problem)
            );
    }

    /// <summary>Clears the screen for another page, and returns the new value of <see cref="turn"/>.</summary>
    /// <param name="notice">A text key, or an empty string.</param>
    int Clear(string notice)
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)page);
        ownPage.SetActive(false);
        searchBar.SetActive(false);
        noClanPanel.SetActive(false);
        shown.Hide(rows);
        txtNotice.Value = notice == "" ? "" : Localize(notice);
        foundClans = null;
        return ++turn;
    }

    void ShowProblem(int version, string problem)
    {
        if (IsOutdated(version))
            return;
        // Data that is already shown stays, since it is better than an error.
        bool isShowingData = ownPage.ActiveSelf || shown.Exists(static row => row.GameObject.ActiveSelf);
        if (!isShowingData)
            txtNotice.Value = problem;
    }

    void ShowProblemAndRetry(int version, string problem)
    {
        ShowProblem(version, problem);
        Invoke(
            () =>
            {
                if (!IsOutdated(version))
                    Settle(version);
            },
            RetrySeconds
        );
    }

    /// <param name="notice">The text key of a notice for an empty list, or an empty string.</param>
    void Fill(int version, IEnumerable<ClanEntry> entries, string notice)
    {
        if (IsOutdated(version))
            return;
        ClanEntry[] all = [.. entries];
        shown.Fill(rows, all);
        txtNotice.Value = all.Length == 0 && notice != "" ? Localize(notice) : "";
    }

    /// <summary>Sends one request at a time, and reloads everything afterwards.</summary>
    void SendAndReload<TReply>(ClanRequest<TReply> request, Action<TReply>? done = null)
        where TReply : ClanBaseResponse
    {
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            request,
            answer =>
            {
                done?.Invoke(answer);
                UIWaiting.Instance.Hide((Action?)null);
                if (this.IsAlive())
                    Reload();
            },
            Fail
        );
    }

    /// <summary>The same for deals, which cost or bring something. Open deals are settled first.</summary>
    public void SendAndReload<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, string thanks = "")
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse =>
        ClanDeals.Make(
            deal,
            request,
            () =>
            {
                if (thanks != "")
                    ToastManager.instance.Show(thanks);
                if (this.IsAlive())
                    Reload();
            }
        );

    static void Fail(string problem) => UIWaiting.Instance.Hide(problem);

    ClanEntry EntryOf(ClanInfo clan)
    {
        string points = Number(clan.clanPoint);
        string about =
            clan.joinFee > 0
                ? Localize("clan_about_row_fee", points, clan.memberCount, clan.maxSize, Number(clan.joinFee))
                : Localize("clan_about_row", points, clan.memberCount, clan.maxSize);
        bool hasAsked = own!.asked.Exists(asked => asked.clanId == clan.clanId);
        return new(
            Emblem(clan.avatar),
            clan.rank > 0 ? $"{clan.rank}. {clan.name}" : clan.name,
            about,
            ClanActions.ActionFor(clan, own.member.clanId, hasAsked)
        )
        {
            Open = () => UIClanInfo.Visit(clan.clanId),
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
        Open(Page.Clans);
    }

    public void ClickCreate()
    {
        SoundManager.PlayClick();
        if (!ClosedFeatures.CheckAndNotify(BFlag.clan))
            UIInputName.EnsureName(() =>
                PopupCreateClan.Instance.Show(clan =>
                    SendAndReload(ClanDeals.CreateClan, new CreateClanRequest { clan = clan })
                )
            );
    }
}
