namespace Vantorix.Game;

// What happens when the player has lost the connection to the room, or the seat in it. While friends wait for a match,
// its code leads them back to the room. During a match, the server keeps the seat for half a minute, and then only
// tells the result. After a match, nobody has to return.
public sealed partial class MatchFlow
{
    const float RetrySeconds = 1;
    const double ReconnectTimeout = 30;
    const int MaxJoinAttempts = (int)(ReconnectTimeout / RetrySeconds);

    /// <summary>Whether the player is returning to a room by its code.</summary>
    bool isRejoining;
    int joinAttempts;

    // In real seconds since the launch.
    double nextJoinAttempt;
    double rejoinDeadline;
    double lastFrameTime;
    double silenceDeadline;

    /// <summary>
    /// Brings friends together again under the code that they know. The first one to arrive opens the room again.
    /// </summary>
    public static void RejoinByCode(MatchTerms terms)
    {
        MatchFlow match = EnterWaitingRoom(terms);
        match.isRejoining = true;
        match.Link.Join(terms.RoomCode);
    }

    /// <summary>Called when the server has refused to let the player into the room.</summary>
    void RetryOrLeave()
    {
        bool isWaitingToRejoin = isRejoining && State == MatchState.None;
        if (isWaitingToRejoin && RetryToRejoin())
            return;
        if (!HasOpenStake)
            RoomJoiner.ShowRefusal(Link.Refusal);
        HandleLostSeat();
    }

    /// <summary>Tries again to enter a room by its code. Returns false if that would be useless.</summary>
    bool RetryToRejoin()
    {
        switch (Link.Refusal)
        {
            case RoomRefusal.NotFound or RoomRefusal.Closed:
                Link.Create(Terms.RoomCode, Terms.Format.PlayerCount, Terms);
                return true;
            case RoomRefusal.NameTaken:
                // A friend has opened the room in the meantime.
                Link.Join(Terms.RoomCode);
                return true;
            case RoomRefusal.Full:
                joinAttempts++;
                if (joinAttempts >= MaxJoinAttempts)
                    return false;
                // A friend is still reading the last result in the room, so try again a little later.
                nextJoinAttempt = Time.SecondsSinceLaunch + RetrySeconds;
                CallLater(() => Link.Join(Terms.RoomCode), RetrySeconds, unscaled: true);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Called a second after the connection was lost, and again after each attempt that fails. After half a minute the
    /// player need not wait any longer: the stake is settled when the server can be reached again.
    /// </summary>
    void Reconnect()
    {
        if (Outcome != null)
        {
            // The result can stay open for any length of time. Only a rematch requires the player to be back in time.
            if (IsRematchOpen)
                Link.Rejoin();
            else
                ForgetRoom();
            return;
        }
        // The first attempt to rejoin clears the room, so further attempts do not extend the deadline.
        if (Link.Room != null)
            rejoinDeadline = Time.SecondsSinceLaunch + ReconnectTimeout;
        if (CanRejoin())
        {
            isRejoining = true;
            State = MatchState.None;
            Link.ClearRoom();
            Link.Join(Terms.RoomCode);
        }
        else if (!HasOpenStake || Link.Clock.SecondsSinceLastMessage > ReconnectTimeout)
        {
            ToastManager.Instance.ShowInTurn(Localize("txt_msg_server_error"));
            Leave(isOnPurpose: false);
        }
        else if (Link.Room != null)
        {
            Link.Rejoin();
        }
        else
        {
            Link.RequestResult(State.Id);
        }
    }

    /// <summary>
    /// Whether the player may rejoin by code after a lost connection, because friends expect to find the player there.
    /// A room that has closed in the meantime opens again, without its simulated players.
    /// </summary>
    bool CanRejoin() => !HasOpenStake && CanMeetAgainByCode && !IsInvited && Time.SecondsSinceLaunch < rejoinDeadline;

    /// <summary>
    /// Replaces a connection that stays silent during a match. After a change of network, the old one would be reported
    /// as lost only when the seat is gone.
    /// </summary>
    void CheckConnection()
    {
        const double MinStandstill = 1;
        double now = Time.SecondsSinceLaunch;
        // After a standstill of this client, there may be messages that it has not read yet.
        bool hasStoodStill = now - lastFrameTime > MinStandstill;
        if (!IsConnectionLost || hasStoodStill)
            silenceDeadline = now + SilenceTimeout;
        lastFrameTime = now;
        if (now < silenceDeadline)
            return;
        silenceDeadline = now + SilenceTimeout;
        Link.ReplaceConnection();
    }

    /// <summary>
    /// Treats the room as closed, because without a connection no message will report that. Its code can open it again.
    /// </summary>
    void ForgetRoom()
    {
        Link.ClearRoom();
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
            Link.RequestResult(State.Id);
        else
            Leave();
    }
}
