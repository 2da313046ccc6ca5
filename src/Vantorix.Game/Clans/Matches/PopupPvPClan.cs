/*
 * Shows the clan's current battle, or the list of challenges, possible opponents and past battles.
 * Read asks ClanMatches for the state; a new state arrives through the Changed signal in Show,
 * while a problem comes back to Read's own callback. Buttons in the rows send a request through
 * SendAndReload, which reads the state again, so rows are rebuilt from the server's answer and not
 * edited locally. Update only refreshes the countdown of a running battle.
 */
namespace Vantorix.Game;

/// <summary>The popup of the clan battle: the current one, or the challenges that can lead to one.</summary>
public sealed class PopupPvPClan : SingletonPopup<PopupPvPClan>
{
    /// <summary>
    /// Never active together with notInMatch. Both are inactive while only a notice is shown, which
    /// Read uses to tell whether there is data on the screen.
    /// </summary>
    public GameObject inMatch = null!;
    public GameObject notInMatch = null!;
    public GameObject rows = null!;
    public ClanScoreView score = null!;
    public Text txtTime = null!;
    public Text txtTurns = null!;
    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];

    /// <summary>
    /// Clan ids in the order of their rows. The order is kept until the pointer rests, so that no row moves while the
    /// player challenges several clans.
    /// </summary>
    readonly List<int> rowOrder = [];

    public void Open()
    {
        // Must come before Read: an answer that arrives at once would otherwise be covered by the
        // waiting text.
        ShowNotice(Localize("clan_waiting"));
        ShowOnTop();
        Read();
    }

    void ShowNotice(string notice)
    {
        inMatch.SetActive(false);
        notInMatch.SetActive(false);
        txtNotice.Value = notice;
    }

    /// <summary>
    /// Subscribe here rather than in <c>Start</c>: a server on this machine answers before the first frame.
    /// </summary>
    protected override void Wake()
    {
        ClanMatches.Changed.Add(Show);
        // Lets the notice page repeat the same request that Open makes.
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = Read;
    }

    protected override void OnDestroy()
    {
        // Keeps a later change from calling Show on a destroyed popup.
        ClanMatches.Changed.Remove(Show);
        base.OnDestroy();
    }

    void Read() =>
        ClanMatches.Read(problem =>
        {
            // The answer can arrive after the popup has been destroyed, when its objects must no
            // longer be touched.
            if (!this.IsAlive())
                return;
            // Data that is already shown stays, unless the player has left that clan.
            bool isShowingData = inMatch.ActiveSelf || notInMatch.ActiveSelf;
            if (ClanMatches.Now == null || !isShowingData)
                ShowNotice(problem);
        });

    void Show()
    {
        // Without a state, the notice on the screen stays as it is.
        if (ClanMatches.Now is not { } state)
            return;
        inMatch.SetActive(state.match != null);
        notInMatch.SetActive(state.match == null);
        // Removes the waiting or error text. The hint for members without rows is set further
        // down, so this must come first.
        txtNotice.Value = "";
        if (state.match is { } match)
        {
            score.Show(match);
            txtTurns.Value = Localize("clan_war_turns", state.remain);
            return;
        }
        // Past battles always follow the opponents and take no part in rowOrder. Those that ended
        // 0 : 0 are left out.
        ClanEntry[] entries =
        [
            .. EntriesOfOpponents(state),
            .. state.past.Where(static match => match.wins + match.opWins > 0).Select(EntryOfPast),
        ];
        shown.Fill(rows, entries);
        // Only members who do not lead get this hint, and only if there is no row at all.
        if (!state.isLeading && entries.Length == 0)
            txtNotice.Value = Localize("clan_war_leaders");
    }

    /// <summary>
    /// Returns the clans that have challenged this one, those that it has challenged, and those that it could.
    /// </summary>
    IEnumerable<ClanEntry> EntriesOfOpponents(ReadClanPvPInfoResponse state)
    {
        // A clan with an open challenge already has a row, so it is not listed again as a possible
        // opponent.
        IEnumerable<ClanInfo> unchallenged = state.free.Where(clan => !HasChallenge(state, clan.clanId));
        (int ClanId, ClanEntry Entry)[] clans =
        [
            .. state.received.Select(challenge => (challenge.clanId, EntryOfReceived(challenge, state.isLeading))),
            .. state.sent.Select(challenge => (challenge.toClanId, EntryOfSent(challenge, state.isLeading))),
            .. unchallenged.Select(clan => (clan.clanId, EntryOf(clan))),
        ];
        // Forgetting the order lets the rows return to received, sent, unchallenged. Otherwise
        // known clans keep their places.
        if (Input.IsIdle)
            rowOrder.Clear();
        // Only ids without a place are appended. With the order 7, 4 and the clans 4, 9, 7, the
        // result is 7, 4, 9. Ids of clans that are gone may remain, as they only leave gaps in the
        // sorting.
        int[] newClans = [.. clans.Select(static clan => clan.ClanId).Except(rowOrder)];
        rowOrder.AddRange(newClans);
        // Each clan has its id in rowOrder by now, so IndexOf finds them all.
        return clans.OrderBy(clan => rowOrder.IndexOf(clan.ClanId)).Select(static clan => clan.Entry);
    }

    /// <summary>
    /// The other clan is the receiver of a sent challenge but the sender of a received one, hence
    /// the two different ids.
    /// </summary>
    static bool HasChallenge(ReadClanPvPInfoResponse state, int clanId) =>
        state.sent.Exists(challenge => challenge.toClanId == clanId)
        || state.received.Exists(challenge => challenge.clanId == clanId);

    ClanEntry EntryOfReceived(ClanPvPReq challenge, bool isLeading)
    {
        // Gives null to members who do not lead, so their row has no buttons. Accepting and
        // refusing use the same request and differ only in its flag.
        RowAction? Answer(string text, bool accept) =>
            isLeading
                ? new(text, () => SendAndReload(new ApproveClanPvPRequest { reqId = challenge.reqId, accept = accept }))
                : null;
        return new(
            ClanHomeManager.Emblem(challenge.clanAvatar),
            Text.Escape(challenge.clanName),
            Localize("clan_war_wants"),
            Answer("clan_accept", true),
            Answer("clan_refuse", false)
        )
        {
            Open = () => UIClanInfo.Visit(challenge.clanId),
        };
    }

    /// <summary>
    /// Members who do not lead see the challenge too, but without the button to cancel it.
    /// </summary>
    ClanEntry EntryOfSent(ClanPvPReq challenge, bool isLeading) =>
        new(
            ClanHomeManager.Emblem(challenge.toClanAvatar),
            Text.Escape(challenge.toClanName),
            Localize("clan_war_sent"),
            isLeading
                ? new("clan_cancel", () => SendAndReload(new CancelSentClanPvPRequest { reqId = challenge.reqId }))
                : null
        )
        {
            Open = () => UIClanInfo.Visit(challenge.toClanId),
        };

    ClanEntry EntryOf(ClanInfo clan)
    {
        // When the reloaded state lists this challenge as sent, EntryOfSent builds the row for the
        // same clan id, and rowOrder can keep it in place under the pointer.
        RowAction challenge = new(
            "clan_war_challenge",
            () => SendAndReload(new SendClanPvPRequest { opClanId = clan.clanId })
        );
        return new(
            ClanHomeManager.Emblem(clan.avatar),
            Text.Escape(clan.name),
            Localize("clan_about_row", Number(clan.clanPoint), clan.memberCount, clan.maxSize),
            challenge
        )
        {
            Open = () => UIClanInfo.Visit(clan.clanId),
        };
    }

    /// <summary>
    /// Opens the result of the battle, unlike the other rows, which open the clan.
    /// </summary>
    static ClanEntry EntryOfPast(ClanPvPMatch match) =>
        new(
            ClanHomeManager.Emblem(match.opClanAvatar),
            Text.Escape(match.opClanName),
            $"{Localize(UIClanMatchEnd.TitleOf(match))} {match.wins} : {match.opWins}"
        )
        {
            IsFaded = true,
            Open = () => UIClanMatchEnd.Instance.Show(match, null),
        };

    /// <summary>
    /// Passes Read as the follow-up, so the changed list comes back through Changed and Show.
    /// </summary>
    void SendAndReload(ClanRequest<ClanBaseResponse> request) => ClanMatches.SendRequest(request, Read);

    /// <summary>
    /// Runs each frame because the time left changes without a new state from the server.
    /// </summary>
    protected override void Update()
    {
        if (ClanMatches.Now?.match is not { } match)
            return;
        string left = ClanMatches.TimeLeft(match.endTime);
        // An empty text means that the time is up: the popup then says that the result is being
        // counted, and the remaining turns are hidden.
        txtTime.Value = left == "" ? Localize("clan_war_counting") : left;
        txtTurns.GameObject.SetActive(left != "");
    }

    public void Fight()
    {
        SoundManager.PlayClick();
        // The scene is loaded from the callback given to Hide, not directly after the click.
        Hide(static () => WaitScene.LoadScene(ClanPvPManager.Scene));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
