namespace Vantorix.Game;

/// <summary>
/// Holds the state of the battle between the player's clan and another one, for all screens that show it. The server
/// says when to request it again.
/// </summary>
public static class OwnClanBattle
{
    /// <summary>The id of the last battle whose result was shown.</summary>
    const string LastShownBattleKey = "ClanWarSeen";

    public static readonly Signal Changed = new();

    static OwnClanBattle() => World.OnReset(static () => State = lastNotified = null);

    /// <summary>
    /// The latest state; null until the server has answered, and if the player is in no clan.
    /// </summary>
    public static ReadClanBattleResponse? State { get; private set; }

    /// <summary>The state that the player was last notified of.</summary>
    static ReadClanBattleResponse? lastNotified;

    /// <summary>Whether the player can fight, or has a challenge to answer.</summary>
    public static bool HasNews
    {
        get
        {
            if (State?.CurrentBattle is { } battle)
                return State.FightsLeft > 0 && !IsOver(battle.EndTime);
            return State is { CanChallenge: true, ReceivedChallenges.Count: > 0 };
        }
    }

    static readonly ResponseOrder responseOrder = new();

    /// <summary>Requests the state and raises <see cref="Changed"/>.</summary>
    /// <param name="failed">Receives the reason if there is no state.</param>
    public static void RequestState(Action<string>? failed = null)
    {
        int requestNumber = responseOrder.StartRequest();
        ClanRequests.Send(
            new ReadClanBattleRequest(),
            done: state =>
            {
                if (responseOrder.TryAccept(requestNumber))
                    SetState(state);
                else
                    RepeatRequestIfNeeded(failed);
            },
            failed: failed,
            refused: reason =>
            {
                if (responseOrder.TryAccept(requestNumber))
                    RemoveState(reason, failed);
                else
                    RepeatRequestIfNeeded(failed);
            }
        );
    }

    static void SetState(ReadClanBattleResponse state)
    {
        State = state;
        Changed.Raise();
    }

    /// <summary>The server refuses to send a state to players who are in no clan.</summary>
    static void RemoveState(string reason, Action<string>? failed)
    {
        State = null;
        failed?.Invoke(reason);
        Changed.Raise();
    }

    /// <summary>
    /// Called if a reply is outdated, because that to a later request came first. That one has usually brought a state.
    /// If not, a caller who waits for a state or an error needs another reply.
    /// </summary>
    static void RepeatRequestIfNeeded(Action<string>? failed)
    {
        if (State == null && failed != null)
            RequestState(failed);
    }

    /// <summary>
    /// Returns what the clan's leaders can do about another clan: challenge it, or cancel or accept a challenge. Null
    /// for other members and during a battle.
    /// </summary>
    public static RowAction? FindAction(ClanInfo clan)
    {
        if (State is not { CurrentBattle: null, CanChallenge: true } state)
            return null;
        if (state.SentChallenges.Find(challenge => challenge.OpponentId == clan.Id) is { } sent)
            return CreateRequestAction("clan_cancel", new WithdrawClanChallengeRequest { ChallengeId = sent.Id });
        if (state.ReceivedChallenges.Find(challenge => challenge.ChallengerId == clan.Id) is { } received)
            return CreateRequestAction(
                "clan_accept",
                new AnswerClanChallengeRequest { ChallengeId = received.Id, IsAccepted = true }
            );
        return CreateRequestAction("clan_battle_challenge", new SendClanChallengeRequest { OpponentClanId = clan.Id });
    }

    static RowAction CreateRequestAction(string text, ClanRequest<ClanBaseResponse> request) =>
        new(text, () => SendChallengeRequest(request, static () => ClanBattlePopup.Instance.Open()));

    /// <summary>Sends, cancels or answers a challenge.</summary>
    public static void SendChallengeRequest(ClanRequest<ClanBaseResponse> request, Action done)
    {
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            request,
            _ => WaitingPopup.Instance.Finish(done),
            static problem =>
            {
                WaitingPopup.Instance.FinishWithError(problem);
                RequestState();
            }
        );
    }

    /// <summary>
    /// Notifies the player of a new clan battle or challenge. Waits while a battle is running or another window is
    /// active, and then tells only what is still true.
    /// </summary>
    public static void AnnounceNews()
    {
        // The first state that is received is no news.
        if (lastNotified == null || State == null)
            lastNotified = State;
        bool hasChanged = State != lastNotified;
        if (!hasChanged || BattleManager.HasInstance || World.IsInBackground)
            return;
        if (DescribeNews(lastNotified!, State!) is { } news)
            ToastManager.Instance.ShowInTurn(news);
        lastNotified = State;
    }

    /// <summary>
    /// Returns a notice about a battle or a challenge that is new since the earlier state, or null if there is none.
    /// </summary>
    static string? DescribeNews(ReadClanBattleResponse before, ReadClanBattleResponse after)
    {
        if (after.CurrentBattle is { } battle && battle.Id != before.CurrentBattle?.Id)
            return Localize("clan_battle_begins", Text.Escape(battle.OpponentName));
        if (!after.CanChallenge)
            return null;
        ClanChallenge? newChallenge = after.ReceivedChallenges.Find(challenge =>
            before.ReceivedChallenges.TrueForAll(known => known.Id != challenge.Id)
        );
        return newChallenge == null
            ? null
            : Localize("clan_battle_challenged", Text.Escape(newChallenge.ChallengerName));
    }

    /// <summary>Shows the result of a finished battle once, on the first clan screen that opens.</summary>
    public static void ShowResultOnce()
    {
        if (State?.PreviousBattle is not { } battle || SaveData.GetString(LastShownBattleKey) == battle.Id)
            return;
        SaveData.SetString(LastShownBattleKey, battle.Id);
        SaveData.Save();
        if (battle.Wins + battle.OpponentWins > 0)
            ClanBattleResultPopup.Instance.ShowNewResult(battle, State.HasFoughtInPreviousBattle);
    }

    /// <param name="end">End of a battle or a tour, in milliseconds since 1970.</param>
    public static bool IsOver(long end) => TrustedTime.ToDate(end) <= TrustedTime.Instance.UtcNow;

    /// <summary>Returns the time left as a text, or an empty one if it is over.</summary>
    public static string FormatTimeLeft(long end)
    {
        TimeSpan timeLeft = TrustedTime.ToDate(end) - TrustedTime.Instance.UtcNow;
        return timeLeft > TimeSpan.Zero ? EventTime.FormatTimeLeft(timeLeft) : "";
    }

    /// <summary>Whether the player can afford the stake of the next fight.</summary>
    public static bool CanPayStake(int fightsLeft)
    {
        if (ClanBattleRules.GetNextStake(fightsLeft) is not { } stake)
            return false;
        if (StakeWinnings.IsDailyLimitReached)
            return true;
        RewardType currency = stake.Currency == StakeCurrency.Gold ? RewardType.Gold : RewardType.Crystal;
        return Rewards.GetOwnedAmount(currency) >= stake.Amount;
    }
}
