namespace Vantorix.Game;

// What follows a match: a rematch, or a search for other opponents.
public sealed partial class MatchFlow
{
    /// <summary>
    /// Whether the players know the code of the room. They can then meet there again, however their match ended.
    /// </summary>
    bool HasRoomCode => Terms.Kind != MatchKind.PvP1vs1Clan && RoomCodes.Normalise(Terms.RoomCode) != null;

    /// <summary>Whether there are rematches in this kind of match.</summary>
    public bool HasRematches => Terms.Kind is not (MatchKind.Arena or MatchKind.PvP1vs1Clan);

    /// <summary>
    /// Whether the room collects requests for a rematch. A player who is out early can ask before the match has ended.
    /// </summary>
    bool IsRematchOpen =>
        Link.Room != null
        && SecondsLeft > 0
        && (
            State.Phase == MatchPhase.Flying
            || (State.Phase == MatchPhase.Over && (HasRoomCode || State.EndReason != MatchEnd.CalledOff))
        );

    /// <summary>
    /// Whether the clan tour has ended. Another match would still cost energy, but a win would count for no clan.
    /// </summary>
    bool IsClanTourOver => Terms.Kind == MatchKind.PvP1vs1ClanTour && !ClanTourScreen.IsTourRunning;

    /// <summary>
    /// Whether the players can meet again by code. Strangers who accepted an open invitation do not know the code, so
    /// nobody would come.
    /// </summary>
    bool CanMeetAgainByCode => HasRoomCode && Terms.Kind != MatchKind.PvP1vs1Chat;

    /// <summary>
    /// Whether the player can ask for a rematch: as long as the others are still there and the player has not asked
    /// yet.
    /// </summary>
    public bool CanRequestRematch
    {
        get
        {
            if (!HasRematches || IsClanTourOver || Outcome == null)
                return false;
            if (Link.Room == null)
                return CanMeetAgainByCode;
            return IsRematchOpen && Me is { WantsRematch: false };
        }
    }

    /// <summary>Whether the player on this seat wants a rematch and waits for the answers of the others.</summary>
    public bool IsWaitingForOthers(MatchSeat seat) => seat.WantsRematch && IsRematchOpen;

    /// <summary>Whether the given player is still in the room of the last match and can be asked there.</summary>
    public bool CanAskPlayerForRematch(string playerId) =>
        CanRequestRematch && IsRematchOpen && Players.Seats.Any(seat => seat.Id == playerId && seat.IsConnected);

    public void RequestRematch()
    {
        if (!CanRequestRematch)
        {
            ExplainNoRematch();
            return;
        }
        // The server only checks players who enter a room, and these are already in one.
        if (ClosedFeatures.NotifyIfClosed(ClosableFeatures.pvp) || !MatchGate.CheckCanPlay(Terms))
            return;
        if (!IsRematchOpen)
        {
            MeetAgainByCode(Terms);
            return;
        }
        // The last match has changed the data on the card.
        Link.SetOwnValue(MatchCard.Key, OwnCard);
        Link.SetOwnValue(MatchValueKeys.Rematch, State.Id);
    }

    /// <summary>Shows why no rematch is possible. A player who has already asked sees the wait instead.</summary>
    void ExplainNoRematch()
    {
        if (IsClanTourOver)
        {
            ToastManager.Instance.Show(Localize("event_over"));
            return;
        }
        if (Me is { } me && IsWaitingForOthers(me))
            return;
        IEnumerable<MatchSeat> others = Players.Seats.Where(static seat => !seat.IsMe);
        // Players who have left come first.
        if (others.OrderBy(static seat => seat.IsConnected).FirstOrDefault() is { } opponent)
            ToastManager.Instance.Show(Localize("match_invitation_Gone", Text.Escape(opponent.Card.Name)));
    }

    /// <summary>
    /// Searches for other opponents. If the arena run or the clan tour is over, returns to its screen instead. Does
    /// nothing for a room with a code, because it can only be found by that code.
    /// </summary>
    public void ContinueAfterResult()
    {
        if (Terms.Kind == MatchKind.Arena)
            ContinueArenaRun();
        else if (IsClanTourOver)
            Leave();
        else if (Terms.RoomCode == "" && MatchGate.CheckCanPlay(Terms))
            MatchGate.StartIfAllowed(() => SearchOpponents(Terms));
    }

    void ContinueArenaRun()
    {
        if (ArenaRun.State == ArenaState.InProgress)
        {
            MatchGate.StartIfAllowed(static () => SearchOpponents(ArenaRun.NextMatchTerms));
            return;
        }
        ArenaScreen.ShouldClaimOnStart = true;
        Leave();
    }
}
