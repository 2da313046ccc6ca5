/*
 * Moves an enemy that is already in play: it trades places with a formation neighbour, steps round
 * a ring of slots, or tours its entry points. Each move first stops the current one and registers
 * its successor through TrackMove, so slows, stuns and freezes apply to it. Swaps and ring steps
 * repeat through delayed calls, whereas a tour leg ends by starting the gun.
 */
using System.Collections;

namespace Vantorix.Game;

// Changes of position: with a neighbour, round a ring of slots, or from point to point.
public partial class EnemyFlight
{
    const string RingMoveEvent = "SwappedEnemy";

    /// <summary>
    /// Child index in the formation, where -1 matches no child.
    /// </summary>
    public int LastPartnerIndex = -1;
    public bool IsSwapping;

    public int RingStep;
    public int NextTourPoint = 1;

    /// <summary>
    /// Whether the enemy is attacking, away from its place. A partner that swapped with it would be stranded below the
    /// ship.
    /// </summary>
    bool IsAway => isJumping || Enemy.FormationAttacks is { IsAnyPlanned: true };

    /// <summary>Whether other enemies may swap with this one, which does not swap by itself.</summary>
    bool IsFreeToSwap => !FlightData.ShouldSwapWithNeighbour && !IsSwapping && HasCompletedPath && !IsAway;

    public void SwapWithPartner()
    {
        Transform? formation = Transform.Parent;
        // Set before the pick, so that IsFreeToSwap rejects this enemy when its own index is
        // drawn.
        IsSwapping = true;
        if (formation is null or { ChildCount: <= 1 })
            return;
        EnemyFlight? partner = GameObject.IsActive ? PickPartner(formation) : null;
        if (partner == null)
        {
            IsSwapping = false;
            CallLater(nameof(SwapWithPartner), FlightData.SecondsBetweenSwaps);
            return;
        }
        // Both positions are read before either enemy hops, as each one's target is the other's
        // start.
        Vector2 ownPosition = Transform.LocalPosition;
        Vector2 partnerPosition = partner.Transform.LocalPosition;
        float distance = Vector2.Distance(ownPosition, partnerPosition);
        // Distances above 1.5 count as 2, which caps the hop at about 1.8 seconds; a distance of
        // 1.1 takes 1 second.
        float seconds = (distance > 1.5f ? 2 : distance) / 1.1f;
        Hop(
            partnerPosition,
            seconds,
            () =>
            {
                IsSwapping = false;
                CallLater(nameof(SwapWithPartner), FlightData.SecondsBetweenSwaps);
            }
        );
        partner.Hop(ownPosition, seconds, () => partner.IsSwapping = false);
    }

    void Hop(Vector2 to, float seconds, Action onComplete)
    {
        StopMove();
        TrackMove(Transform.TweenLocalJump(to, 1, 1, seconds).Ease(Ease.OutSine)).OnComplete(onComplete);
    }

    EnemyFlight? PickPartner(Transform formation)
    {
        // Draws can repeat, so a free partner may be missed. The caller then tries again later.
        for (int tries = formation.ChildCount; tries > 0; tries--)
        {
            int index = GameRandom.Range(0, formation.ChildCount);
            if (index == LastPartnerIndex)
                continue;
            if (formation.Child(index).GameObject.Get<EnemyFlight>() is not { IsFreeToSwap: true } partner)
                continue;
            // Reserves the partner at once, so that no other enemy can pick it.
            partner.IsSwapping = true;
            LastPartnerIndex = index;
            return partner;
        }
        return null;
    }

    /// <summary>Shares its position as a slot of the ring, and joins the ring's moves.</summary>
    void JoinRing()
    {
        CurrentBattle.RingSlotPositions[FlightData.OwnRingSlot] = Transform.LocalPosition;
        NamedEvents.AddListener(RingMoveEvent, MoveToNextSlot);
    }

    public void MoveToNextSlot()
    {
        int[] slots = FlightData.RingSlots;
        if (slots.Length == 0)
            return;
        if (CurrentBattle.RingSlotPositions.TryGetValue(slots[RingStep], out Vector2 slot))
        {
            StopMove();
            TrackMove(Transform.TweenLocalPosition(slot, FlightData.RingStepSeconds))
                .OnComplete(() => CallLater(nameof(MoveToNextSlot), 1));
        }
        // The clamp keeps the divisor between 1 and the array length: with 4 slots and a count of
        // 9, the steps run 0, 1, 2, 3, 0.
        RingStep = (RingStep + 1) % Math.Clamp(FlightData.RingSlotCount, 1, slots.Length);
    }

    IEnumerator StartTeleportTour()
    {
        Vector2[] points = FlightData.EntryPoints;
        // Adding the length avoids a negative index: with 4 points, next point 0 gives 3.
        int pointBeforeNext = (NextTourPoint + points.Length - 1) % points.Length;
        Vector2 start = points[pointBeforeNext];
        yield return Wait.Seconds(Math.Max(0, FlightData.EntrySeconds - 1));
        BattleEffects.Spawn("FxEnemyTele", start);
        yield return Wait.Seconds(0.2f);
        Transform.Position = start;
        MoveToNextPoint();
    }

    public void MoveToNextPoint()
    {
        StopMove();
        Vector2[] points = FlightData.EntryPoints;
        Vector2 next = points[NextTourPoint % points.Length];
        // Advances on departure, so the index already names the following point while the enemy
        // flies.
        NextTourPoint = (NextTourPoint + 1) % points.Length;
        TrackMove(Transform.TweenPosition(next, FlightData.TeleporterMoveSeconds).Ease(Ease.Linear))
            .OnComplete(() => TourGun?.StartAttack());
    }
}
