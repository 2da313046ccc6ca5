namespace Vantorix.Game;

// After a match: another one, with the same players or with others.
public sealed partial class MatchFlow
{
    /// <summary>Friends know a code, and may meet there again whatever became of their match.</summary>
    bool HasCode => Terms.kind != PVPType.PvP1vs1Clan && RoomCodes.Read(Terms.code) != null;

    /// <summary>The room asks its players who wants another flight. Whoever is out before the end may say so at once.</summary>
    bool IsAsked => link.Room != null && Left > 0 && (State.phase == MatchPhase.Flying || (State.phase == MatchPhase.Over && (HasCode || State.end != MatchEnd.CalledOff)));

    /// <summary>Whoever went on would pay for a win that counts for no clan.</summary>
    bool IsTourOver => Terms.kind == PVPType.PVP1vs1ClanTour && !ClanTourManager.IsOn;

    /// <summary>Strangers whom an open call has brought together know no code: whoever opened its room again would wait there in vain.</summary>
    bool MayMeet => HasCode && Terms.kind != PVPType.PvP1vs1Chat;

    /// <summary>Another flight with the same players, as long as they are there and nobody has said so yet.</summary>
    public bool MayWishAgain => Terms.kind is not (PVPType.PVPArena or PVPType.PvP1vs1Clan) && !IsTourOver && Outcome != null && (link.Room == null ? MayMeet : IsAsked && Me is { WantsAgain: false });

    /// <summary>Who has said yes waits for the others, as long as they may still say so too.</summary>
    public bool IsWaitingForOthers(MatchSeat seat) => seat.WantsAgain && IsAsked;

    /// <summary>He sits at the last match still, and can be asked there.</summary>
    public bool MayAskAgain(string player) => MayWishAgain && IsAsked && Seats.Any(seat => seat.Id == player && seat.IsHere);

    public void WishAgain()
    {
        if (!MayWishAgain)
        {
            TellWhyNot();
            return;
        }
        // The server stops nobody who sits in a room already.
        if (Closed.Tell(BFlag.pvp) || !MatchGate.MayFly(Terms))
            return;
        if (!IsAsked)
        {
            Meet(Terms);
            return;
        }
        // The last match has changed it.
        link.ChangeSelf(MatchCard.Key, OwnCard);
        link.ChangeSelf(MatchWords.Again, State.id);
    }

    /// <summary>Whoever has said yes already sees that he waits.</summary>
    void TellWhyNot()
    {
        if (IsTourOver)
            ToastManager.instance.Show(Say("event_over"));
        else if (Seats.Where(static seat => !seat.IsMe).OrderBy(static seat => seat.IsHere).FirstOrDefault() is { } other && !(Me is { } me && IsWaitingForOthers(me)))
            ToastManager.instance.Show(Say("duel_Gone", Text.Escape(other.Card.name)));
    }

    /// <summary>Against others, with one tap. A room by code is only found by its code.</summary>
    public void SearchAnother()
    {
        if (IsTourOver || (Terms.kind == PVPType.PVPArena && ArenaRun.State != ArenaState.InProgress))
        {
            ArenaHome.isClaiming = Terms.kind == PVPType.PVPArena;
            Leave();
        }
        else if (Terms.kind == PVPType.PVPArena)
            MatchGate.Enter(static () => Search(ArenaRun.Terms));
        else if (Terms.code == "" && MatchGate.MayFly(Terms))
            MatchGate.Enter(() => Search(Terms));
    }
}
