namespace Vantorix.Game;

/// <summary>
/// The clan scene. Its pages show the player's own clan, its members, their requests for aid, and all clans. Each page
/// has a file of its own, and ClanScreen.Updates.cs keeps them up to date.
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

    /// <summary>The page that opens on the next visit.</summary>
    static Page firstPage;

    static ClanScreen() => World.OnReset(static () => firstPage = Page.OwnClan);

    readonly List<ListRow> shownRows = [];

    /// <summary>The player's clan and membership; null until the server has answered.</summary>
    ReadClanInfoResponse? ownClanInfo;
    Page currentPage;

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
                    OpenPage(page);
                });
        }
        SearchField.Submitted.Add(_ =>
        {
            RowContainer.ScrollToTop();
            OpenPage(Page.Clans);
            SearchField.Focus();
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
                screen.OpenPage(page);
                return;
            }
            firstPage = page;
            HomeEntries.Clan.Open();
        });

    /// <summary>Opens a page. If nothing is known about the player's clan yet, it is loaded first.</summary>
    void OpenPage(Page page)
    {
        SelectPage(page);
        if (ownClanInfo == null)
            Reload();
        else
            ShowSelectedPage(ownClanInfo);
    }

    void SelectPage(Page page)
    {
        if (currentPage != page)
            RowContainer.ScrollToTop();
        currentPage = page;
    }

    void ShowSelectedPage(ReadClanInfoResponse info)
    {
        if (currentPage == Page.Clans)
        {
            ClearPage();
            ResizeList(hasSearchBar: true);
            LoadClans();
        }
        else if (info.Clan == null)
            ShowNoClanPanel(info.RequestedClans);
        else
        {
            ClearPage();
            ResizeList(hasSearchBar: false);
            OwnClanPage.SetActive(currentPage == Page.OwnClan);
            FillClanPage(info.Clan);
        }
    }

    /// <summary>Fills one of the three pages about the player's clan, or updates its content.</summary>
    void FillClanPage(ClanInfo clan)
    {
        if (currentPage == Page.OwnClan)
            ShowOwnClan(clan);
        else if (currentPage == Page.Members)
            LoadMembers();
        else if (currentPage == Page.Aid)
            LoadAidRequests();
    }

    /// <summary>Clears the screen for another page or for new content.</summary>
    /// <param name="notice">The text key of a notice, or an empty string.</param>
    void ClearPage(string notice = "")
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].SetOpen(i == (int)currentPage);
        OwnClanPage.SetActive(false);
        SearchBar.SetActive(false);
        NoClanPanel.SetActive(false);
        shownRows.HideUntilFilled(RowContainer);
        NoticeText.Value = notice == "" ? "" : Localize(notice);
        foundClans = null;
        pageVersion++;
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

    /// <param name="notice">The text key of a notice for an empty list, or an empty string.</param>
    void ShowEntries(IEnumerable<ListEntry> entries, string notice = "")
    {
        ListEntry[] shownEntries = [.. entries];
        shownRows.Fill(RowContainer, shownEntries);
        NoticeText.Value = shownEntries.Length == 0 && notice != "" ? Localize(notice) : "";
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
