namespace Vantorix.Game;

/// <summary>
/// The scene of a clan battle: the score, possible opponents, past fights, and a chat for both clans.
/// </summary>
public sealed class ClanBattleScreen : Component
{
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

    enum Page
    {
        Opponents,
        Own,
        Fights,
    }

    Page currentPage;
    bool hasLobbyNews;
    bool hasEnded;

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Page target = (Page)i;
            Tabs[i]
                .Button.OnClick.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    currentPage = target;
                    RowContainer.ScrollToTop();
                    Show();
                });
        }
        ChatView.IsOpponent = id =>
            LobbyConnection.LobbyNews?.OtherClanMembers.Exists(mate => mate.PlayerId == id) == true;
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
        ListPanel.SetActive(LobbyConnection.LobbyNews != null);
        if (LobbyConnection.LobbyNews is not { } news)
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
        Page? listedPage = LobbyConnection.IsDisconnected ? null : currentPage;
        IReadOnlyList<ClanLobbyMate> listed = listedPage switch
        {
            Page.Opponents => SortOpponents(news.OtherClanMembers),
            Page.Own => news.OwnClanMembers,
            _ => [],
        };
        memberRows.Fill(
            RowContainer,
            "UI/ClanOpponent",
            listed,
            (row, mate, _) =>
                row.Show(
                    mate,
                    currentPage == Page.Own ? MeetingPlace.OwnClan : MeetingPlace.OtherClan,
                    currentPage == Page.Opponents ? news.FightsLeft : 0,
                    () => Challenge(mate)
                )
        );
        fightRows.Fill(
            RowContainer,
            "UI/ClanFight",
            listedPage == Page.Fights ? news.Fights : [],
            static (row, fight, _) => row.Show(fight)
        );
    }

    void ShowStake(int turns)
    {
        MatchStake? nextBet = ClanBattleRules.NextStake(turns);
        TurnsLeftText.Value = nextBet == null ? Localize("clan_war_no_turns") : Localize("clan_war_turns", turns);
        StakePanel.SetActive(nextBet != null);
        if (nextBet is not { } bet)
            return;
        bool isGold = bet.Currency == StakeCurrency.Gold;
        int amount = BetWinnings.IsDailyLimitReached ? 0 : bet.Amount;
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
                    group.OrderBy(static mate => Math.Abs(mate.CombatPower - PlayerState.CombatPower))
                ),
        ];

    void Challenge(ClanLobbyMate mate)
    {
        if (
            LobbyConnection.LobbyNews is not { FightsLeft: > 0 } news
            || ClanBattleRules.NextStake(news.FightsLeft) is not { } bet
            || !BetWinnings.CheckCanBet(new(MatchKind.PvP1vs1Clan, bet.Amount, bet.Currency))
        )
            return;
        MatchGate.StartIfAllowed(() =>
        {
            // Another player may have sent an invitation meanwhile. It must be answered first.
            if (
                LobbyConnection.IsAlive()
                && !ClanFightInvitationPopup.HasInvitation
                && LobbyConnection.Send(new(ClanLobbyProtocol.Invite, mate.PlayerId))
            )
                ClanFightInvitationPopup.Instance.ShowSentInvitation(LobbyConnection, mate, bet);
        });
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
        if (LobbyConnection.LobbyNews is not { } news || hasEnded)
            return;
        string left = OwnClanBattle.TimeLeftText(news.Match.EndTime);
        CountdownText.Value = left == "" ? Localize("clan_war_counting") : left;
        // No new fight can start after the end, whatever turns are left.
        TurnsLeftText.GameObject.SetActive(left != "");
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
