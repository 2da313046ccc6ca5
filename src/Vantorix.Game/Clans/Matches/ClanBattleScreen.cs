namespace Vantorix.Game;

/// <summary>
/// The scene of a clan battle: the score, possible opponents, past fights, and a chat for both clans.
/// </summary>
public sealed class ClanBattleScreen : Component
{
    enum Page
    {
        Opponents,
        OwnClan,
        Fights,
    }

    public const string SceneName = "ClanBattle";

    public ClanLobbyConnection LobbyConnection = null!;
    public ClanScoreView ScoreView = null!;
    public Text CountdownText = null!;
    public Text FightsLeftText = null!;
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

    /// <summary>Whether the chat shows which messages are from opponents.</summary>
    bool hasMarkedOpponents;

    /// <summary>Whether the battle is over, so that this screen is being left.</summary>
    bool hasEnded;

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Page page = (Page)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    currentPage = page;
                    RowContainer.ScrollToTop();
                    Refresh();
                });
        }
        ChatView.IsOpponent = id =>
            LobbyConnection.LobbyState?.OpponentMembers.Exists(member => member.PlayerId == id) == true;
        ChatView.Initialise(SendMessage, ClanLobbyProtocol.MaxMessageLength, inviteToMatch: null);
        SoundManager.Instance.PlayMenuMusic();
        LobbyConnection.Changed.Add(Refresh);
        LobbyConnection.ChatChanged.Add(ShowChat);
        LobbyConnection.Invited.Add(invitation =>
            ClanFightInvitationPopup.Instance.ShowReceivedInvitation(LobbyConnection, invitation)
        );
        LobbyConnection.Ended.Add(ReturnToClan);
        Refresh();
    }

    /// <summary>Shows the state of the lobby on the current page.</summary>
    void Refresh()
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].SetOpen((Page)i == currentPage);
        ListPanel.SetActive(LobbyConnection.LobbyState != null);
        if (LobbyConnection.LobbyState is not { } lobby)
        {
            NoticeText.Value = Localize(LobbyConnection.IsDisconnected ? "server_no_answer" : "loading_one_moment");
            return;
        }
        ScoreView.Show(lobby.Battle);
        if (!hasMarkedOpponents)
            MarkOpponentsInChat();
        ShowStake(lobby.FightsLeft);
        NoticeText.Value = GetNotice(lobby);
        ShowMembers(lobby);
        ShowFights(lobby);
    }

    void ShowMembers(ClanLobbyState lobby)
    {
        bool areOpponents = currentPage == Page.Opponents;
        memberRows.Fill(
            RowContainer,
            "UI/ClanBattleMemberRow",
            GetMembersOnPage(lobby),
            (row, member, _) =>
                row.Show(
                    member,
                    areOpponents ? PlayerCardPlace.OtherClan : PlayerCardPlace.OwnClan,
                    areOpponents ? lobby.FightsLeft : 0,
                    () => InviteIfAllowed(member)
                )
        );
    }

    IReadOnlyList<ClanLobbyMember> GetMembersOnPage(ClanLobbyState lobby)
    {
        if (LobbyConnection.IsDisconnected)
            return [];
        return currentPage switch
        {
            Page.Opponents => SortOpponents(lobby.OpponentMembers),
            Page.OwnClan => lobby.OwnClanMembers,
            _ => [],
        };
    }

    void ShowFights(ClanLobbyState lobby)
    {
        bool isOnPage = currentPage == Page.Fights && !LobbyConnection.IsDisconnected;
        fightRows.Fill(
            RowContainer,
            "UI/ClanFightRow",
            isOnPage ? lobby.Fights : [],
            static (row, fight, _) => row.Show(fight)
        );
    }

    void ShowStake(int fightsLeft)
    {
        MatchStake? nextStake = ClanBattleRules.GetNextStake(fightsLeft);
        FightsLeftText.Value =
            nextStake == null ? Localize("clan_battle_no_turns") : Localize("clan_battle_turns", fightsLeft);
        StakePanel.SetActive(nextStake != null);
        if (nextStake is not { } stake)
            return;
        bool isGold = stake.Currency == StakeCurrency.Gold;
        // Nothing is at stake any more once the player has won as much as is possible in a day.
        int amount = StakeWinnings.IsDailyLimitReached ? 0 : stake.Amount;
        // This makes the text red if the player cannot pay. The text itself also names the currency.
        PlainPrice.Show(StakeText, isGold ? RewardType.Gold : RewardType.Crystal, amount);
        StakeText.Value = Localize(isGold ? "match_history_gold" : "match_history_crystals", FormatNumber(amount));
    }

    string GetNotice(ClanLobbyState lobby)
    {
        if (LobbyConnection.IsDisconnected)
            return Localize("server_no_answer");
        bool hasNoFights = currentPage == Page.Fights && lobby.Fights.Count == 0;
        return hasNoFights ? Localize("clan_battle_no_fights") : "";
    }

    /// <summary>
    /// Returns those who can fight now first, as the server has sorted them. Members in the same state are sorted by
    /// how close their combat power is to the player's own.
    /// </summary>
    static ClanLobbyMember[] SortOpponents(List<ClanLobbyMember> members) =>
        [
            .. members
                .GroupBy(static member => member.State)
                .SelectMany(static group =>
                    group.OrderBy(static member => Math.Abs(member.CombatPower - PlayerSession.CombatPower))
                ),
        ];

    void InviteIfAllowed(ClanLobbyMember member)
    {
        if (LobbyConnection.LobbyState is not { FightsLeft: > 0 } lobby)
            return;
        if (ClanBattleRules.GetNextStake(lobby.FightsLeft) is not { } stake)
            return;
        if (StakeWinnings.CheckStakeAndNotify(new(MatchKind.PvP1vs1Clan, stake.Amount, stake.Currency)))
            MatchGate.StartIfAllowed(() => Invite(member, stake));
    }

    void Invite(ClanLobbyMember member, MatchStake stake)
    {
        // Another player may have sent an invitation meanwhile. It must be answered first.
        if (!LobbyConnection.Exists() || ClanFightInvitationPopup.HasInvitation)
            return;
        if (LobbyConnection.Send(new(ClanLobbyProtocol.Invite, member.PlayerId)))
            ClanFightInvitationPopup.Instance.ShowSentInvitation(LobbyConnection, member, stake);
    }

    void ShowChat() => ChatView.Show(LobbyConnection.Messages);

    /// <summary>
    /// Messages of opponents look different, but messages can arrive before the server has sent who the opponents are.
    /// Therefore, all rows are created again once this is known.
    /// </summary>
    void MarkOpponentsInChat()
    {
        hasMarkedOpponents = true;
        ChatView.Show([]);
        ShowChat();
    }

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
        if (LobbyConnection.LobbyState is not { } lobby || hasEnded)
            return;
        string timeLeft = OwnClanBattle.FormatTimeLeft(lobby.Battle.EndTime);
        CountdownText.Value = timeLeft == "" ? Localize("clan_battle_last_fights") : timeLeft;
        // No new fight can start after the end, even if the player has fights left.
        FightsLeftText.GameObject.SetActive(timeLeft != "");
    }

    /// <summary>Returns to the clan scene, which shows the result.</summary>
    void ReturnToClan()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        PopupManager.Instance.HideAllPopups(static () => LoadingOverlay.LoadScene("Clan"));
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("Clan");
    }
}
