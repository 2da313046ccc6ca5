namespace Vantorix.Game;

// What happens when the player has lost the connection to the room, or the seat in it. While friends wait for a match,
// its code leads them back to the room. During a match, the server keeps the seat for half a minute, and then only
// tells the result. After a match, nobody has to return.
public sealed partial class MatchFlow
{
    const float RetrySeconds = 1;
    const double ReconnectTimeout = 30;
    const int MaxJoinAttempts = (int)(ReconnectTimeout / RetrySeconds);

    /// <summary>Whether the player is looking for friends under the code of their last room.</summary>
    bool isMeetingAgain;
    int joinAttempts;

    // In real seconds since the launch.
    double nextJoinAttempt;
    double meetingDeadline;
    double lastFrameTime;
    double silenceDeadline;

    /// <summary>
    /// Brings friends together again under the code that they know. The first one to arrive opens the room again.
    /// </summary>
    public static void MeetAgainByCode(MatchTerms terms)
    {
        MatchFlow match = EnterWaitingRoom(terms);
        match.isMeetingAgain = true;
        match.Link.Join(terms.RoomCode);
    }

    /// <summary>Called when the server has refused to let the player into the room.</summary>
    void RetryOrLeave()
    {
        bool isOutsideRoom = isMeetingAgain && State == MatchState.None;
        if (isOutsideRoom && TryOtherWayIn())
            return;
        if (!HasOpenStake)
            RoomJoiner.ShowRefusal(Link.Refusal);
        HandleLostSeat();
    }

    /// <summary>
    /// Reacts to the reason why friends could not meet under their code. Returns false if another attempt would be
    /// useless.
    /// </summary>
    bool TryOtherWayIn()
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
    /// Called a second after the connection was lost, and again after each attempt that fails.
    /// </summary>
    void Reconnect()
    {
        if (Outcome != null)
            ReconnectAfterMatch();
        else if (HasOpenStake)
            ReconnectToMatch();
        else
            ReconnectToWaitingRoom();
    }

    /// <summary>
    /// The result can stay open for any length of time. Only a rematch requires the player to be back in time.
    /// </summary>
    void ReconnectAfterMatch()
    {
        if (IsRematchOpen)
        {
            Link.ReturnToSeat();
            return;
        }
        // Without a connection, no message will report that the room has closed. Its code can open it again.
        Link.ClearRoom();
        Changed.Raise();
    }

    /// <summary>
    /// After half a minute, the player need not wait any longer: the stake is settled when the server can be reached
    /// again.
    /// </summary>
    void ReconnectToMatch()
    {
        if (Link.Clock.SecondsSinceLastMessage > ReconnectTimeout)
            LeaveWithoutServer();
        else if (Link.Room != null)
            Link.ReturnToSeat();
        else
            Link.RequestResult(State.Id);
    }

    /// <summary>
    /// Friends expect to find the player under their code. If their room has closed in the meantime, it opens again,
    /// without its simulated players. Strangers cannot be found again.
    /// </summary>
    void ReconnectToWaitingRoom()
    {
        // The first attempt clears the room, so the deadline is set only once.
        bool isFirstAttempt = Link.Room != null;
        if (isFirstAttempt)
            meetingDeadline = Time.SecondsSinceLaunch + ReconnectTimeout;
        if (!CanMeetAgainByCode || IsInvited || Time.SecondsSinceLaunch >= meetingDeadline)
        {
            LeaveWithoutServer();
            return;
        }
        isMeetingAgain = true;
        State = MatchState.None;
        Link.ClearRoom();
        Link.Join(Terms.RoomCode);
    }

    void LeaveWithoutServer()
    {
        ToastManager.Instance.ShowInTurn(Localize("server_no_answer"));
        Leave(isOnPurpose: false);
    }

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
    /// Called when the server has removed the player from the room, usually because it has closed the room.
    /// </summary>
    void HandleRemoval()
    {
        bool wasWaiting = State.Phase == MatchPhase.Gathering && State.PhaseEnd > 0;
        // A clan match waits for one particular opponent, and not as long as others.
        bool hasNobodyJoined = wasWaiting && (SecondsLeft <= 0 || Terms.Kind == MatchKind.PvP1vs1Clan);
        // After such a long wait the player may be looking elsewhere, so show a dialog that stays open.
        if (hasNobodyJoined)
            ConfirmPopup.Instance.Show(Localize("match_room_nobody"), onNo: Leave);
        else
            HandleLostSeat();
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
