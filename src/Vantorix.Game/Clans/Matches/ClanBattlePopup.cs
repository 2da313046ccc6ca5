namespace Vantorix.Game;

/// <summary>The popup of the clan battle: the current one, or the challenges that can lead to one.</summary>
public sealed class ClanBattlePopup : SingletonPopup<ClanBattlePopup>
{
    public GameObject BattlePanel = null!;
    public GameObject ChallengePanel = null!;
    public GameObject RowContainer = null!;
    public ClanScoreView ScoreView = null!;
    public Text CountdownText = null!;
    public Text TurnsLeftText = null!;
    public Text NoticeText = null!;

    readonly List<ClanRow> shownRows = [];

    /// <summary>
    /// Clan ids in the order of their rows. The order is kept until the pointer rests, so that no row moves while the
    /// player challenges several clans.
    /// </summary>
    readonly List<int> rowOrder = [];

    public void Open()
    {
        ShowNotice(Localize("clan_waiting"));
        ShowOnTop();
        RequestState();
    }

    void ShowNotice(string notice)
    {
        BattlePanel.SetActive(false);
        ChallengePanel.SetActive(false);
        NoticeText.Value = notice;
    }

    /// <summary>
    /// Subscribe here rather than in <c>Start</c>: a server on this machine answers before the first frame.
    /// </summary>
    protected override void Wake()
    {
        OwnClanBattle.Changed.Add(Show);
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = RequestState;
    }

    protected override void OnDestroy()
    {
        OwnClanBattle.Changed.Remove(Show);
        base.OnDestroy();
    }

    void RequestState() =>
        OwnClanBattle.RequestState(problem =>
        {
            if (!this.IsAlive())
                return;
            // Data that is already shown stays, unless the player has left that clan.
            bool isShowingData = BattlePanel.IsActiveItself || ChallengePanel.IsActiveItself;
            if (OwnClanBattle.State == null || !isShowingData)
                ShowNotice(problem);
        });

    void Show()
    {
        if (OwnClanBattle.State is not { } state)
            return;
        BattlePanel.SetActive(state.CurrentBattle != null);
        ChallengePanel.SetActive(state.CurrentBattle == null);
        NoticeText.Value = "";
        if (state.CurrentBattle is { } match)
        {
            ScoreView.Show(match);
            TurnsLeftText.Value = Localize("clan_war_turns", state.FightsLeft);
            return;
        }
        ClanEntry[] entries =
        [
            .. EntriesOfOpponents(state),
            .. state.PastBattles.Where(static match => match.Wins + match.OpponentWins > 0).Select(EntryOfPastBattle),
        ];
        shownRows.Fill(RowContainer, entries);
        if (!state.CanChallenge && entries.Length == 0)
            NoticeText.Value = Localize("clan_war_leaders");
    }

    /// <summary>
    /// Returns the clans that have challenged this one, those that it has challenged, and those that it could.
    /// </summary>
    IEnumerable<ClanEntry> EntriesOfOpponents(ReadClanBattleResponse state)
    {
        IEnumerable<ClanInfo> unchallenged = state.ChallengeableClans.Where(clan => !HasChallenge(state, clan.Id));
        (int ClanId, ClanEntry Entry)[] clans =
        [
            .. state.ReceivedChallenges.Select(challenge =>
                (challenge.ChallengerId, EntryOfReceivedChallenge(challenge, state.CanChallenge))
            ),
            .. state.SentChallenges.Select(challenge =>
                (challenge.OpponentId, EntryOfSentChallenge(challenge, state.CanChallenge))
            ),
            .. unchallenged.Select(clan => (clan.Id, EntryOfUnchallenged(clan))),
        ];
        if (Input.IsIdle)
            rowOrder.Clear();
        int[] newClans = [.. clans.Select(static clan => clan.ClanId).Except(rowOrder)];
        rowOrder.AddRange(newClans);
        return clans.OrderBy(clan => rowOrder.IndexOf(clan.ClanId)).Select(static clan => clan.Entry);
    }

    static bool HasChallenge(ReadClanBattleResponse state, int clanId) =>
        state.SentChallenges.Exists(challenge => challenge.OpponentId == clanId)
        || state.ReceivedChallenges.Exists(challenge => challenge.ChallengerId == clanId);

    ClanEntry EntryOfReceivedChallenge(ClanChallenge challenge, bool isLeading)
    {
        RowAction? Answer(string text, bool accept) =>
            isLeading
                ? new(
                    text,
                    () =>
                        SendAndReload(
                            new AnswerClanChallengeRequest { ChallengeId = challenge.Id, IsAccepted = accept }
                        )
                )
                : null;
        return new(
            ClanScreen.EmblemSprite(challenge.ChallengerEmblem),
            Text.Escape(challenge.ChallengerName),
            Localize("clan_war_wants"),
            Answer("clan_accept", true),
            Answer("clan_refuse", false)
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(challenge.ChallengerId),
        };
    }

    ClanEntry EntryOfSentChallenge(ClanChallenge challenge, bool isLeading) =>
        new(
            ClanScreen.EmblemSprite(challenge.OpponentEmblem),
            Text.Escape(challenge.OpponentName),
            Localize("clan_war_sent"),
            isLeading
                ? new("clan_cancel", () => SendAndReload(new CancelClanChallengeRequest { ChallengeId = challenge.Id }))
                : null
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(challenge.OpponentId),
        };

    ClanEntry EntryOfUnchallenged(ClanInfo clan)
    {
        RowAction challenge = new(
            "clan_war_challenge",
            () => SendAndReload(new SendClanChallengeRequest { OpponentClanId = clan.Id })
        );
        return new(
            ClanScreen.EmblemSprite(clan.Emblem),
            Text.Escape(clan.Name),
            Localize("clan_about_row", Number(clan.Points), clan.MemberCount, clan.MaxMemberCount),
            challenge
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.Id),
        };
    }

    static ClanEntry EntryOfPastBattle(ClanBattleInfo match) =>
        new(
            ClanScreen.EmblemSprite(match.OpponentEmblem),
            Text.Escape(match.OpponentName),
            $"{Localize(ClanBattleResultPopup.TitleKeyOf(match))} {match.Wins} : {match.OpponentWins}"
        )
        {
            IsFaded = true,
            OnClick = () => ClanBattleResultPopup.Instance.Show(match, null),
        };

    void SendAndReload(ClanRequest<ClanBaseResponse> request) =>
        OwnClanBattle.SendChallengeRequest(request, RequestState);

    protected override void Update()
    {
        if (OwnClanBattle.State?.CurrentBattle is not { } match)
            return;
        string left = OwnClanBattle.TimeLeftText(match.EndTime);
        CountdownText.Value = left == "" ? Localize("clan_war_counting") : left;
        TurnsLeftText.GameObject.SetActive(left != "");
    }

    public void Fight()
    {
        SoundManager.PlayClick();
        Hide(static () => LoadingOverlay.LoadScene(ClanBattleScreen.SceneName));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
