namespace Vantorix.Game;

/// <summary>The popup of the clan battle: the current one, or the challenges that can lead to one.</summary>
public sealed class PopupPvPClan : SingletonPopup<PopupPvPClan>
{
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
        ShowNotice(Localize("clan_waiting"));
        Show(null, true, null);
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
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = Read;
    }

    protected override void OnDestroy()
    {
        ClanMatches.Changed.Remove(Show);
        base.OnDestroy();
    }

    void Read() =>
        ClanMatches.Read(problem =>
        {
            // Data that is already shown stays, unless the player has left that clan.
            if (this.IsAlive() && (ClanMatches.Now == null || !inMatch.ActiveSelf && !notInMatch.ActiveSelf))
                ShowNotice(problem);
        });

    void Show()
    {
        if (ClanMatches.Now is not { } now)
            return;
        bool isOn = now.match != null;
        inMatch.SetActive(isOn);
        notInMatch.SetActive(!isOn);
        txtNotice.Value = "";
        if (now.match is { } match)
        {
            score.Show(match);
            txtTurns.Value = Localize("clan_war_turns", now.remain);
            return;
        }
        (int Clan, ClanEntry Entry)[] clans =
        [
            .. now.received.Select(wish => (wish.clanId, EntryOfReceived(wish, now.isLeading))),
            .. now.sent.Select(wish => (wish.toClanId, EntryOfSent(wish, now.isLeading))),
            .. now.free.Where(clan => !HasChallenge(now, clan.clanId)).Select(clan => (clan.clanId, EntryOf(clan))),
        ];
        if (Input.IsIdle)
            rowOrder.Clear();
        rowOrder.AddRange(clans.Select(static clan => clan.Clan).Except(rowOrder).ToArray());
        ClanEntry[] entries =
        [
            .. clans.OrderBy(clan => rowOrder.IndexOf(clan.Clan)).Select(static clan => clan.Entry),
            .. now.past.Where(static old => old.wins + old.opWins > 0).Select(EntryOfPast),
        ];
        shown.Fill(rows, entries);
        if (!now.isLeading && entries.Length == 0)
            txtNotice.Value = Localize("clan_war_leaders");
    }

    static bool HasChallenge(ReadClanPvPInfoResponse now, int clan) =>
        now.sent.Exists(wish => wish.toClanId == clan) || now.received.Exists(wish => wish.clanId == clan);

    ClanEntry EntryOfReceived(ClanPvPReq wish, bool isLeading)
    {
        RowAction? Answer(string text, bool accept) =>
            isLeading
                ? new(text, () => SendAndReload(new ApproveClanPvPRequest { reqId = wish.reqId, accept = accept }))
                : null;
        return new(
            ClanHomeManager.Emblem(wish.clanAvatar),
            Text.Escape(wish.clanName),
            Localize("clan_war_wants"),
            Answer("clan_accept", true),
            Answer("clan_refuse", false)
        )
        {
            Open = () => UIClanInfo.Visit(wish.clanId),
        };
    }

    ClanEntry EntryOfSent(ClanPvPReq wish, bool isLeading) =>
        new(
            ClanHomeManager.Emblem(wish.toClanAvatar),
            Text.Escape(wish.toClanName),
            Localize("clan_war_sent"),
            isLeading
                ? new("clan_cancel", () => SendAndReload(new CancelSentClanPvPRequest { reqId = wish.reqId }))
                : null
        )
        {
            Open = () => UIClanInfo.Visit(wish.toClanId),
        };

    ClanEntry EntryOf(ClanInfo clan)
    {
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

    static ClanEntry EntryOfPast(ClanPvPMatch old) =>
        new(
            ClanHomeManager.Emblem(old.opClanAvatar),
            Text.Escape(old.opClanName),
            $"{Localize(UIClanMatchEnd.TitleOf(old))} {old.wins} : {old.opWins}"
        )
        {
            IsFaded = true,
            Open = () => UIClanMatchEnd.Instance.Show(old, null),
        };

    void SendAndReload(ClanRequest<ClanBaseResponse> request) => ClanMatches.SendRequest(request, Read);

    protected override void Update()
    {
        if (ClanMatches.Now?.match is not { } match)
            return;
        string left = ClanMatches.TimeLeft(match.endTime);
        txtTime.Value = left == "" ? Localize("clan_war_counting") : left;
        txtTurns.GameObject.SetActive(left != "");
    }

    public void Fight()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(static () => WaitScene.LoadScene(ClanPvPManager.Scene));
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
