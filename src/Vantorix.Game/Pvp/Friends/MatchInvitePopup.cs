namespace Vantorix.Game;

/// <summary>
/// Invites somebody to a match. The player chooses the terms and then waits for an answer. The invitation goes either
/// to a single player, or to everybody in a public chat.
/// </summary>
public sealed class MatchInvitePopup : SingletonPopup<MatchInvitePopup>
{
    public Image AvatarImage = null!;
    public Text NameText = null!;
    public Text WaitText = null!;
    public Text InviteButtonText = null!;
    public MatchOfferPicker OfferPicker = null!;

    /// <summary>The server ends an invitation in time. This is only for a lost connection.</summary>
    const double MaxOverdueSeconds = 2;

    /// <summary>Stands for all players of a public chat.</summary>
    static readonly PlayerInfo Everybody = new("", "", 0);

    PlayerInfo invitedPlayer = null!;

    /// <summary>The chat for an open invitation; null if a single player is invited.</summary>
    PublicChat? publicChat;

    /// <summary>When the time to answer ends; null if no invitation is open.</summary>
    double? answerDeadline;

    /// <summary>
    /// Opens the popup for a single player. If that player was the opponent in a match that has just ended, asks for a
    /// rematch instead.
    /// </summary>
    /// <param name="terms">Terms that are preselected, if any.</param>
    public static void Show(PlayerInfo user, MatchTerms? terms = null)
    {
        if (MatchFlow.Current is { } match && match.CanAskPlayerForRematch(user.Id))
        {
            match.RequestRematch();
            return;
        }
        MatchInvitePopup popup = Instance;
        // Players who have not entered a name yet are shown with a generic one.
        string name = user.Name is "" or "---" ? Localize(LocalizationKey.title_player) : user.Name;
        popup.invitedPlayer = user with { Name = name };
        popup.ShowOffers(Avatars.GetPicture(user.Avatar), name, terms);
    }

    /// <summary>Opens the popup for an invitation in a public chat, which anybody there can accept.</summary>
    public static void Show(PublicChat chat)
    {
        MatchInvitePopup popup = Instance;
        popup.invitedPlayer = Everybody;
        popup.publicChat = chat;
        bool isClan = chat == PublicChat.Clan;
        popup.ShowOffers(
            Sprite.Load(isClan ? "icons/clan" : "icons/planet"),
            isClan ? OwnClan.Name : Localize("chat_tab_world")
        );
    }

    /// <summary>Shows who is invited, and the terms to choose from.</summary>
    void ShowOffers(Sprite? picture, string name, MatchTerms? terms = null)
    {
        AvatarImage.Sprite = picture;
        NameText.Value = Text.Escape(name);
        MatchKind kind = invitedPlayer == Everybody ? MatchKind.PvP1vs1Chat : MatchKind.PvP1vs1Friend;
        OfferPicker.Show(MatchOffer.CreateInvitationOffers(kind), terms);
        ShowWaitUntil(null);
        ShowOnTop();
    }

    protected override void Start() => SocialConnection.Instance.InvitationEnded.Add(HandleEndedInvitation);

    protected override void OnDestroy()
    {
        if (SocialConnection.HasInstance)
        {
            SocialConnection.Instance.InvitationEnded.Remove(HandleEndedInvitation);
            // The start of another match closes the popup without calling Hide. A player who accepted the invitation
            // then would wait alone.
            WithdrawInvitation();
        }
        base.OnDestroy();
    }

    /// <summary>Shows the wait for an answer, or for null the terms to choose from.</summary>
    void ShowWaitUntil(double? until)
    {
        answerDeadline = until;
        OfferPicker.GameObject.SetActive(until == null);
        WaitText.GameObject.SetActive(until != null);
        InviteButtonText.Key = until == null ? "match_invitation_send" : "match_invitation_cancel";
    }

    protected override void Update()
    {
        if (answerDeadline is not { } end)
            return;
        double left = end - Time.UnscaledNow;
        WaitText.Value = Localize("match_invitation_wait", Math.Max(0, (int)Math.Ceiling(left)));
        if (left < -MaxOverdueSeconds)
            HandleEndedInvitation(new(0, invitedPlayer.Id, InvitationEnd.TimedOut));
    }

    void HandleEndedInvitation(InvitationEndedMessage data)
    {
        if (answerDeadline == null || data.OtherPlayerId != invitedPlayer.Id)
            return;
        ShowWaitUntil(null);
        if (data.Reason != InvitationEnd.Withdrawn)
            ToastManager.Instance.ShowInTurn(
                Localize("match_invitation_" + data.Reason, Text.Escape(invitedPlayer.Name))
            );
    }

    /// <summary>Sends the invitation, or withdraws it if the player is already waiting for an answer.</summary>
    public void ClickInvite()
    {
        SoundManager.PlayClick();
        if (answerDeadline == null)
        {
            OfferPicker.StartMatch(invitedPlayer == Everybody ? PostOpenInvitation : SendInvitation);
            return;
        }
        WithdrawInvitation();
        ShowWaitUntil(null);
    }

    /// <summary>Withdraws the invitation that waits for an answer, if there is one.</summary>
    void WithdrawInvitation()
    {
        if (answerDeadline != null)
            SocialConnection.Instance.WithdrawInvitation(invitedPlayer.Id);
        answerDeadline = null;
    }

    void SendInvitation(MatchTerms terms)
    {
        if (SocialConnection.Instance.InviteToMatch(invitedPlayer.Id, terms))
            ShowWaitUntil(Time.UnscaledNow + SocialProtocol.InvitationSeconds);
        else
            ToastManager.Instance.Show(Localize("server_no_answer"));
    }

    /// <summary>
    /// Opens a room and posts its code in the chat. The first player who uses the code becomes the opponent.
    /// </summary>
    void PostOpenInvitation(MatchTerms terms)
    {
        string code = RoomCodes.CreateCode(terms);
        bool isSent = publicChat!.TrySend(
            MatchInviteMessage.CreateMessage(code),
            new(HomeEntries.HighestOpenLevel, PlayerSession.CombatPower)
        );
        if (isSent)
            Hide(() => MatchFlow.OpenRoom(terms with { RoomCode = code }));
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
        WithdrawInvitation();
        base.Hide();
    }
}
