namespace Vantorix.Game;

// A room that is closed, full or out of reach: how one gets in all the same, and back.
public sealed partial class MatchFlow
{
    const float TryAgain = 1;
    const double Patience = 30;

    /// <summary>Friends come back to the code that they have: whoever is first opens its room again.</summary>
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
            // A friend still reads the result there.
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

    /// <summary>The seat is kept for half a minute. Who hears nothing until then need not wait any longer: the stake is settled when the server is back.</summary>
    void Return()
    {
        if (Outcome != null)
        {
            // The result is read as long as one likes. For another match with the same players one must be back in time.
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

    /// <summary>Who waits with a code is awaited there himself. The room that has closed behind him opens again; whoever was made up for it is gone.</summary>
    bool MayComeBack()
    {
        if (link.Room != null)
            comesBackUntil = Time.RealSinceStart + Patience;
        return !IsBound && MayMeet && !IsInvited && Time.RealSinceStart < comesBackUntil;
    }

    double lastFrame, hangsUpAt;

    /// <summary>
    /// Whose machine has come into another network is not told that his line is dead before his seat is gone. So one that stays silent is
    /// given up for a new one. Who has stood still himself listens first.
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

    /// <summary>Nobody is left who could say that the room has closed. Its code opens it again.</summary>
    void Forget()
    {
        link.Forget();
        Changed.Raise();
    }

    /// <summary>Out of the room. What that means for a flight only the server knows; a result is read as long as one likes.</summary>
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
