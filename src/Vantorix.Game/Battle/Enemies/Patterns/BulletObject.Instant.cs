using System.Collections;

namespace Vantorix.Game;

// Bullets that hit at once, and may ricochet to other targets.
public partial class BulletObject
{
    /// <summary>Number of ricochets left after an instant hit.</summary>
    public int RicochetsLeft;

    /// <summary>Maximum angle in degrees between the bullet's direction and the next target.</summary>
    public float MaxRicochetAngle = 30;
    public bool CanOnlyRicochetUp = true;

    /// <summary>Moves the bullet straight to what it hits, and then to the target of each ricochet.</summary>
    internal IEnumerator HitInstantly(BaseShot shot)
    {
        yield return null;
        List<Collider> hitTargets = [];
        Transform.Position = shot.FindInstantHit(out Collider? target);
        if (target != null)
            hitTargets.Add(target);
        while (RicochetsLeft > 0)
        {
            // Shows the bullet at its last target for two frames.
            yield return null;
            yield return null;
            Transform? next = GetClosestTargetInAngle(MaxRicochetAngle, TargetDistance, hitTargets, CanOnlyRicochetUp);
            if (next == null)
            {
                RicochetsLeft = 0;
                yield break;
            }
            RicochetsLeft--;
            Vector2 from = Transform.Position;
            Vector2 direction = Vector2.Normalize(next.Position - from);
            Transform.Position = shot.FindInstantHit(from, direction, out target, hitTargets);
            if (target != null)
                hitTargets.Add(target);
            else
                RicochetsLeft = 0;
        }
    }

    public Transform? GetClosestTargetInAngle(float angle, float range, List<Collider>? ignoredTargets, bool upOnly)
    {
        if (upOnly)
            Transform.Rotation = 0;
        GameUtilities.FindTargetsInAngle(Transform, range, angle, TargetLayerMask, ignoredTargets, into: Candidates);
        Transform? closest = null;
        float closestDistance = float.MaxValue;
        foreach (Collider candidate in Candidates)
        {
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
