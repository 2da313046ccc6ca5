namespace Vantorix.Game;

/// <summary>Invites a player to a match: first the terms, then the wait for an answer.</summary>
public sealed class UIMatchInvite : SingletonPopup<UIMatchInvite>
{
    public Image face = null!;
    public Text txtName = null!;
    public Text txtWait = null!;
    public Text txtInvite = null!;
    public OfferPicker picker = null!;

    static readonly UserDataSocket Everybody = new("", "", 0);

    UserDataSocket user = null!;

    /// <summary>The chat for an open invitation; null if a single player is invited.</summary>
    PublicChat? publicChat;

    /// <summary>When the time to answer ends; null if no invitation is open.</summary>
    double? answerDeadline;

    /// <param name="terms">Terms that are preselected, if any.</param>
    public static void Show(UserDataSocket user, MatchTerms? terms = null)
    {
        if (MatchFlow.Current is { } match && match.CanAskForRematch(user.k))
        {
            match.RequestRematch();
            return;
        }
        UIMatchInvite popup = Instance;
        // Players who have not entered a name yet are shown with a generic one.
        string name = user.n is "" or "---" ? Localize(LocalizationKey.title_player) : user.n;
        popup.user = user with { n = name };
        popup.Show(Avatars.Picture(user.a), name, terms);
    }

    /// <summary>Opens the popup for an invitation in a public chat, which anybody there can accept.</summary>
    public static void Show(PublicChat chat)
    {
        UIMatchInvite popup = Instance;
        popup.user = Everybody;
        popup.publicChat = chat;
        bool isClan = chat == PublicChat.Clan;
        popup.Show(
            Sprite.Load(isClan ? "icons/clan" : "icons/planet"),
            isClan ? OwnClan.Name : Localize("chat_tab_world")
        );
    }

    void Show(Sprite? picture, string name, MatchTerms? terms = null)
    {
        face.Sprite = picture;
        txtName.Value = Text.Escape(name);
        PVPType kind = user == Everybody ? PVPType.PvP1vs1Chat : PVPType.PvPSocketInvite;
        picker.Show(MatchOffer.ForInvited(kind), terms);
        ShowWaitUntil(null);
        ShowOnTop();
    }

    protected override void Start() => SocketManager.Instance.eventInvitationOver.Add(OnInvitationEnded);

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
        {
            SocketManager.Instance.eventInvitationOver.Remove(OnInvitationEnded);
            // The popup was closed by the start of another match. Withdraw the invitation, or a player who accepts it
            // would wait alone.
            if (answerDeadline != null)
                SocketManager.Instance.WithdrawPvP(user.k);
        }
        base.OnDestroy();
    }

    void ShowWaitUntil(double? until)
    {
        this.answerDeadline = until;
        picker.GameObject.SetActive(until == null);
        txtWait.GameObject.SetActive(until != null);
        txtInvite.Key = until == null ? "duel_send" : "duel_cancel";
    }

    protected override void Update()
    {
        if (answerDeadline is not { } end)
            return;
        double left = end - Time.UnscaledNow;
        txtWait.Value = Localize("duel_wait", Math.Max(0, (int)Math.Ceiling(left)));
        const double SecondsOverdue = 2;
        // Normally the server reports this, but the connection may be lost.
        if (left < -SecondsOverdue)
            OnInvitationEnded(new(0, user.k, InvitationEnd.Late));
    }

    void OnInvitationEnded(InvitationOver data)
    {
        if (answerDeadline == null || data.oK != user.k)
            return;
        ShowWaitUntil(null);
        if (data.why != InvitationEnd.Withdrawn)
            ToastManager.instance.ShowInTurn(Localize("duel_" + data.why, Text.Escape(user.n)));
    }

    public void ClickInvite()
    {
        SoundManager.PlayClick();
        if (answerDeadline != null)
        {
            SocketManager.Instance.DeclinePvP(user.k);
            ShowWaitUntil(null);
        }
        else
        {
            picker.Enter(user == Everybody ? PostOpenInvitation : SendInvitation);
        }
    }

    void SendInvitation(MatchTerms terms)
    {
        if (SocketManager.Instance.InvitePvP(user.k, terms))
            ShowWaitUntil(Time.UnscaledNow + SocialDoor.SecondsToAnswer);
        else
            ToastManager.instance.Show(Localize("txt_msg_server_error"));
    }

    void PostOpenInvitation(MatchTerms terms)
    {
        string code = RoomCodes.Draw(terms);
        if (publicChat!.TrySend(MatchInviteMessage.Write(code), new(HomeEntries.Level, ItemManager.combatPower)))
            Hide(() => MatchFlow.Open(terms with { code = code }));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Closes the popup and withdraws the invitation. A late answer would otherwise pull the player out of the next
    /// battle, and its entry price would be lost.
    /// </summary>
    public override void Hide()
    {
        if (answerDeadline != null)
            SocketManager.Instance.DeclinePvP(user.k);
        answerDeadline = null;
        base.Hide();
    }
}
