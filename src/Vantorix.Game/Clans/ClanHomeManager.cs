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
    const float BelowNotice = -70;
    const float BelowAsked = -440;
    const float MiddleOfNotice = 90;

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
                    SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
                    applicants.Clear();
                    Open(target);
                });
        }
        ifSearch.OnSubmit.Add(_ =>
        {
            rows.ToTop();
            Open(Page.Clans);
            ifSearch.FocusAndSelect();
        });
        SoundManager.Instance.PlayMusic(GAMESTATE.MUSIC_CLAN, true);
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

    void Settle(int asked) =>
        ClanDeals.Settle(
            brought =>
            {
                ClanDeals.Show(brought);
                ReadOwn(asked);
            },
            problem => ShowProblemAndRetry(asked, problem)
        );

    /// <summary>Updates the points after some were earned elsewhere.</summary>
    public void UpdateClanPoint() => ReadOwn(turn);

    static ReadClanInfoRequest StateRequest => new() { name = SyncDataUtil.GetNameUser(""), avaOff = Avatars.Own };

    bool IsOutdated(int asked) => asked != turn || !this.IsAlive();

    void ReadOwn(int asked) =>
        GameRequests.SendClanRequest(
            StateRequest,
            answer =>
            {
                ShowMonthIfNew(answer);
                if (IsOutdated(asked))
                    return;
                own = answer;
                ShowNews(answer.news);
                CheckLater();
                OwnClan.Store(answer.clan?.name ?? "", answer.clan?.avatar ?? 0);
                Open(own.clan == null && page != Page.Clans ? Page.Own : page);
                if (PopupClanMarket.hasInstance)
                    PopupClanMarket.Instance.Refresh(own);
            },
            problem => ShowProblemAndRetry(asked, problem)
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
        if (this.IsAlive())
            Invoke(
                nameof(CheckForChanges),
                own is { clan: null, asked.Count: > 0 } ? RetrySeconds : PollSeconds,
                unscaled: true
            );
    }

    /// <summary>Polls for what others do: a clan accepts the player, somebody asks to join, or sends aid.</summary>
    void CheckForChanges()
    {
        int asked = turn;
        GameRequests.SendClanRequest(StateRequest, answer => CheckForChanges(answer, asked), _ => CheckLater());
    }

    void CheckForChanges(ReadClanInfoResponse answer, int asked)
    {
        if (!this.IsAlive() || own == null)
            return;
        CheckLater();
        ShowMonthIfNew(answer);
        if (IsOutdated(asked))
            return;
        if (answer.clan?.clanId != own.clan?.clanId)
        {
            page = Page.Own;
            // If the mailbox has already reported the change, <c>Hear</c> does not reload this scene.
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
            rows.ToTop();
        page = target;
        if (own == null)
        {
            Reload();
            return;
        }
        bool isIn = own.clan != null;
        bool isWaiting = !isIn && page != Page.Clans && own.asked.Count > 0;
        int asked = Clear(isIn || page == Page.Clans || isWaiting ? "" : "clan_none");
        searchBar.SetActive(page == Page.Clans);
        float bar = page == Page.Clans ? 66 : 0;
        UIRect list = listPage.Get<UIRect>()!;
        list.AnchoredPosition = new Vector2(0, -(254 + bar) / 2);
        list.SizeDelta = new Vector2(0, -(294 + bar));
        txtNotice.Get<UIRect>()!.AnchoredPosition = new Vector2(0, MiddleOfNotice - bar);
        noClanPanel.SetActive(!isIn && page != Page.Clans);
        noClanPanel.Get<UIRect>()!.AnchoredPosition = new Vector2(0, isWaiting ? BelowAsked : BelowNotice);
        if (isWaiting)
            Fill(
                asked,
                [
                    new(Sprite.Load("icons/clock"), Localize("clan_asked"), Localize("clan_asked_about")),
                    .. own.asked.Select(EntryOf),
                ],
                ""
            );
        ownPage.SetActive(isIn && page == Page.Own);
        if (isIn && page == Page.Own)
            ShowOwn(own.clan!);
        else if (page == Page.Clans)
            GameRequests.SendClanRequest(
                new SearchClanRequest { clanName = ifSearch.Value, level = isIn ? 0 : HomeEntries.Level },
                answer =>
                {
                    if (IsOutdated(asked))
                        return;
                    foundClans = answer.clans;
                    ShowFoundClans();
                },
                problem => ShowProblem(asked, problem)
            );
        else if (isIn)
            Load(asked);
    }

    /// <summary>Called again when clan battles change, because they decide which clans can be challenged.</summary>
    void ShowFoundClans()
    {
        if (foundClans != null)
            Fill(turn, foundClans.Select(EntryOf), "clan_not_found");
    }

    /// <summary>Loads the pages whose content other members change.</summary>
    void Load(int asked)
    {
        if (page == Page.Members)
            GameRequests.SendClanRequest(
                new ReadTopMemberRequest(),
                answer =>
                    Fill(
                        asked,
                        [
                            .. EntryForLeaders(answer.members),
                            .. EntriesOfApplicants(answer.asking),
                            .. answer.members.Select(EntryOf),
                        ],
                        ""
                    ),
                problem => ShowProblem(asked, problem)
            );
        else if (page == Page.Help)
            GameRequests.SendClanRequest(
                new FetchClanAidRequest(),
                answer => Fill(asked, EntriesOf(answer), ""),
                problem => ShowProblem(asked, problem)
            );
    }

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

    void ShowProblem(int asked, string problem)
    {
        // Rows that are already shown stay, since old data is better than an error.
        if (!IsOutdated(asked) && !ownPage.ActiveSelf && !shown.Exists(static row => row.GameObject.ActiveSelf))
            txtNotice.Value = problem;
    }

    void ShowProblemAndRetry(int asked, string problem)
    {
        ShowProblem(asked, problem);
        Invoke(
            () =>
            {
                if (!IsOutdated(asked))
                    Settle(asked);
            },
            RetrySeconds
        );
    }

    void Fill(int asked, IEnumerable<ClanEntry> entries, string notice)
    {
        if (IsOutdated(asked))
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
        string about =
            clan.joinFee > 0
                ? Localize(
                    "clan_about_row_fee",
                    Number(clan.clanPoint),
                    clan.memberCount,
                    clan.maxSize,
                    Number(clan.joinFee)
                )
                : Localize("clan_about_row", Number(clan.clanPoint), clan.memberCount, clan.maxSize);
        return new(
            Emblem(clan.avatar),
            clan.rank > 0 ? $"{clan.rank}. {clan.name}" : clan.name,
            about,
            ClanActions.ActionFor(clan, own!.member.clanId, own.asked.Exists(other => other.clanId == clan.clanId))
        )
        {
            Open = () => UIClanInfo.Visit(clan.clanId),
        };
    }

    public void ClickHome()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WayBack.Go();
    }

    public void ClickFind()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Open(Page.Clans);
    }

    public void ClickCreate()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (!ClosedFeatures.CheckAndNotify(BFlag.clan))
            UIInputName.EnsureName(() =>
                PopupCreateClan.Instance.Show(wish =>
                    SendAndReload(ClanDeals.CreateClan, new CreateClanRequest { clan = wish })
                )
            );
    }
}
