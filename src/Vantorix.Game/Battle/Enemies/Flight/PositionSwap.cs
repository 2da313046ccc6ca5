namespace Vantorix.Game;

/// <summary>
/// Swaps places with another enemy of the formation, again and again. The partner is one that does not swap by itself.
/// </summary>
public sealed class PositionSwap(EnemyFlight flight) : FlightMove(flight)
{
    /// <summary>Speed of a short hop, in units per second.</summary>
    const float HopSpeed = 1.1f;

    /// <summary>All hops that are longer than this take the same time.</summary>
    const float LongHopDistance = 1.5f;
    const float LongHopSeconds = 2 / HopSpeed;

    /// <summary>Whether no other enemy may swap places with this one.</summary>
    public bool ShouldStayInPlace;

    /// <summary>Whether the enemy is looking for a partner or changing places.</summary>
    bool isRunning;
    int lastPartnerIndex = -1;

    /// <summary>
    /// Whether other enemies may swap with this one. An attacking enemy is away from its place, so that its partner
    /// would be stranded below the ship.
    /// </summary>
    bool IsAvailable =>
        !Data.ShouldSwapWithNeighbour
        && !ShouldStayInPlace
        && !isRunning
        && Flight is { HasCompletedPath: true, Jump.IsRunning: false }
        && Flight.Enemy.FormationAttacks is not { IsAnyPlanned: true };

    internal void Reset()
    {
        ShouldStayInPlace = false;
        isRunning = false;
        lastPartnerIndex = -1;
    }

    public override void Start()
    {
        // The only enemy in a formation will not find a partner later either.
        if (Transform.Parent is not { ChildCount: > 1 } formation)
            return;
        isRunning = true;
        if (Flight.GameObject.IsActive && PickPartner(formation) is { } partner)
            SwapWith(partner.Swap);
        else
            WaitForNextSwap();
    }

    EnemyFlight? PickPartner(Transform formation)
    {
        for (int tries = formation.ChildCount; tries > 0; tries--)
        {
            int index = GameRandom.Range(0, formation.ChildCount);
            if (index == lastPartnerIndex)
                continue;
            if (formation.GetChild(index).GameObject.Get<EnemyFlight>() is not { Swap.IsAvailable: true } partner)
                continue;
            lastPartnerIndex = index;
            return partner;
        }
        return null;
    }

    void SwapWith(PositionSwap partner)
    {
        partner.isRunning = true;
        Vector2 ownPlace = Transform.LocalPosition;
        Vector2 partnerPlace = partner.Transform.LocalPosition;
        float distance = Vector2.Distance(ownPlace, partnerPlace);
        float seconds = distance > LongHopDistance ? LongHopSeconds : distance / HopSpeed;
        HopTo(partnerPlace, seconds, WaitForNextSwap);
        partner.HopTo(ownPlace, seconds, () => partner.isRunning = false);
    }

    void HopTo(Vector2 place, float seconds, Action onComplete)
    {
        Flight.StopMove();
        Flight.TrackMove(Transform.TweenLocalJump(place, 1, 1, seconds).Ease(Ease.OutSine)).OnComplete(onComplete);
    }

    void WaitForNextSwap()
    {
        isRunning = false;
        StartLater(Data.SecondsBetweenSwaps);
    }
}
