namespace Vantorix.Game;

// Invitations to matches. Each invitation ends exactly once, and none interrupts what the player is doing.
//
// The player can arrange a match with only one partner at a time: somebody who was invited, or whose invitation was
// accepted. This ends when the match begins, or when one of the two declines or withdraws.
public sealed partial class SocialConnection
{
    /// <summary>
    /// Seconds for which strangers cannot invite the player after an invitation was declined or not answered.
    /// </summary>
    const float InvitePauseSeconds = 30;

    public readonly Signal<MatchInvitationMessage> InvitationReceived = new();
    public readonly Signal<InvitationEndedMessage> InvitationEnded = new();

    /// <summary>Id of the player with whom a match is being arranged; empty if there is none.</summary>
    string partnerId = "";

    /// <summary>
    /// Name of the partner, if this player has accepted an invitation and waits until the server confirms the match.
    /// Empty otherwise.
    /// </summary>
    string acceptedPlayerName = "";

    /// <summary>The invitation that waits for the player's answer. It is kept when the scene changes.</summary>
    public MatchInvitationMessage? OpenInvitation { get; private set; }

    /// <summary>When the player last declined an invitation or did not answer it.</summary>
    double lastRefusalTime = double.NegativeInfinity;

    public static bool CanStartMatch =>
        MatchFlow.Current == null && SurvivalRace.Current == null && !BattleManager.HasInstance;

    /// <summary>
    /// Whether the player can go to an accepted match. This is also possible from the result of the last one.
    /// </summary>
    static bool CanEnterAcceptedMatch => CanStartMatch || MatchFlow.Current is { Outcome: not null };

    void SetPartner(string playerId, string acceptedName = "")
    {
        partnerId = playerId;
        acceptedPlayerName = acceptedName;
    }

    void ForgetPartner() => SetPartner("");

    /// <summary>Returns false if there is no connection to the server, and thus no invitation.</summary>
    public bool InviteToMatch(string playerId, MatchTerms terms)
    {
        SetPartner(playerId);
        // A player who sends invitations wants to play, so strangers may invite again.
        lastRefusalTime = double.NegativeInfinity;
        return IsLoggedIn
            && Send(new(SocialProtocol.InviteToMatch, PartnerId: playerId, Detail: RoomLink.Version, Terms: terms));
    }

    /// <summary>
    /// Accepts an invitation. Withdraws the player's own invitation to somebody else, who would otherwise join an empty
    /// room.
    /// </summary>
    public void AcceptInvitation(string playerId, string name = "")
    {
        if (partnerId != "" && partnerId != playerId)
            DeclineInvitation(partnerId);
        SetPartner(playerId, acceptedName: name);
        CloseInvitationFrom(playerId);
        if (!Send(new(SocialProtocol.AcceptInvitation, PartnerId: playerId)))
            HandleEndedInvitation(new(SocialProtocol.InvitationEnded, playerId, InvitationEnd.Gone));
    }

    /// <summary>Declines an invitation, or withdraws the player's own.</summary>
    public void DeclineInvitation(string playerId, bool isBusy = false)
    {
        // Declining one player must not cancel a match that is being arranged with another.
        if (playerId == partnerId)
            ForgetPartner();
        CloseInvitationFrom(playerId);
        Send(
            new(SocialProtocol.DeclineInvitation, PartnerId: playerId, Detail: isBusy ? SocialProtocol.BusyAnswer : "")
        );
    }

    /// <summary>Withdraws an invitation, unless it has already led to a match.</summary>
    public void WithdrawInvitation(string playerId)
    {
        if (playerId == partnerId)
            DeclineInvitation(playerId);
    }

    void CloseInvitationFrom(string senderId)
    {
        if (OpenInvitation?.SenderId == senderId)
            OpenInvitation = null;
    }

    /// <summary>Whether this player may invite now. Friends always may, strangers only after a pause.</summary>
    bool CanBeInvitedBy(string playerId) =>
        SocialData.IsOnline(playerId) || Time.UnscaledNow - lastRefusalTime > InvitePauseSeconds;

    /// <summary>Passes an invitation to the screens, or declines it if the player is busy.</summary>
    void HandleInvitation(MatchInvitationMessage data)
    {
        // If no screen can show the invitation, the player counts as busy.
        bool canShowInvitation = CanStartMatch && InvitationReceived.Count > 0;
        if (canShowInvitation && data.Terms != null && CanBeInvitedBy(data.SenderId))
        {
            OpenInvitation ??= data;
            InvitationReceived.Raise(data);
        }
        else
            DeclineInvitation(data.SenderId, isBusy: true);
    }

    /// <summary>Goes to the match once this player or the other one has accepted the invitation.</summary>
    void HandleAcceptedInvitation(MatchInvitationMessage data)
    {
        CloseInvitationFrom(data.SenderId);
        if (data.SenderId != partnerId)
        {
            // The invitation was accepted on the player's other device.
            InvitationEnded.Raise(new(SocialProtocol.InvitationEnded, data.SenderId, InvitationEnd.Withdrawn));
            return;
        }
        acceptedPlayerName = "";
        if (!CanEnterAcceptedMatch)
            return;
        ForgetPartner();
        PopupManager.Instance.HideAllPopups(() =>
        {
            MatchFlow.JoinRoom(data.RoomName);
            MatchFlow.Current!.IsInvited = true;
        });
    }

    /// <summary>
    /// Ends the invitations that are pending when the connection is lost, because they can neither be answered nor
    /// withdrawn. There can be two: one that was accepted, and one that waits for an answer.
    /// </summary>
    void EndPendingInvitations()
    {
        string? acceptedOpponent = acceptedPlayerName == "" ? null : partnerId;
        foreach (string? opponent in new[] { acceptedOpponent, OpenInvitation?.SenderId })
        {
            if (opponent != null)
                HandleEndedInvitation(new(SocialProtocol.InvitationEnded, opponent, InvitationEnd.Gone));
        }
    }

    /// <summary>Handles an invitation that does not lead to a match, whoever has sent it.</summary>
    void HandleEndedInvitation(InvitationEndedMessage data)
    {
        CloseInvitationFrom(data.OtherPlayerId);
        bool isFromPartner = data.OtherPlayerId == partnerId;
        if (isFromPartner)
        {
            if (acceptedPlayerName != "")
                ToastManager.Instance.ShowInTurn(Localize("match_invitation_Gone", acceptedPlayerName));
            ForgetPartner();
        }
        // Strangers must wait if the player did not want to play. They need not if the sender has withdrawn the
        // invitation, perhaps only to change the stake.
        bool hasRefused = !isFromPartner && data.Reason is (InvitationEnd.Declined or InvitationEnd.TimedOut);
        if (hasRefused)
            lastRefusalTime = Time.UnscaledNow;
        InvitationEnded.Raise(data);
    }
}
