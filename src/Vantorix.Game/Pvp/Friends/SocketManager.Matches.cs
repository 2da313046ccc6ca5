namespace Vantorix.Game;

// Who wants to fly against whom. An invitation has one end, and pulls nobody out of anything.
public sealed partial class SocketManager
{
    /// <summary>Seconds that strangers leave the player alone after a no, or no answer.</summary>
    const float QuietAfterNo = 30;

    public readonly Signal<InvitePvPRes> eventInvitePvP = new();
    public readonly Signal<InvitationOver> eventInvitationOver = new();

    /// <summary>With whom a match is being agreed on; empty for nobody.</summary>
    string partner = "";

    /// <summary>His name once the player has said yes to him, until he hears what became of it.</summary>
    string agreed = "";

    /// <summary>Who waits for the player's yes or no. It goes with him from screen to screen.</summary>
    public InvitePvPRes? Challenge { get; private set; }

    void EndChallenge(string from)
    {
        if (Challenge?.oK == from)
            Challenge = null;
    }

    /// <summary>When a question to the player last came to nothing.</summary>
    double lastReceiveInvitePvP = double.NegativeInfinity;

    /// <summary>A match can begin now.</summary>
    public static bool isCanPlay => MatchFlow.Current == null && SurvivalManager.Current == null && !GameManager.hasInstance;

    /// <summary>Who has asked somebody follows him out of a result, too.</summary>
    static bool MayFollow => isCanPlay || MatchFlow.Current is { Outcome: not null };

    /// <summary>False without the server: then nobody was asked.</summary>
    public bool InvitePvP(string oID, MatchTerms terms)
    {
        // Who asks others wants to fly.
        (partner, agreed, lastReceiveInvitePvP) = (oID, "", double.NegativeInfinity);
        return isLoggedIn && Send(new(SocialDoor.InvitePvP, oK: oID, r: RoomLink.Version, terms: terms));
    }

    /// <summary>Whom the player has asked himself would come to an empty room.</summary>
    public void AcceptPvPReq(string oID, string name = "")
    {
        if (partner != "" && partner != oID)
            DeclinePvP(partner);
        (partner, agreed) = (oID, name);
        EndChallenge(oID);
        if (!Send(new(SocialDoor.AcceptPvP, oK: oID)))
            ReceiveOver(new(SocialDoor.InvitationOver, oID, InvitationEnd.Gone));
    }

    /// <summary>Also takes back what was asked.</summary>
    public void DeclinePvP(string oID, bool isBusy = false)
    {
        // A no to one is none to another.
        if (oID == partner)
            partner = agreed = "";
        EndChallenge(oID);
        Send(new(SocialDoor.DeclinePvP, oK: oID, r: isBusy ? SocialDoor.IsBusy : ""));
    }

    /// <summary>Unless he has said yes already.</summary>
    public void TakeBackPvP(string oID)
    {
        if (oID == partner)
            DeclinePvP(oID);
    }

    /// <summary>Friends may ask at any time.</summary>
    bool CheckReceivePvP(string userID) => DataStorage.IsOnline(userID) || Time.UnscaledNow - lastReceiveInvitePvP > QuietAfterNo;

    void ReceiveInvite(InvitePvPRes data)
    {
        // Where nobody can be shown the question he is as good as busy.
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
            // It was the player's other device that said yes.
            eventInvitationOver.Raise(new(SocialDoor.InvitationOver, data.oK, InvitationEnd.Withdrawn));
        else
            agreed = "";
        if (data.oK != partner || !MayFollow)
            return;
        partner = "";
        PopupManager.Instance.HideAllPopup(() =>
        {
            MatchFlow.Join(data.r);
            MatchFlow.Current!.IsInvited = true;
        });
    }

    void ReceiveOver(InvitationOver data)
    {
        EndChallenge(data.oK);
        if (data.oK == partner)
        {
            if (agreed != "")
                ToastManager.instance.ShowInTurn(Say("duel_Gone", agreed));
            partner = agreed = "";
        }
        // Who took it back may have meant another stake.
        else if (data.why is InvitationEnd.Declined or InvitationEnd.Late)
            lastReceiveInvitePvP = Time.UnscaledNow;
        eventInvitationOver.Raise(data);
    }
}
