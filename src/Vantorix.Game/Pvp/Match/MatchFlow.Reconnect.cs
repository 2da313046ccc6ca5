namespace Vantorix.Game;

// Handles rooms that are closed, full or out of reach, and the return to them.
public sealed partial class MatchFlow
{
    const float RetrySeconds = 1;
    const double ReconnectTimeout = 30;
    const int MaxJoinAttempts = (int)(ReconnectTimeout / RetrySeconds);

    /// <summary>
    /// Brings friends together again under the code that they know. The first one to arrive opens the room again.
    /// </summary>
    public static void RejoinByCode(MatchTerms terms)
    {
        MatchFlow match = Begin(terms);
        match.isRejoining = true;
        match.link.Join(terms.code);
    }

    bool isRejoining;
    int joinAttempts;
    double nextJoinAttempt;

    void OnRefused()
    {
        bool isNew = isRejoining && State == MatchState.None;
        if (isNew && link.Refusal is RoomRefusal.Unknown or RoomRefusal.UsedUp)
        {
            link.Create(Terms.code, Terms.Form.Seats, Terms);
        }
        else if (isNew && link.Refusal == RoomRefusal.Taken)
        {
            link.Join(Terms.code);
        }
        else if (isNew && link.Refusal == RoomRefusal.Full && ++joinAttempts < MaxJoinAttempts)
        {
            // A friend is still reading the last result in the room, so try again a little later.
            nextJoinAttempt = Time.RealSinceStart + RetrySeconds;
            Invoke(() => link.Join(Terms.code), RetrySeconds, unscaled: true);
        }
        else
        {
            if (!HasOpenStake)
                RoomJoiner.ShowRefusal(link.Refusal);
            HandleLostSeat();
        }
    }

    /// <summary>
    /// Called after a lost connection. The server keeps the seat for half a minute. After that the player need not
    /// wait: the stake is settled when the server can be reached again.
    /// </summary>
    void Reconnect()
    {
        if (Outcome != null)
        {
            // The result can stay open for any length of time. Only a rematch requires the player to be back in time.
            if (IsRematchOpen)
                link.Rejoin();
            else
                ForgetRoom();
            return;
        }
        if (CanRejoin())
        {
            isRejoining = true;
            State = MatchState.None;
            link.ClearRoom();
            link.Join(Terms.code);
        }
        else if (!HasOpenStake || link.Clock.Silence > ReconnectTimeout)
        {
            ToastManager.instance.ShowInTurn(Localize("txt_msg_server_error"));
            Leave("");
        }
        else if (link.Room != null)
        {
            link.Rejoin();
        }
        else
        {
            link.RequestResult(State.id);
        }
    }

    double rejoinDeadline;

    /// <summary>
    /// Whether the player may rejoin by code after a lost connection, because friends expect to find the player there.
    /// A room that has closed in the meantime opens again, without its simulated players.
    /// </summary>
    bool CanRejoin()
    {
        if (link.Room != null)
            rejoinDeadline = Time.RealSinceStart + ReconnectTimeout;
        return !HasOpenStake && CanMeetAgain && !IsInvited && Time.RealSinceStart < rejoinDeadline;
    }

    double lastFrame;
    double silenceDeadline;

    /// <summary>
    /// Replaces a connection that stays silent during a match. After a change of network, the old one would not be
    /// reported as lost until the seat is gone. If this client has itself stood still, it first waits for messages.
    /// </summary>
    void CheckConnection()
    {
        const double Standstill = 1;
        double now = Time.RealSinceStart;
        if (!IsConnectionLost || now - lastFrame > Standstill)
            silenceDeadline = now + SilenceTimeout;
        lastFrame = now;
        if (now < silenceDeadline)
            return;
        silenceDeadline = now + SilenceTimeout;
        link.ReplaceConnection();
    }

    /// <summary>
    /// Leaves the room on this side only, because the connection is gone and no message will report that it has closed.
    /// Its code can open it again.
    /// </summary>
    void ForgetRoom()
    {
        link.ClearRoom();
        Changed.Raise();
    }

    /// <summary>
    /// Called when the player has no seat in the room any more. During a match, only the server knows the result.
    /// Afterwards, the result simply stays open.
    /// </summary>
    void HandleLostSeat()
    {
        if (Outcome != null)
            Changed.Raise();
        else if (HasOpenStake)
            link.RequestResult(State.id);
        else
            Leave();
    }
}
