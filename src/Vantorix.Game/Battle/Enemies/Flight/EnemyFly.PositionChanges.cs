/*
 * Moves an enemy by trading places with a neighbour, stepping round a shared ring of slots, or
 * touring a list of points. Each move kills the running one and registers its tween through Track,
 * so that slow effects, stuns and freezes apply to it. Swaps and ring steps schedule their own
 * repeats with Invoke, whereas the tour goes on when EnemyGunCtr.Next calls MoveTele. StartFly
 * resets the indices and the swapping flag.
 */
using System.Collections;

namespace Vantorix.Game;

// Changes of position: with a neighbour, round a ring of slots, or from point to point.
public partial class EnemyFly
{
    const string SwappedEnemy = "SwappedEnemy";

    public int lastIndexSwapped = -1;
    public bool swapping;

    /// <summary>
    /// Index into Flight.pathsPointSwap, not the slot's own key.
    /// </summary>
    public int currentSwap;
    public int nextPosition = 1;

    public void Swapping()
    {
        Transform? formation = Transform.Parent;
        swapping = true;
        // With no neighbour to trade with, no further try is scheduled.
        if (formation is null or { ChildCount: <= 1 })
            return;
        EnemyFly? partner = GameObject.Active ? PickPartner(formation) : null;
        if (partner == null)
        {
            swapping = false;
            Invoke(nameof(Swapping), Flight.nextSwap);
            return;
        }
        Vector2 ownPosition = Transform.LocalPosition;
        Vector2 partnerPosition = partner.Transform.LocalPosition;
        float distance = Vector2.Distance(ownPosition, partnerPosition);
        // A distance of 1.1 takes 1 second, but 3 and 6 both take about 1.8, because beyond 1.5
        // the time is fixed.
        float seconds = (distance > 1.5f ? 2 : distance) / 1.1f;
        Hop(
            partnerPosition,
            seconds,
            () =>
            {
                swapping = false;
                Invoke(nameof(Swapping), Flight.nextSwap);
            }
        );
        // The partner only clears its flag, since the enemy that started the swap schedules the
        // next one.
        partner.Hop(ownPosition, seconds, () => partner.swapping = false);
    }

    void Hop(Vector2 to, float seconds, Action onComplete)
    {
        KillMove();
        Track(Transform.TweenLocalJump(to, 1, 1, seconds).Ease(Ease.OutSine)).OnComplete(onComplete);
    }

    /// <summary>
    /// Whether the enemy is attacking, away from its place. A partner that swapped with it would be stranded below the
    /// ship.
    /// </summary>
    bool IsAway => isJumping || enemy.isFlyAttack || enemy.isFast || enemy.isTeleAttack;

    EnemyFly? PickPartner(Transform formation)
    {
        // Draws at random, so the tries can run out although a partner exists; Swapping then tries
        // again after nextSwap seconds.
        for (int tries = formation.ChildCount; tries > 0; tries--)
        {
            int index = Rng.Range(0, formation.ChildCount);
            if (index == lastIndexSwapped)
                continue;
            EnemyFly? partner = formation.Child(index).GameObject.Get<EnemyFly>();
            if (partner is not { Flight.isSwapped: false, swapping: false, doneFly: true, IsAway: false })
                continue;
            // Reserves the partner at once, so that no other swapper picks it.
            partner.swapping = true;
            lastIndexSwapped = index;
            return partner;
        }
        return null;
    }

    /// <summary>Shares its position as a slot of the ring, and joins the ring's moves.</summary>
    void JoinRing()
    {
        GAMESTATE.listSwapEnemy[Flight.idSwap] = Transform.LocalPosition;
        // OnDisable removes this listener.
        EventManager.AddListener(SwappedEnemy, DoSwapEnemy);
    }

    public void DoSwapEnemy()
    {
        int[] slots = Flight.pathsPointSwap;
        if (slots.Length == 0)
            return;
        // If no enemy has shared this slot, there is no move and no repeat, but the step still
        // advances.
        if (GAMESTATE.listSwapEnemy.TryGetValue(slots[currentSwap], out Vector2 slot))
        {
            KillMove();
            Track(Transform.TweenLocalPosition(slot, Flight.durationSwap))
                .OnComplete(() => Invoke(nameof(DoSwapEnemy), 1));
        }
        // The clamp keeps the index inside the array and the divisor above zero: with 4 slots, a
        // total of 6 counts as 4, and 0 as 1.
        currentSwap = (currentSwap + 1) % Math.Clamp(Flight.totalPointSwap, 1, slots.Length);
    }

    IEnumerator StartTeleportTour()
    {
        Vector2[] points = Flight.paths;
        // The point before nextPosition, wrapped round: with 3 points and nextPosition 1, (1 + 3 -
        // 1) % 3 gives point 0. The list must not be empty.
        Vector2 first = points[(nextPosition + points.Length - 1) % points.Length];
        yield return Wait.Seconds(Math.Max(0, Flight.durationMove - 1));
        BattleEffects.Spawn("FxEnemyTele", first);
        yield return Wait.Seconds(0.2f);
        Transform.Position = first;
        MoveTele();
    }

    public void MoveTele()
    {
        KillMove();
        Vector2[] points = Flight.paths;
        Vector2 next = points[nextPosition % points.Length];
        nextPosition = (nextPosition + 1) % points.Length;
        Track(Transform.TweenPosition(next, Flight.durationMoveTele).Ease(Ease.Linear))
            .OnComplete(() => enemyGunCtr?.SetAnim(1));
    }
}
