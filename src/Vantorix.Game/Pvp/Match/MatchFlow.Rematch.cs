namespace Vantorix.Game;

// What follows a match: a rematch, or a search for other opponents.
public sealed partial class MatchFlow
{
    /// <summary>
    /// Whether the players know the code of the room. They can then meet there again, however their match ended.
    /// </summary>
    bool HasCode => Terms.kind != PVPType.PvP1vs1Clan && RoomCodes.Read(Terms.code) != null;

    /// <summary>
    /// Whether the room collects requests for a rematch. A player who is out early can ask before the match has ended.
    /// </summary>
    bool IsRematchOpen =>
        link.Room != null
        && Left > 0
        && (
            State.phase == MatchPhase.Flying
            || (State.phase == MatchPhase.Over && (HasCode || State.end != MatchEnd.CalledOff))
        );

    /// <summary>
    /// Whether the clan tour has ended. Another match would still cost energy, but a win would count for no clan.
    /// </summary>
    bool IsTourOver => Terms.kind == PVPType.PVP1vs1ClanTour && !ClanTourManager.IsOn;

    /// <summary>
    /// Whether the players can meet again by code. Strangers who accepted an open invitation do not know the code, so
    /// nobody would come.
    /// </summary>
    bool CanMeetAgain => HasCode && Terms.kind != PVPType.PvP1vs1Chat;

    /// <summary>
    /// Whether the player can ask for a rematch: as long as the others are still there and the player has not asked
    /// yet.
    /// </summary>
    public bool CanRequestRematch =>
        Terms.kind is not (PVPType.PVPArena or PVPType.PvP1vs1Clan)
        && !IsTourOver
        && Outcome != null
        && (link.Room == null ? CanMeetAgain : IsRematchOpen && Me is { WantsAgain: false });

    /// <summary>Whether this player wants a rematch and waits for the answers of the others.</summary>
    public bool IsWaitingForOthers(MatchSeat seat) => seat.WantsAgain && IsRematchOpen;

    /// <summary>Whether the given player is still in the room of the last match and can be asked there.</summary>
    public bool CanAskForRematch(string player) =>
        CanRequestRematch && IsRematchOpen && Seats.Any(seat => seat.Id == player && seat.IsHere);

    public void RequestRematch()
    {
        if (!CanRequestRematch)
        {
            ExplainNoRematch();
            return;
        }
        // The server only checks players who enter a room, and these are already in one.
        if (ClosedFeatures.CheckAndNotify(BFlag.pvp) || !MatchGate.CanPlay(Terms))
            return;
        if (!IsRematchOpen)
        {
            RejoinByCode(Terms);
            return;
        }
        // The last match has changed the data on the card.
        link.ChangeSelf(MatchCard.Key, OwnCard);
        link.ChangeSelf(MatchWords.Again, State.id);
    }

    /// <summary>Shows why no rematch is possible. A player who has already asked sees the wait instead.</summary>
    void ExplainNoRematch()
    {
        if (IsTourOver)
        {
            ToastManager.instance.Show(Localize("event_over"));
            return;
        }
        if (Me is { } me && IsWaitingForOthers(me))
            return;
        IEnumerable<MatchSeat> others = Seats.Where(static seat => !seat.IsMe);
        // Players who have left come first.
        if (others.OrderBy(static seat => seat.IsHere).FirstOrDefault() is { } opponent)
            ToastManager.instance.Show(Localize("duel_Gone", Text.Escape(opponent.Card.name)));
    }

    /// <summary>
    /// Searches for other opponents. Does nothing for a room with a code, because it can only be found by that code.
    /// </summary>
    public void SearchAnother()
    {
        bool isArena = Terms.kind == PVPType.PVPArena;
        if (IsTourOver || (isArena && ArenaRun.State != ArenaState.InProgress))
        {
            ArenaHome.claimsOnStart = isArena;
            Leave();
        }
        else if (isArena)
            MatchGate.Enter(static () => Search(ArenaRun.Terms));
        else if (Terms.code == "" && MatchGate.CanPlay(Terms))
            MatchGate.Enter(() => Search(Terms));
    }
}
