namespace Vantorix.Game;

// Handles rooms that are closed, full or out of reach, and the return to them.
public sealed partial class MatchFlow
{
    const float TryAgain = 1;
    const double Patience = 30;

    /// <summary>Brings friends together again under the code that they know. The first one to arrive opens the room again.</summary>
    public static void Meet(MatchTerms terms)
    {
        MatchFlow match = Begin(terms);
        match.isMeeting = true;
        match.link.Join(terms.code);
    }

    bool isMeeting;
    int knocks;
    double nextKnock;

    void Refuse()
    {
        bool isNew = isMeeting && State == MatchState.None;
        if (isNew && link.Refusal is RoomRefusal.Unknown or RoomRefusal.UsedUp)
        {
            link.Create(Terms.code, Terms.Form.Seats, Terms);
        }
        else if (isNew && link.Refusal == RoomRefusal.Taken)
        {
            link.Join(Terms.code);
        }
        else if (isNew && link.Refusal == RoomRefusal.Full && ++knocks < Patience)
        {
            // A friend is still reading the last result in the room, so try again a little later.
            nextKnock = Time.RealSinceStart + TryAgain;
            Invoke(() => link.Join(Terms.code), TryAgain, unscaled: true);
        }
        else
        {
            if (!IsBound)
                MatchDoor.Refuse(link.Refusal);
            Out();
        }
    }

    /// <summary>
    /// Called after a lost connection. The server keeps the seat for half a minute. After that the player need not wait: the stake is settled when
    /// the server can be reached again.
    /// </summary>
    void Return()
    {
        if (Outcome != null)
        {
            // The result can stay open for any length of time. Only a rematch requires the player to be back in time.
            if (IsAsked)
                link.Return();
            else
                Forget();
            return;
        }
        if (MayComeBack())
        {
            (isMeeting, State) = (true, MatchState.None);
            link.Forget();
            link.Join(Terms.code);
        }
        else if (!IsBound || link.Clock.Silence > Patience)
        {
            ToastManager.instance.ShowInTurn(Say("txt_msg_server_error"));
            Leave("");
        }
        else if (link.Room != null)
        {
            link.Return();
        }
        else
        {
            link.Settle(State.id);
        }
    }

    double comesBackUntil;

    /// <summary>
    /// Whether the player may rejoin by code after a lost connection, because friends expect to find the player there. A room that has closed in the
    /// meantime opens again, without its simulated players.
    /// </summary>
    bool MayComeBack()
    {
        if (link.Room != null)
            comesBackUntil = Time.RealSinceStart + Patience;
        return !IsBound && MayMeet && !IsInvited && Time.RealSinceStart < comesBackUntil;
    }

    double lastFrame, hangsUpAt;

    /// <summary>
    /// Replaces a connection that stays silent during a match. After a change of network, the old one would not be reported as lost until the seat is
    /// gone. If this client has itself stood still, it first waits for messages.
    /// </summary>
    void Listen()
    {
        const double Standstill = 1;
        double now = Time.RealSinceStart;
        if (!HasNoLine || now - lastFrame > Standstill)
            hangsUpAt = now + LongestPause;
        lastFrame = now;
        if (now < hangsUpAt)
            return;
        hangsUpAt = now + LongestPause;
        link.CallAnew();
    }

    /// <summary>
    /// Leaves the room on this side only, because the connection is gone and no message will report that it has closed. Its code can open it again.
    /// </summary>
    void Forget()
    {
        link.Forget();
        Changed.Raise();
    }

    /// <summary>
    /// Called when the player has no seat in the room any more. During a match, only the server knows the result. Afterwards, the result simply stays
    /// open.
    /// </summary>
    void Out()
    {
        if (Outcome != null)
            Changed.Raise();
        else if (IsBound)
            link.Settle(State.id);
        else
            Leave();
    }
}
