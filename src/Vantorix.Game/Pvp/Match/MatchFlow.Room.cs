namespace Vantorix.Game;

// How the match follows the room: the server decides about its phases, and this client does what belongs to each.
public sealed partial class MatchFlow
{
    /// <summary>Whether the stake has been taken and the match is not decided yet.</summary>
    bool HasOpenStake => State.Phase is MatchPhase.Loading or MatchPhase.Flying;

    /// <summary>Whether the battle has started. It may be over by now.</summary>
    bool HasBattleStarted =>
        State.Phase == MatchPhase.Flying || State is { Phase: MatchPhase.Over, EndReason: not MatchEnd.CalledOff };

    /// <param name="player">The player who has sent the values; null if they are the room's own.</param>
    void HandleNewValues(RoomPlayer? player)
    {
        if (player != null && State.Phase == MatchPhase.Flying && Players.Contains(player.Number))
        {
            Players.UpdateProgress(player);
            Changed.Raise();
        }
        else
            UpdateFromRoom();
    }

    /// <summary>
    /// Updates everything from the state of the room. Receiving the same message twice changes nothing.
    /// </summary>
    void UpdateFromRoom()
    {
        if (Link.Room is not { } room)
            return;
        MatchState previous = State;
        MatchState received = RoomLink.ReadValue<MatchState>(room.Values, MatchState.Key) ?? previous;
        // The server has restarted, and a friend has opened the room again. Nobody may get into another match without
        // asking for one.
        bool isOtherMatch = HasOpenStake && received.Id != previous.Id;
        if (isOtherMatch)
        {
            Link.Leave();
            return;
        }
        State = received;
        Terms = RoomLink.ReadValue<MatchTerms>(room.Values, MatchTerms.Key) ?? Terms;
        CurrentBattle.IsSuperLeagueMatch = Terms.IsSuperLeague;
        UpdatePlayers(isWaiting: previous.Phase < MatchPhase.Loading && State.Phase < MatchPhase.Loading);
        PrepareBattle(room);
        // The match began before this game was restarted. OpenMatches will request its result.
        bool hasMissedBattle = HasBattleStarted && !Battle.IsLoadedOrLoading;
        if (hasMissedBattle)
        {
            Leave(isOnPurpose: false);
            return;
        }
        // Exits count only from the start of the battle. Before that, an older server still sends those from the last
        // match.
        bool isOut = State.Phase >= MatchPhase.Flying && Me?.Exit != null;
        if (isOut)
            EndMatch(MatchOutcome.Lost);
        if (previous.Id != State.Id || previous.Phase != State.Phase)
            BeginPhase();
        Changed.Raise();
    }

    /// <summary>
    /// Updates the seats, and tells the player if his friend has left a room for two. Nothing is announced in rooms for
    /// four, because simulated players leave them to make room for friends.
    /// </summary>
    /// <param name="isWaiting">Whether the players are still waiting for the match.</param>
    void UpdatePlayers(bool isWaiting)
    {
        bool isRoomForTwo = HasRoomCode && Terms.Format.PlayerCount == 2;
        MatchSeat? friend = isWaiting && isRoomForTwo ? Players.Seats.FirstOrDefault(static seat => !seat.IsMe) : null;
        Players.UpdateSeats();
        if (friend != null && friend.Card.Name != "" && !Players.Contains(friend.Number))
            ToastManager.Instance.ShowInTurn(Localize("match_invitation_Gone", Text.Escape(friend.Card.Name)));
    }

    void PrepareBattle(RoomState room)
    {
        Battle.CreateLevelIfChosen(room);
        if (State.Phase == MatchPhase.Loading)
            Battle.Load(room);
    }

    void BeginPhase()
    {
        switch (State.Phase)
        {
            case MatchPhase.Gathering or MatchPhase.CountingDown when Scenes.ActiveName != RoomScene && Outcome != null:
                // A rematch follows, so return from the result to the waiting room.
                Outcome = null;
                hasLostSeat = false;
                ClosePopupsAndLoad(RoomScene);
                break;
            case MatchPhase.Flying:
                if (IsInvited)
                    AnalyticsManager.Instance.ReportMatchJoinedFromChat(Terms.Stake);
                IsInvited = false;
                Battle.Start();
                break;
            case MatchPhase.Over:
                EndMatch(OwnOutcome);
                break;
        }
    }
}
