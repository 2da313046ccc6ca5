namespace Vantorix.Game;

/// <summary>
/// The state of the own clan's battle, for every screen that shows some of it. The server says when to request it
/// again.
/// </summary>
public static class ClanMatches
{
    const string SeenKey = "ClanWarSeen";

    public static readonly Signal Changed = new();

    static ClanMatches() => World.OnReset(static () => Now = lastNotified = null);

    /// <summary>
    /// The latest state; null until the server has answered, and if the player is in no clan.
    /// </summary>
    public static ReadClanPvPInfoResponse? Now { get; private set; }

    /// <summary>The state that the player was last notified of.</summary>
    static ReadClanPvPInfoResponse? lastNotified;

    /// <summary>Whether the player can fight, or has a challenge to answer.</summary>
    public static bool HasNews =>
        Now is { match: { } match, remain: > 0 }
            ? TimeLeft(match.endTime) != ""
            : Now is { match: null, isLeading: true, received.Count: > 0 };

    static readonly ResponseOrder order = new();

    public static void Read(Action<string>? failed = null)
    {
        int turn = order.StartRequest();
        GameRequests.SendClanRequest(
            new ReadClanPvPInfoRequest(),
            answer => Update(answer),
            failed,
            problem => Update(null, problem)
        );

        void Update(ReadClanPvPInfoResponse? answer, string problem = "")
        {
            if (!order.TryAccept(turn))
            {
                // This reply is outdated. A caller that waits for a result or an error needs another one.
                if (Now == null && failed != null)
                    Read(failed);
                return;
            }
            Now = answer;
            if (answer == null)
                failed?.Invoke(problem);
            Changed.Raise();
        }
    }

    /// <summary>
    /// Returns what the clan's leaders can do about another clan: challenge it, or cancel or accept a challenge. Null
    /// for other members and during a battle.
    /// </summary>
    public static RowAction? ActionFor(ClanInfo clan)
    {
        if (Now is not { match: null, isLeading: true } state)
            return null;
        if (state.sent.Find(challenge => challenge.toClanId == clan.clanId) is { } sent)
            return ActionSending("clan_cancel", new CancelSentClanPvPRequest { reqId = sent.reqId });
        if (state.received.Find(challenge => challenge.clanId == clan.clanId) is { } received)
            return ActionSending("clan_accept", new ApproveClanPvPRequest { reqId = received.reqId, accept = true });
        return ActionSending("clan_war_challenge", new SendClanPvPRequest { opClanId = clan.clanId });
    }

    static RowAction ActionSending(string text, ClanRequest<ClanBaseResponse> request) =>
        new(text, () => SendRequest(request, static () => PopupPvPClan.Instance.Open()));

    /// <summary>Sends, cancels or answers a challenge.</summary>
    public static void SendRequest(ClanRequest<ClanBaseResponse> request, Action done)
    {
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            request,
            _ => UIWaiting.Instance.Hide(done),
            static problem =>
            {
                UIWaiting.Instance.Hide(problem);
                Read();
            }
        );
    }

    /// <summary>
    /// Notifies the player of a new clan battle or challenge. Waits while a battle is running or another window is
    /// active, and then tells only what is still true.
    /// </summary>
    public static void ShowNews()
    {
        // The first state that is received is no news.
        if (lastNotified == null || Now == null)
            lastNotified = Now;
        if (lastNotified == Now || GameManager.hasInstance || World.IsPaused)
            return;
        ShowNews(lastNotified!, Now!);
        lastNotified = Now;
    }

    static void ShowNews(ReadClanPvPInfoResponse before, ReadClanPvPInfoResponse after)
    {
        if (after.match is { } match && match.matchId != before.match?.matchId)
        {
            ToastManager.instance.ShowInTurn(Localize("clan_war_begins", Text.Escape(match.opClanName)));
            return;
        }
        if (!after.isLeading)
            return;
        ClanPvPReq? newChallenge = after.received.Find(challenge =>
            before.received.TrueForAll(known => known.reqId != challenge.reqId)
        );
        if (newChallenge != null)
            ToastManager.instance.ShowInTurn(Localize("clan_war_challenged", Text.Escape(newChallenge.clanName)));
    }

    /// <summary>Shows the result of a finished battle once, on the first clan screen that opens.</summary>
    public static void ShowEnd()
    {
        if (Now?.last is not { } last || MGEncryptedData.GetString(SeenKey) == last.matchId)
            return;
        MGEncryptedData.SetString(SeenKey, last.matchId);
        MGEncryptedData.Save(false);
        if (last.wins + last.opWins > 0)
            UIClanMatchEnd.Instance.Show(last, Now.hasFlown);
    }

    /// <summary>Returns the time left as a text, or an empty one if it is over.</summary>
    public static string TimeLeft(long end)
    {
        TimeSpan left = TrustedTime.DateOf(end) - TrustedTime.Instance.UtcNow;
        return left > TimeSpan.Zero ? EventTime.Text(left) : "";
    }

    /// <summary>Whether the player can afford the stake of the next fight.</summary>
    public static bool CanPay(int turns)
    {
        if (ClanMatchRules.StakeOf(turns) is not { } stake)
            return false;
        if (BetWinnings.IsClosed)
            return true;
        TypeRewardAll currency = stake.Currency == BetType.Gold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL;
        return Rewards.Owned(currency) >= stake.Amount;
    }
}
