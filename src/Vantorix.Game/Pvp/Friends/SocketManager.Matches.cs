namespace Vantorix.Game;

// Invitations to matches. Each invitation ends exactly once, and none interrupts what the player is doing.
public sealed partial class SocketManager
{
    /// <summary>
    /// Seconds for which strangers cannot invite the player after an invitation was declined or not answered.
    /// </summary>
    const float InvitePauseSeconds = 30;

    public readonly Signal<InvitePvPRes> eventInvitePvP = new();
    public readonly Signal<InvitationOver> eventInvitationOver = new();

    /// <summary>Id of the player with whom a match is being arranged; empty if there is none.</summary>
    string partner = "";

    /// <summary>
    /// Name of the player whose invitation was accepted, until the server confirms or cancels the match.
    /// </summary>
    string acceptedName = "";

    /// <summary>The invitation that waits for the player's answer. It is kept when the scene changes.</summary>
    public InvitePvPRes? Challenge { get; private set; }

    void EndChallenge(string from)
    {
        if (Challenge?.oK == from)
            Challenge = null;
    }

    /// <summary>When the player last declined an invitation or did not answer it.</summary>
    double lastReceiveInvitePvP = double.NegativeInfinity;

    /// <summary>Whether a match can begin at the moment.</summary>
    public static bool isCanPlay =>
        MatchFlow.Current == null && SurvivalManager.Current == null && !GameManager.hasInstance;

    /// <summary>
    /// Whether the player can go to an accepted match. This is also possible from the result of the last one.
    /// </summary>
    static bool CanEnterMatch => isCanPlay || MatchFlow.Current is { Outcome: not null };

    /// <summary>Returns false if there is no connection to the server, and thus no invitation.</summary>
    public bool InvitePvP(string oID, MatchTerms terms)
    {
        // A player who sends invitations wants to play, so strangers may invite again.
        partner = oID;
        acceptedName = "";
        lastReceiveInvitePvP = double.NegativeInfinity;
        return isLoggedIn && Send(new(SocialDoor.InvitePvP, oK: oID, r: RoomLink.Version, terms: terms));
    }

    /// <summary>
    /// Accepts an invitation. Withdraws the player's own invitation to somebody else, who would otherwise join an empty
    /// room.
    /// </summary>
    public void AcceptPvPReq(string oID, string name = "")
    {
        if (partner != "" && partner != oID)
            DeclinePvP(partner);
        partner = oID;
        acceptedName = name;
        EndChallenge(oID);
        if (!Send(new(SocialDoor.AcceptPvP, oK: oID)))
            OnInvitationEnded(new(SocialDoor.InvitationOver, oID, InvitationEnd.Gone));
    }

    /// <summary>Declines an invitation, or withdraws the player's own.</summary>
    public void DeclinePvP(string oID, bool isBusy = false)
    {
        // Declining one player must not cancel a match that is being arranged with another.
        if (oID == partner)
        {
            partner = "";
            acceptedName = "";
        }
        EndChallenge(oID);
        Send(new(SocialDoor.DeclinePvP, oK: oID, r: isBusy ? SocialDoor.IsBusy : ""));
    }

    /// <summary>Withdraws an invitation, unless it has already led to a match.</summary>
    public void WithdrawPvP(string oID)
    {
        if (oID == partner)
            DeclinePvP(oID);
    }

    /// <summary>Whether this player may invite now. Friends always may, strangers only after a pause.</summary>
    bool CheckReceivePvP(string userID) =>
        DataStorage.IsOnline(userID) || Time.UnscaledNow - lastReceiveInvitePvP > InvitePauseSeconds;

    void ReceiveInvite(InvitePvPRes data)
    {
        // If no screen can show the invitation, the player counts as busy.
        if (isCanPlay && data.terms != null && eventInvitePvP.Count > 0 && CheckReceivePvP(data.oK))
        {
            Challenge ??= data;
            eventInvitePvP.Raise(data);
        }
        else
            DeclinePvP(data.oK, isBusy: true);
    }

    void ReceiveAccept(InvitePvPRes data)
    {
        EndChallenge(data.oK);
        if (data.oK != partner)
        {
            // The invitation was accepted on the player's other device.
            eventInvitationOver.Raise(new(SocialDoor.InvitationOver, data.oK, InvitationEnd.Withdrawn));
            return;
        }
        acceptedName = "";
        if (!CanEnterMatch)
            return;
        partner = "";
        PopupManager.Instance.HideAllPopup(() =>
        {
            MatchFlow.Join(data.r);
            MatchFlow.Current!.IsInvited = true;
        });
    }

    void OnInvitationEnded(InvitationOver data)
    {
        EndChallenge(data.oK);
        if (data.oK == partner)
        {
            if (acceptedName != "")
                ToastManager.instance.ShowInTurn(Localize("duel_Gone", acceptedName));
            partner = "";
            acceptedName = "";
        }
        // After a withdrawn invitation strangers may ask again, because the sender may only want to change the bet.
        else if (data.why is InvitationEnd.Declined or InvitationEnd.Late)
            lastReceiveInvitePvP = Time.UnscaledNow;
        eventInvitationOver.Raise(data);
    }
}
