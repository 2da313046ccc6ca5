namespace Vantorix.Game;

/// <summary>
/// The scene of a clan battle: the score, possible opponents, past fights, and a chat for both clans.
/// </summary>
public sealed class ClanBattleScreen : Component
{
    enum Page
    {
        Opponents,
        Own,
        Fights,
    }

    public const string SceneName = "PvPClan";

    public ClanLobbyConnection LobbyConnection = null!;
    public ClanScoreView ScoreView = null!;
    public Text CountdownText = null!;
    public Text TurnsLeftText = null!;
    public Text StakeText = null!;
    public Text NoticeText = null!;
    public HangarTab[] Tabs = [];
    public GameObject StakePanel = null!;
    public GameObject RowContainer = null!;
    public GameObject ListPanel = null!;
    public ChatChannelView ChatView = null!;

    readonly List<ClanBattleMemberRow> memberRows = [];
    readonly List<ClanFightRow> fightRows = [];

    Page currentPage;

    /// <summary>Whether the server has sent who is in the lobby.</summary>
    bool hasLobbyNews;
    bool hasEnded;

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Page page = (Page)i;
            Tabs[i]
                .Button.OnClick.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    currentPage = page;
                    RowContainer.ScrollToTop();
                    Show();
                });
        }
        ChatView.IsOpponent = id =>
            LobbyConnection.LobbyState?.OtherClanMembers.Exists(mate => mate.PlayerId == id) == true;
        ChatView.Initialise(SendMessage, ClanLobbyProtocol.MaxMessageLength, null);
        SoundManager.Instance.PlayMenuMusic();
        LobbyConnection.Changed.Add(Show);
        LobbyConnection.ChatChanged.Add(ShowChat);
        LobbyConnection.Invited.Add(invitation =>
            ClanFightInvitationPopup.Instance.ShowReceivedInvitation(LobbyConnection, invitation)
        );
        LobbyConnection.Ended.Add(ReturnToClan);
        Show();
    }

    void Show()
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].Show((Page)i == currentPage);
        ListPanel.SetActive(LobbyConnection.LobbyState != null);
        if (LobbyConnection.LobbyState is not { } news)
        {
            NoticeText.Value = Localize(LobbyConnection.IsDisconnected ? "txt_msg_server_error" : "clan_waiting");
            return;
        }
        ScoreView.Show(news.Match);
        if (!hasLobbyNews)
        {
            // Show the chat again: only the list of opponents tells which side a message is from.
            hasLobbyNews = true;
            ChatView.Show([]);
            ShowChat();
        }
        ShowStake(news.FightsLeft);
        NoticeText.Value = NoticeFor(news);
        ShowMembers(news);
        ShowFights(news);
    }

    void ShowMembers(ClanLobbyState news)
    {
        bool areOpponents = currentPage == Page.Opponents;
        memberRows.Fill(
            RowContainer,
            "UI/ClanOpponent",
            MembersOnPage(news),
            (row, mate, _) =>
                row.Show(
                    mate,
                    areOpponents ? MeetingPlace.OtherClan : MeetingPlace.OwnClan,
                    areOpponents ? news.FightsLeft : 0,
                    () => Challenge(mate)
                )
        );
    }

    IReadOnlyList<ClanLobbyMate> MembersOnPage(ClanLobbyState news)
    {
        if (LobbyConnection.IsDisconnected)
            return [];
        return currentPage switch
        {
            Page.Opponents => SortOpponents(news.OtherClanMembers),
            Page.Own => news.OwnClanMembers,
            _ => [],
        };
    }

    void ShowFights(ClanLobbyState news)
    {
        bool isOnPage = currentPage == Page.Fights && !LobbyConnection.IsDisconnected;
        fightRows.Fill(
            RowContainer,
            "UI/ClanFight",
            isOnPage ? news.Fights : [],
            static (row, fight, _) => row.Show(fight)
        );
    }

    void ShowStake(int fightsLeft)
    {
        MatchStake? nextStake = ClanBattleRules.NextStake(fightsLeft);
        TurnsLeftText.Value =
            nextStake == null ? Localize("clan_war_no_turns") : Localize("clan_war_turns", fightsLeft);
        StakePanel.SetActive(nextStake != null);
        if (nextStake is not { } stake)
            return;
        bool isGold = stake.Currency == StakeCurrency.Gold;
        // Nothing is at stake any more once the player has won as much as is possible in a day.
        int amount = BetWinnings.IsDailyLimitReached ? 0 : stake.Amount;
        PlainPrice.Show(StakeText, isGold ? RewardType.GOLD : RewardType.CRYSTAL, amount);
        StakeText.Value = Localize(isGold ? "history_gold" : "history_crystals", Number(amount));
    }

    string NoticeFor(ClanLobbyState news)
    {
        if (LobbyConnection.IsDisconnected)
            return Localize("txt_msg_server_error");
        bool hasNoFights = currentPage == Page.Fights && news.Fights.Count == 0;
        return hasNoFights ? Localize("clan_war_no_fights") : "";
    }

    /// <summary>
    /// Sorts by availability, in the server's order, then by how close their power is to the player's own.
    /// </summary>
    static ClanLobbyMate[] SortOpponents(List<ClanLobbyMate> mates) =>
        [
            .. mates
                .GroupBy(static mate => mate.State)
                .SelectMany(static group =>
                    group.OrderBy(static mate => Math.Abs(mate.CombatPower - GameSession.CombatPower))
                ),
        ];

    void Challenge(ClanLobbyMate mate)
    {
        if (LobbyConnection.LobbyState is not { FightsLeft: > 0 } news)
            return;
        if (ClanBattleRules.NextStake(news.FightsLeft) is not { } stake)
            return;
        if (BetWinnings.CheckCanBet(new(MatchKind.PvP1vs1Clan, stake.Amount, stake.Currency)))
            MatchGate.StartIfAllowed(() => Invite(mate, stake));
    }

    void Invite(ClanLobbyMate mate, MatchStake stake)
    {
        // Another player may have sent an invitation meanwhile. It must be answered first.
        if (!LobbyConnection.IsAlive() || ClanFightInvitationPopup.HasInvitation)
            return;
        if (LobbyConnection.Send(new(ClanLobbyProtocol.Invite, mate.PlayerId)))
            ClanFightInvitationPopup.Instance.ShowSentInvitation(LobbyConnection, mate, stake);
    }

    void ShowChat() => ChatView.Show(LobbyConnection.Messages);

    bool SendMessage(string text)
    {
        if (ClosedFeatures.NotifyIfMessageIsBlocked(text))
            return false;
        bool isSent = LobbyConnection.Send(new(ClanLobbyProtocol.SendChat, Text: text));
        if (!isSent)
            ToastManager.Instance.Show(Localize("msg_check_internet"));
        return isSent;
    }

    protected override void Update()
    {
        if (LobbyConnection.LobbyState is not { } news || hasEnded)
            return;
        string timeLeft = OwnClanBattle.TimeLeftText(news.Match.EndTime);
        CountdownText.Value = timeLeft == "" ? Localize("clan_war_counting") : timeLeft;
        // No new fight can start after the end, even if the player has fights left.
        TurnsLeftText.GameObject.SetActive(timeLeft != "");
    }

    /// <summary>Returns to the clan scene, which shows the result.</summary>
    void ReturnToClan()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        PopupManager.Instance.HideAllPopups(static () => LoadingOverlay.LoadScene("ClanHome"));
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("ClanHome");
    }
}
