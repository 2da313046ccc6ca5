/*
 * Moves a bullet in jumps instead of flight. HitInstantly takes the first position from the shot's
 * circle cast, then lets GetClosestTargetInAngle choose a target for each ricochet and casts
 * towards it. The colliders already hit are left out of both the search and the cast, so the chain
 * moves on to new ones.
 */
using System.Collections;

namespace Vantorix.Game;

public partial class SkarvelBullet
{
    /// <summary>Number of ricochets left after an instant hit.</summary>
    public int ricochets;

    /// <summary>Maximum angle in degrees between the bullet's direction and the next target.</summary>
    public float ricochetAngle = 30;
    public bool ricochetUpwardOnly = true;

    /// <summary>Moves the bullet straight to what it hits, and then to the target of each ricochet.</summary>
    internal IEnumerator HitInstantly(SkarvelBaseShot shot)
    {
        yield return null;
        List<Collider> hitTargets = [];
        Transform.Position = shot.GetInstantHitPos(out Collider? target);
        if (target != null)
            hitTargets.Add(target);
        while (ricochets > 0)
        {
            yield return null;
            yield return null;
            Transform? next = GetClosestTargetInAngle(ricochetAngle, TargetDistance, hitTargets, ricochetUpwardOnly);
            if (next == null)
            {
                ricochets = 0;
                break;
            }
            ricochets--;
            Vector2 from = Transform.Position;
            Vector2 direction = Vector2.Normalize(next.Position - from);
            // The cast may meet another collider on the way to the chosen one, and then that one
            // counts as hit. A miss leaves the bullet at the end of the range and ends the chain.
            Transform.Position = shot.GetInstantHitPos(from, direction, out target, hitTargets);
            if (target != null)
                hitTargets.Add(target);
            else
                ricochets = 0;
        }
    }

    public Transform? GetClosestTargetInAngle(float angle, float range, List<Collider>? ignoredTargets, bool upOnly)
    {
        // Centres the search on straight up, and the bullet keeps this rotation afterwards.
        if (upOnly)
            Transform.Rotation = 0;
        MGUtils.GetCollidersInAngle(Transform, range, angle, targetLayer, ignoredTargets, into: Candidates);
        Transform? closest = null;
        float closestDistance = float.MaxValue;
        foreach (Collider candidate in Candidates)
        {
            // Squared distances are enough to compare: 3 and 4 units become 9 and 16. On a tie the
            // earlier candidate stays.
            float distance = Vector2.DistanceSquared(candidate.Transform.Position, Transform.Position);
            if (distance < closestDistance)
            {
                closestDistance = distance;
                closest = candidate.Transform;
            }
        }
        return closest;
    }
}
