/*
 * Shows either the running clan battle or a list of opponents and past battles, depending on
 * whether OwnClanBattle.State has a CurrentBattle. Open puts up a loading notice and requests the
 * state; when OwnClanBattle.Changed fires, Show reads the shared state and picks the panel.
 * Challenges, answers and withdrawals go through SendAndReload, which hands over RequestState as
 * the follow-up, so the list is rebuilt from a new state instead of being edited here. Between
 * changes, Update drives the countdown.
 */
namespace Vantorix.Game;

/// <summary>The popup of the clan battle: the current one, or the challenges that can lead to one.</summary>
public sealed class ClanBattlePopup : SingletonPopup<ClanBattlePopup>
{
    public GameObject BattlePanel = null!;
    public GameObject ChallengePanel = null!;
    public GameObject RowContainer = null!;
    public ClanScoreView ScoreView = null!;
    public Text CountdownText = null!;
    public Text FightsLeftText = null!;
    public Text NoticeText = null!;

    readonly List<ListRow> shownRows = [];

    /// <summary>
    /// Clan ids in the order of their rows. The order is kept until the pointer rests, so that no row moves while the
    /// player challenges several clans.
    /// </summary>
    readonly List<int> rowOrder = [];

    public void Open()
    {
        // The notice hides both panels, so if this request fails, RequestState finds no data on
        // display and shows the problem. The request comes last because the loading notice would
        // otherwise cover an immediate answer.
        ShowNotice(Localize("loading_one_moment"));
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
        // The notice's object must carry an EmptyPageNotice, since the result is used without a
        // null check.
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = RequestState;
    }

    protected override void OnDestroy()
    {
        OwnClanBattle.Changed.Remove(Show);
        base.OnDestroy();
    }

    /// <summary>
    /// The callback deals only with problems; a new state arrives through Changed and Show. The
    /// popup may be gone by the time it runs, so it checks that first.
    /// </summary>
    void RequestState() =>
        OwnClanBattle.RequestState(problem =>
        {
            if (!this.Exists())
                return;
            // Data that is already shown stays, unless the player has left that clan.
            bool isShowingData = BattlePanel.IsActiveSelf || ChallengePanel.IsActiveSelf;
            if (OwnClanBattle.State == null || !isShowingData)
                ShowNotice(problem);
        });

    void Show()
    {
        if (OwnClanBattle.State is not { } state)
            return;
        BattlePanel.SetActive(state.CurrentBattle != null);
        ChallengePanel.SetActive(state.CurrentBattle == null);
        // Cleared before the list is built, because ShowChallenges may set a notice of its own.
        NoticeText.Value = "";
        if (state.CurrentBattle is { } battle)
        {
            ScoreView.Show(battle);
            FightsLeftText.Value = Localize("clan_battle_turns", state.FightsLeft);
        }
        else
        {
            ShowChallenges(state);
        }
    }

    void ShowChallenges(ReadClanBattleResponse state)
    {
        // Past battles without a win on either side, 0 : 0, get no row. The others come after all
        // opponents and take no part in the row order.
        ListEntry[] entries =
        [
            .. CreateOpponentEntries(state),
            .. state.PastBattles.Where(static past => past.Wins + past.OpponentWins > 0).Select(CreatePastBattleEntry),
        ];
        shownRows.Fill(RowContainer, entries);
        if (!state.CanChallenge && entries.Length == 0)
            NoticeText.Value = Localize("clan_battle_leaders_choose");
    }

    /// <summary>
    /// Returns the clans that have challenged this one, those that it has challenged, and those that it could.
    /// </summary>
    IEnumerable<ListEntry> CreateOpponentEntries(ReadClanBattleResponse state)
    {
        // A clan with a challenge in either direction already has a row, so it is left out here to
        // avoid a second one.
        IEnumerable<ClanInfo> unchallenged = state.ChallengeableClans.Where(clan => !HasChallenge(state, clan.Id));
        (int ClanId, ListEntry Entry)[] clans =
        [
            .. state.ReceivedChallenges.Select(challenge =>
                (challenge.ChallengerId, CreateReceivedChallengeEntry(challenge, state.CanChallenge))
            ),
            .. state.SentChallenges.Select(challenge =>
                (challenge.OpponentId, CreateSentChallengeEntry(challenge, state.CanChallenge))
            ),
            .. unchallenged.Select(clan => (clan.Id, CreateUnchallengedEntry(clan))),
        ];
        UpdateRowOrder([.. clans.Select(static clan => clan.ClanId)]);
        // UpdateRowOrder has just added every id, so IndexOf finds each of them. The sort is
        // stable: if a clan has both a received and a sent challenge, the received one stays
        // first.
        return clans.OrderBy(clan => rowOrder.IndexOf(clan.ClanId)).Select(static clan => clan.Entry);
    }

    /// <summary>Appends clans that are new. If the pointer rests, all of them get the given order.</summary>
    void UpdateRowOrder(int[] clanIds)
    {
        if (Input.IsIdle)
            rowOrder.Clear();
        // With the order 7, 3, 9 and the new ids 9, 7, 5, a moving pointer appends only 5, and the
        // rows appear as 7, 9, 5. The id 3 keeps its place without a row. With a resting pointer,
        // the list was cleared and becomes 9, 7, 5.
        rowOrder.AddRange(clanIds.Except(rowOrder).ToArray());
    }

    static bool HasChallenge(ReadClanBattleResponse state, int clanId) =>
        state.SentChallenges.Exists(challenge => challenge.OpponentId == clanId)
        || state.ReceivedChallenges.Exists(challenge => challenge.ChallengerId == clanId);

    /// <param name="canAnswer">Whether the player decides for the clan.</param>
    ListEntry CreateReceivedChallengeEntry(ClanChallenge challenge, bool canAnswer)
    {
        RowAction CreateAnswerAction(string text, bool isAccepted) =>
            new(
                text,
                () =>
                    SendAndReload(
                        new AnswerClanChallengeRequest { ChallengeId = challenge.Id, IsAccepted = isAccepted }
                    )
            );
        // Without the right to answer, both actions are null and ListRow hides the buttons, but a
        // click on the row still opens the challenger's clan.
        return new(
            ClanScreen.GetEmblemSprite(challenge.ChallengerEmblem),
            Text.Escape(challenge.ChallengerName),
            Localize("clan_battle_wants_to_fight"),
            canAnswer ? CreateAnswerAction("clan_accept", true) : null,
            canAnswer ? CreateAnswerAction("clan_refuse", false) : null
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(challenge.ChallengerId),
        };
    }

    /// <param name="canCancel">Whether the player decides for the clan.</param>
    ListEntry CreateSentChallengeEntry(ClanChallenge challenge, bool canCancel) =>
        new(
            ClanScreen.GetEmblemSprite(challenge.OpponentEmblem),
            Text.Escape(challenge.OpponentName),
            Localize("clan_battle_no_answer_yet"),
            canCancel
                ? new(
                    "clan_cancel",
                    () => SendAndReload(new WithdrawClanChallengeRequest { ChallengeId = challenge.Id })
                )
                : null
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(challenge.OpponentId),
        };

    ListEntry CreateUnchallengedEntry(ClanInfo clan)
    {
        RowAction challenge = new(
            "clan_battle_challenge",
            () => SendAndReload(new SendClanChallengeRequest { OpponentClanId = clan.Id })
        );
        return new(
            ClanScreen.GetEmblemSprite(clan.Emblem),
            Text.Escape(clan.Name),
            Localize("clan_row", FormatNumber(clan.Points), clan.MemberCount, clan.MaxMemberCount),
            challenge
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.Id),
        };
    }

    /// <summary>
    /// The description joins the result's title and the score, this clan's wins first, such as 3 :
    /// 1. The row has no buttons, and a click shows the old result again.
    /// </summary>
    static ListEntry CreatePastBattleEntry(ClanBattleInfo battle) =>
        new(
            ClanScreen.GetEmblemSprite(battle.OpponentEmblem),
            Text.Escape(battle.OpponentName),
            $"{Localize(ClanBattleResultPopup.GetTitleKey(battle))} {battle.Wins} : {battle.OpponentWins}"
        )
        {
            IsFaded = true,
            OnClick = () => ClanBattleResultPopup.Instance.ShowOldResult(battle),
        };

    void SendAndReload(ClanRequest<ClanBaseResponse> request) =>
        OwnClanBattle.SendChallengeRequest(request, RequestState);

    protected override void Update()
    {
        // Without a current battle, the battle panel is hidden and its countdown needs no update.
        if (OwnClanBattle.State?.CurrentBattle is not { } battle)
            return;
        string timeLeft = OwnClanBattle.FormatTimeLeft(battle.EndTime);
        // An empty text means that no time is left: the notice about the last fights replaces the
        // countdown, and the number of fights left, which Show has filled in, disappears.
        CountdownText.Value = timeLeft == "" ? Localize("clan_battle_last_fights") : timeLeft;
        FightsLeftText.GameObject.SetActive(timeLeft != "");
    }

    public void Fight()
    {
        SoundManager.PlayClick();
        // The scene is loaded from the callback given to Hide, not directly after the call.
        Hide(static () => LoadingOverlay.LoadScene(ClanBattleScreen.SceneName));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
