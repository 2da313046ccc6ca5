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
        MatchFlow match = EnterWaitingRoom(terms);
        match.isRejoining = true;
        match.link.Join(terms.RoomCode);
    }

    bool isRejoining;
    int joinAttempts;
    double nextJoinAttempt;

    /// <summary>Called when the server has refused to let the player into the room.</summary>
    void RetryOrLeave()
    {
        bool isWaitingToRejoin = isRejoining && State == MatchState.None;
        if (isWaitingToRejoin && RetryToRejoin())
            return;
        if (!HasOpenStake)
            RoomJoiner.ShowRefusal(link.Refusal);
        HandleLostSeat();
    }

    /// <summary>Tries again to enter a room by its code. Returns false if that would be useless.</summary>
    bool RetryToRejoin()
    {
        switch (link.Refusal)
        {
            case RoomRefusal.NotFound or RoomRefusal.Closed:
                link.Create(Terms.RoomCode, Terms.Format.PlayerCount, Terms);
                return true;
            case RoomRefusal.NameTaken:
                // A friend has opened the room in the meantime.
                link.Join(Terms.RoomCode);
                return true;
            case RoomRefusal.Full:
                joinAttempts++;
                if (joinAttempts >= MaxJoinAttempts)
                    return false;
                // A friend is still reading the last result in the room, so try again a little later.
                nextJoinAttempt = Time.SecondsSinceLaunch + RetrySeconds;
                CallLater(() => link.Join(Terms.RoomCode), RetrySeconds, unscaled: true);
                return true;
            default:
                return false;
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
            link.Join(Terms.RoomCode);
        }
        else if (!HasOpenStake || link.Clock.SecondsSinceLastMessage > ReconnectTimeout)
        {
            ToastManager.Instance.ShowInTurn(Localize("txt_msg_server_error"));
            Leave(isOnPurpose: false);
        }
        else if (link.Room != null)
        {
            link.Rejoin();
        }
        else
        {
            link.RequestResult(State.Id);
        }
    }

    double rejoinDeadline;

    /// <summary>
    /// Whether the player may rejoin by code after a lost connection, because friends expect to find the player there.
    /// A room that has closed in the meantime opens again, without its simulated players.
    /// </summary>
    bool CanRejoin()
    {
        // Only the first attempt sets the deadline, because it clears the room.
        if (link.Room != null)
            rejoinDeadline = Time.SecondsSinceLaunch + ReconnectTimeout;
        return !HasOpenStake && CanMeetAgainByCode && !IsInvited && Time.SecondsSinceLaunch < rejoinDeadline;
    }

    double lastFrameTime;
    double silenceDeadline;

    /// <summary>
    /// Replaces a connection that stays silent during a match. After a change of network, the old one would be reported
    /// as lost only when the seat is gone.
    /// </summary>
    void CheckConnection()
    {
        const double Standstill = 1;
        double now = Time.SecondsSinceLaunch;
        // If this client has itself stood still, messages may be waiting.
        bool hasStoodStill = now - lastFrameTime > Standstill;
        if (!IsConnectionLost || hasStoodStill)
            silenceDeadline = now + SilenceTimeout;
        lastFrameTime = now;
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
            link.RequestResult(State.Id);
        else
            Leave();
    }
}
