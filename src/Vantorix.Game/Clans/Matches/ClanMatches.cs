namespace Vantorix.Game;

/// <summary>How the own clan's battle stands, for every screen that shows some of it. The server says when to ask again.</summary>
public static class ClanMatches
{
    const string SeenKey = "ClanWarSeen";

    public static readonly Signal Changed = new();

    static ClanMatches() => World.OnReset(static () => Now = known = null);

    /// <summary>None before the server has answered, and for who is in no clan.</summary>
    public static ReadClanPvPInfoResponse? Now { get; private set; }

    /// <summary>What the player has been told of.</summary>
    static ReadClanPvPInfoResponse? known;

    /// <summary>A fight to be flown, or a challenge to be answered.</summary>
    public static bool HasNews => Now is { match: { } match, remain: > 0 } ? TimeLeft(match.endTime) != "" : Now is { match: null, isLeading: true, received.Count: > 0 };

    static readonly AnswerOrder order = new();

    public static void Read(Action<string>? failed = null)
    {
        int turn = order.Ask();
        GameRequests.AskClan(new ReadClanPvPInfoRequest(), answer => Take(answer), failed, problem => Take(null, problem));

        void Take(ReadClanPvPInfoResponse? answer, string problem = "")
        {
            if (!order.Hear(turn))
            {
                // Whoever waits for words has none yet.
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

    /// <summary>For who may decide about it: what can be done about another clan.</summary>
    public static ClanChoice? ChoiceFor(ClanInfo clan)
    {
        if (Now is not { match: null, isLeading: true } now)
            return null;
        ClanChoice Make(string text, ClanRequest<ClanBaseResponse> request) => new(text, () => Do(request, static () => PopupPvPClan.Instance.Open()));
        return now.sent.Find(wish => wish.toClanId == clan.clanId) is { } sent ? Make("clan_cancel", new CancelSentClanPvPRequest { reqId = sent.reqId })
            : now.received.Find(wish => wish.clanId == clan.clanId) is { } received ? Make("clan_accept", new ApproveClanPvPRequest { reqId = received.reqId, accept = true })
            : Make("clan_war_challenge", new SendClanPvPRequest { opClanId = clan.clanId });
    }

    /// <summary>A challenge, or its answer.</summary>
    public static void Do(ClanRequest<ClanBaseResponse> request, Action done)
    {
        UIWaiting.Instance.Show();
        GameRequests.AskClan(request, _ => UIWaiting.Instance.Hide(done), static problem =>
        {
            UIWaiting.Instance.Hide(problem);
            Read();
        });
    }

    /// <summary>Who flies hears of it when he has landed, and who is at another window what still holds when he is back.</summary>
    public static void TellNews()
    {
        // How it stood at first is no news.
        if (known == null || Now == null)
            known = Now;
        if (known == Now || GameManager.hasInstance || World.IsPaused)
            return;
        TellNews(known!, Now!);
        known = Now;
    }

    static void TellNews(ReadClanPvPInfoResponse before, ReadClanPvPInfoResponse now)
    {
        if (now.match is { } match && match.matchId != before.match?.matchId)
            ToastManager.instance.ShowInTurn(Say("clan_war_begins", Text.Escape(match.opClanName)));
        else if (now.isLeading && now.received.Find(wish => before.received.TrueForAll(known => known.reqId != wish.reqId)) is { } wish)
            ToastManager.instance.ShowInTurn(Say("clan_war_challenged", Text.Escape(wish.clanName)));
    }

    /// <summary>A battle that is over is shown once, wherever its clan looks first.</summary>
    public static void ShowEnd()
    {
        if (Now?.last is not { } last || MGEncryptedData.GetString(SeenKey) == last.matchId)
            return;
        MGEncryptedData.SetString(SeenKey, last.matchId);
        MGEncryptedData.Save(false);
        if (last.wins + last.opWins > 0)
            UIClanMatchEnd.Instance.Show(last, Now.hasFlown);
    }

    /// <summary>Days are no part of it: a battle lasts an hour.</summary>
    public static string TimeLeft(long end)
    {
        TimeSpan left = TrustedTime.DateOf(end) - TrustedTime.Instance.UtcNow;
        return left > TimeSpan.Zero ? EventTime.Text(left) : "";
    }

    /// <summary>The player's purse holds what his next fight is about.</summary>
    public static bool CanPay(int turns) => ClanMatchRules.StakeOf(turns) is { } stake
        && (MatchPurse.IsClosed || Rewards.Owned(stake.Currency == BetType.Gold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL) >= stake.Amount);
}
