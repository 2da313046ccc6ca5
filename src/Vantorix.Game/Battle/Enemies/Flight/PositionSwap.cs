namespace Vantorix.Game;

/// <summary>Swaps places with another enemy of the formation, again and again.</summary>
public sealed class PositionSwap(EnemyFlight flight) : FlightMove(flight)
{
    /// <summary>Whether the enemy is changing places, or must not do so.</summary>
    public bool IsRunning;

    int lastPartnerIndex = -1;

    /// <summary>
    /// Whether other enemies may swap with this one, which does not swap by itself. An attacking enemy is away from its
    /// place, so that its partner would be stranded below the ship.
    /// </summary>
    bool IsFree =>
        !Data.ShouldSwapWithNeighbour
        && !IsRunning
        && Flight is { HasCompletedPath: true, Jump.IsRunning: false }
        && Flight.Enemy.FormationAttacks is not { IsAnyPlanned: true };

    internal void Reset()
    {
        IsRunning = false;
        lastPartnerIndex = -1;
    }

    public override void Start()
    {
        Transform? formation = Transform.Parent;
        IsRunning = true;
        if (formation is null or { ChildCount: <= 1 })
            return;
        EnemyFlight? partner = Flight.GameObject.IsActive ? PickPartner(formation) : null;
        if (partner == null)
        {
            IsRunning = false;
            StartLater(Data.SecondsBetweenSwaps);
            return;
        }
        Vector2 ownPosition = Transform.LocalPosition;
        Vector2 partnerPosition = partner.Transform.LocalPosition;
        float distance = Vector2.Distance(ownPosition, partnerPosition);
        float seconds = (distance > 1.5f ? 2 : distance) / 1.1f;
        HopTo(
            partnerPosition,
            seconds,
            () =>
            {
                IsRunning = false;
                StartLater(Data.SecondsBetweenSwaps);
            }
        );
        partner.Swap.HopTo(ownPosition, seconds, () => partner.Swap.IsRunning = false);
    }

    void HopTo(Vector2 place, float seconds, Action onComplete)
    {
        Flight.StopMove();
        Flight.TrackMove(Transform.TweenLocalJump(place, 1, 1, seconds).Ease(Ease.OutSine)).OnComplete(onComplete);
    }

    EnemyFlight? PickPartner(Transform formation)
    {
        for (int tries = formation.ChildCount; tries > 0; tries--)
        {
            int index = GameRandom.Range(0, formation.ChildCount);
            if (index == lastPartnerIndex)
                continue;
            if (formation.GetChild(index).GameObject.Get<EnemyFlight>() is not { Swap.IsFree: true } partner)
                continue;
            partner.Swap.IsRunning = true;
            lastPartnerIndex = index;
            return partner;
        }
        return null;
    }
}
