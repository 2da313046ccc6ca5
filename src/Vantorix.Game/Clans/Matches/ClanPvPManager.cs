/*
 * Draws the lobby from the state that ClanPvPChat keeps and sends the player's wishes back through
 * it. Start subscribes to the chat's signals: news or a lost connection runs Show, which redraws
 * the tabs, score, stake and selected page, while a change in the talk runs only ShowTalk.
 * Challenge and SendMessage go the other way, through chat.Send. Update touches only the clock and
 * the turns text, and both End and ClickBack lead to the clan scene.
 */
namespace Vantorix.Game;

/// <summary>
/// The scene of a clan battle: the score, possible opponents, past fights, and a chat for both clans.
/// </summary>
public sealed class ClanPvPManager : Component
{
    public const string Scene = "PvPClan";

    public ClanPvPChat chat = null!;
    public ClanScoreView score = null!;
    public Text txtTime = null!;
    public Text txtTurns = null!;
    public Text txtStake = null!;
    public Text txtNotice = null!;
    public HangarTab[] tabs = [];
    public GameObject stake = null!;
    public GameObject rows = null!;
    public GameObject lists = null!;
    public UIChatChannel chatChannel = null!;

    readonly List<PvPClanUser> mates = [];
    readonly List<UiHistoryClanPvP> fights = [];

    /// <summary>
    /// The order must match the tabs array, because Start and Show cast a tab's index to a Page:
    /// tabs[1] opens Own.
    /// </summary>
    enum Page
    {
        Opponents,
        Own,
        Fights,
    }

    Page page;
    /// <summary>
    /// Becomes true with the first news and stays so, which makes Show redraw the talk for this
    /// reason just once.
    /// </summary>
    bool hasNews;
    bool isOver;

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // Declared inside the loop so that each click handler captures its own page. Capturing
            // i would give all handlers its final value, tabs.Length.
            Page target = (Page)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    page = target;
                    rows.ScrollToTop();
                    Show();
                });
        }
        // Looks up the current news at each call, so nobody counts as an opponent until the first
        // news has arrived.
        chatChannel.IsOpponent = id => chat.News?.mates.Exists(mate => mate.id == id) == true;
        chatChannel.Begin(SendMessage, ClanLobbyDoor.LongestMessage, null);
        SoundManager.Instance.PlayMenuMusicBg();
        chat.Changed.Add(Show);
        chat.ChatChanged.Add(ShowTalk);
        chat.Invited.Add(invitation => UIClanInvite.Instance.ShowInvitation(chat, invitation));
        chat.Ended.Add(End);
        // The signals report only later changes, so the state at this moment has to be drawn by
        // hand.
        Show();
    }

    void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show((Page)i == page);
        // News is kept when the connection is lost, so the lists stay active then and are hidden
        // only before the first answer.
        lists.SetActive(chat.News != null);
        if (chat.News is not { } news)
        {
            txtNotice.Value = Localize(chat.IsLost ? "txt_msg_server_error" : "clan_waiting");
            return;
        }
        score.Show(news.match);
        if (!hasNews)
        {
            // Show the chat again: only the list of opponents tells which side a message is from.
            hasNews = true;
            chatChannel.Show([]);
            ShowTalk();
        }
        ShowStake(news.turns);
        txtNotice.Value = NoticeFor(news);
        // Without a connection no page is listed, so both lists below become empty, while the
        // score and the stake keep their last known values.
        Page? listedPage = chat.IsLost ? null : page;
        IReadOnlyList<ClanLobbyMate> listed = listedPage switch
        {
            Page.Opponents => Sorted(news.mates),
            Page.Own => news.own,
            _ => [],
        };
        // Both kinds of rows share one container, so both lists are filled at each call and the
        // one that is not selected gets no entries. Only opponents get the turns left; rows of the
        // own clan get 0.
        mates.Fill(
            rows,
            "UI/ClanOpponent",
            listed,
            (row, mate, _) =>
                row.Show(
                    mate,
                    page == Page.Own ? MeetingPlace.OwnClan : MeetingPlace.OtherClan,
                    page == Page.Opponents ? news.turns : 0,
                    () => Challenge(mate)
                )
        );
        fights.Fill(
            rows,
            "UI/ClanFight",
            listedPage == Page.Fights ? news.fights : [],
            static (row, fight, _) => row.Show(fight)
        );
    }

    /// <summary>
    /// Without a stake for this number of turns, the text says that no turns are left and the stake
    /// is hidden. Otherwise it shows the amount of the next fight, or 0 while BetWinnings.IsClosed:
    /// a bet of 500 gold shows 500 or 0.
    /// </summary>
    void ShowStake(int turns)
    {
        MatchBet? nextBet = ClanMatchRules.StakeOf(turns);
        txtTurns.Value = nextBet == null ? Localize("clan_war_no_turns") : Localize("clan_war_turns", turns);
        stake.SetActive(nextBet != null);
        if (nextBet is not { } bet)
            return;
        bool isGold = bet.Currency == BetType.Gold;
        int amount = BetWinnings.IsClosed ? 0 : bet.Amount;
        PlainPrice.Show(txtStake, isGold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL, amount);
        // Set after PlainPrice.Show, so this localized text is the one that remains.
        txtStake.Value = Localize(isGold ? "history_gold" : "history_crystals", Number(amount));
    }

    /// <summary>
    /// A lost connection takes precedence over an empty page. Of the three pages, only the fights
    /// have a notice for being empty.
    /// </summary>
    string NoticeFor(ClanLobbyNews news)
    {
        if (chat.IsLost)
            return Localize("txt_msg_server_error");
        bool hasNoFights = page == Page.Fights && news.fights.Count == 0;
        return hasNoFights ? Localize("clan_war_no_fights") : "";
    }

    /// <summary>
    /// Sorts by availability, in the server's order, then by how close their power is to the player's own.
    /// </summary>
    static ClanLobbyMate[] Sorted(List<ClanLobbyMate> mates) =>
        [
            .. mates
                .GroupBy(static mate => mate.state)
                .SelectMany(static group =>
                    group.OrderBy(static mate => Math.Abs(mate.power - ItemManager.combatPower))
                ),
        ];

    /// <summary>
    /// Does nothing unless there is news, at least one turn, a stake for that turn, and MayBet
    /// accepts the stake. The bet is fixed here, so the waiting window names the stake from the
    /// moment of the click.
    /// </summary>
    void Challenge(ClanLobbyMate mate)
    {
        if (
            chat.News is not { turns: > 0 } news
            || ClanMatchRules.StakeOf(news.turns) is not { } bet
            || !BetWinnings.MayBet(new(PVPType.PvP1vs1Clan, bet.Amount, bet.Currency))
        )
            return;
        // The callback may run after the scene or the connection has gone, so both are checked
        // again inside it. The waiting window opens only if the invitation was really handed to
        // the connection.
        MatchGate.Enter(() =>
        {
            // Another player may have sent an invitation meanwhile. It must be answered first.
            if (chat.IsAlive() && !UIClanInvite.HasInvitation && chat.Send(new(ClanLobbyDoor.Invite, mate.id)))
                UIClanInvite.Instance.ShowWaiting(chat, mate, bet);
        });
    }

    void ShowTalk() => chatChannel.Show(chat.Messages);

    /// <summary>
    /// Returns true only if the message was handed to the connection. The message is not added to
    /// the list here: it appears once the server sends it back as Said.
    /// </summary>
    bool SendMessage(string text)
    {
        if (ClosedFeatures.CheckChatMessage(text))
            return false;
        bool isSent = chat.Send(new(ClanLobbyDoor.Say, t: text));
        if (!isSent)
            ToastManager.instance.Show(Localize("msg_check_internet"));
        return isSent;
    }

    protected override void Update()
    {
        if (chat.News is not { } news || isOver)
            return;
        // An empty string means that the end has passed. The scene then shows that the result is
        // being counted until the server reports the end.
        string left = ClanMatches.TimeLeft(news.match.endTime);
        txtTime.Value = left == "" ? Localize("clan_war_counting") : left;
        // No new fight can start after the end, whatever turns are left.
        txtTurns.GameObject.SetActive(left != "");
    }

    /// <summary>Returns to the clan scene, which shows the result.</summary>
    void End()
    {
        if (isOver)
            return;
        // Set before the popups close, so a repeated signal cannot load the scene twice, and
        // Update leaves the clock alone from now on.
        isOver = true;
        PopupManager.Instance.HideAllPopup(static () => WaitScene.LoadScene("ClanHome"));
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene("ClanHome");
    }
}
