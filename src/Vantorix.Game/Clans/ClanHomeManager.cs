namespace Vantorix.Game;

/// <summary>The clan scene: the own clan, its members, their requests for aid, and all other clans.</summary>
public sealed partial class ClanHomeManager : Component
{
    enum Page { Own, Members, Help, Clans }

    const float SecondsToNextTry = 5, SecondsBetweenLooks = 10, BelowNotice = -70, BelowAsked = -440, MiddleOfNotice = 90;

    public HangarTab[] tabs = [];
    public GameObject bossNotice = null!, ownPage = null!, listPage = null!, searchBar = null!, rows = null!, homeless = null!;
    public InputField ifSearch = null!;
    public Text txtNotice = null!;

    /// <summary>What the red dots announce; null if the player is in no clan.</summary>
    public static ClanNews? News { get; set; }

    readonly List<ClanRow> shown = [];

    /// <summary>The clans on the page of all clans, or null while another page is open.</summary>
    List<ClanInfo>? found;

    ReadClanInfoResponse? own;
    Page page;

    /// <summary>The page that opens on the next visit.</summary>
    static Page first;

    static ClanHomeManager() => World.OnReset(static () => first = Page.Own);

    /// <summary>Changes with every page, so that late replies for another one are ignored.</summary>
    int turn;

    internal static Sprite? Emblem(int number) => Sprite.Load($"emblems/emblem-{Math.Clamp(number, 0, 2 * ClanRules.Emblems - 1) + 1:00}");

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            Page target = (Page)i;
            tabs[i].button.OnClick.Set(() =>
            {
                SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
                waiting.Clear();
                Open(target);
            });
        }
        ifSearch.OnSubmit.Add(_ =>
        {
            rows.ToTop();
            Open(Page.Clans);
            ifSearch.Offer();
        });
        SoundManager.Instance.PlayMusic(GAMESTATE.MUSIC_CLAN, true);
        (page, first) = (first, Page.Own);
        ClanMatches.Changed.Add(ShowFound);
        Read();
    }

    protected override void OnDestroy() => ClanMatches.Changed.Remove(ShowFound);

    /// <summary>Opens the page with requests for aid, from anywhere in the game.</summary>
    public static void ShowHelp() => Show(Page.Help);

    /// <summary>Opens the page of all clans, from anywhere in the game.</summary>
    public static void ShowClans() => Show(Page.Clans);

    static void Show(Page page) => PopupManager.Instance.HideAllPopup(() =>
    {
        if (GameObject.FindFirst<ClanHomeManager>() is { } screen)
        {
            screen.Open(page);
            return;
        }
        first = page;
        HomeWays.Clan.Go();
    });

    /// <summary>Reloads this scene after a change made elsewhere. Returns false if it is not open.</summary>
    public static bool ReadAgain()
    {
        ClanHomeManager? screen = GameObject.FindFirst<ClanHomeManager>();
        screen?.Read();
        return screen != null;
    }

    /// <summary>Settles open deals and reloads the clan. Called after everything that changes the player's clan or membership.</summary>
    void Read() => Settle(Clear("clan_waiting"));

    void Settle(int asked) => ClanDeals.Settle(brought =>
    {
        ClanDeals.Show(brought);
        ReadOwn(asked);
    }, problem => TellAndTryAgain(asked, problem));

    /// <summary>Updates the points after some were earned elsewhere.</summary>
    public void UpdateClanPoint() => ReadOwn(turn);

    static ReadClanInfoRequest HowThingsStand => new() { name = SyncDataUtil.GetNameUser(""), avaOff = Avatars.Own };

    bool IsTooLate(int asked) => asked != turn || !this.IsAlive();

    void ReadOwn(int asked) => GameRequests.AskClan(HowThingsStand, answer =>
    {
        TellMonth(answer);
        if (IsTooLate(asked))
            return;
        own = answer;
        ShowNews(answer.news);
        LookLater();
        OwnClan.Sign(answer.clan?.name ?? "", answer.clan?.avatar ?? 0);
        Open(own.clan == null && page != Page.Clans ? Page.Own : page);
        if (PopupClanMarket.hasInstance)
            PopupClanMarket.Instance.Refresh(own);
    }, problem => TellAndTryAgain(asked, problem));

    void ShowNews(ClanNews news)
    {
        News = news;
        tabs[(int)Page.Own].notice.SetActive(news.own + news.boss > 0);
        tabs[(int)Page.Members].notice.SetActive(news.members > 0);
        tabs[(int)Page.Help].notice.SetActive(news.help > 0);
        bossNotice.SetActive(news.boss > 0);
    }

    void LookLater()
    {
        CancelInvoke(nameof(Look));
        if (this.IsAlive())
            Invoke(nameof(Look), own is { clan: null, asked.Count: > 0 } ? SecondsToNextTry : SecondsBetweenLooks, unscaled: true);
    }

    /// <summary>Polls for what others do: a clan accepts the player, somebody asks to join, or sends aid.</summary>
    void Look()
    {
        int asked = turn;
        GameRequests.AskClan(HowThingsStand, answer => Look(answer, asked), _ => LookLater());
    }

    void Look(ReadClanInfoResponse answer, int asked)
    {
        if (!this.IsAlive() || own == null)
            return;
        LookLater();
        TellMonth(answer);
        if (IsTooLate(asked))
            return;
        if (answer.clan?.clanId != own.clan?.clanId)
        {
            page = Page.Own;
            // If the mailbox has already reported the change, <c>Hear</c> does not reload this scene.
            if (!OwnClan.Hear(answer.clan?.name ?? "", answer.clan?.avatar ?? 0))
                Read();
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
            Read();
            return;
        }
        bool isIn = own.clan != null;
        bool isWaiting = !isIn && page != Page.Clans && own.asked.Count > 0;
        int asked = Clear(isIn || page == Page.Clans || isWaiting ? "" : "clan_none");
        searchBar.SetActive(page == Page.Clans);
        float bar = page == Page.Clans ? 66 : 0;
        UIRect list = listPage.Get<UIRect>()!;
        (list.AnchoredPosition, list.SizeDelta) = (new Vector2(0, -(254 + bar) / 2), new Vector2(0, -(294 + bar)));
        txtNotice.Get<UIRect>()!.AnchoredPosition = new Vector2(0, MiddleOfNotice - bar);
        homeless.SetActive(!isIn && page != Page.Clans);
        homeless.Get<UIRect>()!.AnchoredPosition = new Vector2(0, isWaiting ? BelowAsked : BelowNotice);
        if (isWaiting)
            Fill(asked, [new(Sprite.Load("icons/clock"), Say("clan_asked"), Say("clan_asked_about")), .. own.asked.Select(EntryOf)], "");
        ownPage.SetActive(isIn && page == Page.Own);
        if (isIn && page == Page.Own)
            ShowOwn(own.clan!);
        else if (page == Page.Clans)
            GameRequests.AskClan(new SearchClanRequest { clanName = ifSearch.Value, level = isIn ? 0 : HomeWays.Level }, answer =>
            {
                if (IsTooLate(asked))
                    return;
                found = answer.clans;
                ShowFound();
            }, problem => Tell(asked, problem));
        else if (isIn)
            Load(asked);
    }

    /// <summary>Called again when clan battles change, because they decide which clans can be challenged.</summary>
    void ShowFound()
    {
        if (found != null)
            Fill(turn, found.Select(EntryOf), "clan_not_found");
    }

    /// <summary>Loads the pages whose content other members change.</summary>
    void Load(int asked)
    {
        if (page == Page.Members)
            GameRequests.AskClan(new ReadTopMemberRequest(), answer => Fill(asked, [.. EntryOfLeaders(answer.members), .. EntriesOfAsking(answer.asking), .. answer.members.Select(EntryOf)], ""), problem => Tell(asked, problem));
        else if (page == Page.Help)
            GameRequests.AskClan(new FetchClanAidRequest(), answer => Fill(asked, EntriesOf(answer), ""), problem => Tell(asked, problem));
    }

    int Clear(string notice)
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)page);
        ownPage.SetActive(false);
        searchBar.SetActive(false);
        homeless.SetActive(false);
        shown.Hide(rows);
        txtNotice.Value = notice == "" ? "" : Say(notice);
        found = null;
        return ++turn;
    }

    void Tell(int asked, string problem)
    {
        // Rows that are already shown stay, since old data is better than an error.
        if (!IsTooLate(asked) && !ownPage.ActiveSelf && !shown.Exists(static row => row.GameObject.ActiveSelf))
            txtNotice.Value = problem;
    }

    void TellAndTryAgain(int asked, string problem)
    {
        Tell(asked, problem);
        Invoke(() =>
        {
            if (!IsTooLate(asked))
                Settle(asked);
        }, SecondsToNextTry);
    }

    void Fill(int asked, IEnumerable<ClanEntry> entries, string notice)
    {
        if (IsTooLate(asked))
            return;
        ClanEntry[] all = [.. entries];
        shown.Fill(rows, all);
        txtNotice.Value = all.Length == 0 && notice != "" ? Say(notice) : "";
    }

    /// <summary>Sends one request at a time, and reloads everything afterwards.</summary>
    void Do<TReply>(ClanRequest<TReply> request, Action<TReply>? done = null) where TReply : ClanBaseResponse
    {
        UIWaiting.Instance.Show();
        GameRequests.AskClan(request, answer =>
        {
            done?.Invoke(answer);
            UIWaiting.Instance.Hide((Action?)null);
            if (this.IsAlive())
                Read();
        }, Fail);
    }

    /// <summary>The same for deals, which cost or bring something. Open deals are settled first.</summary>
    public void Do<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, string thanks = "") where TRequest : ClanRequest<TReply> where TReply : ClanBaseResponse => ClanDeals.Make(deal, request, () =>
    {
        if (thanks != "")
            ToastManager.instance.Show(thanks);
        if (this.IsAlive())
            Read();
    });

    static void Fail(string problem) => UIWaiting.Instance.Hide(problem);

    ClanEntry EntryOf(ClanInfo clan)
    {
        string about = clan.joinFee > 0 ? Say("clan_about_row_fee", Number(clan.clanPoint), clan.memberCount, clan.maxSize, Number(clan.joinFee)) : Say("clan_about_row", Number(clan.clanPoint), clan.memberCount, clan.maxSize);
        return new(Emblem(clan.avatar), clan.rank > 0 ? $"{clan.rank}. {clan.name}" : clan.name, about, ClanGate.ChoiceFor(clan, own!.member.clanId, own.asked.Exists(other => other.clanId == clan.clanId))) { Open = () => UIClanInfo.Visit(clan.clanId) };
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

    public void ClickFound()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (!Closed.Tell(BFlag.clan))
            UIInputName.Before(() => PopupCreateClan.Instance.Show(wish => Do(ClanDeals.Found, new CreateClanRequest { clan = wish })));
    }
}
