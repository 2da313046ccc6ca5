using System.Numerics;

namespace Vantorix.Game;

/// <summary>Finds targets, and damages everything in a circle.</summary>
public partial class PlayerController
{
    const float TargetSearchLength = 12.8f;
    const float TopEdge = 7.2f;
    const float SideEdge = 5;

    static readonly CastHit[] TargetHits = new CastHit[64];
    static readonly Collider[] CircleColliders = new Collider[128];

    /// <summary>Returns the first enemy or rock in a wide sweep ahead; null if there is none.</summary>
    /// <param name="side">-1 looks further left, and 1 further right.</param>
    /// <param name="seeker">Object from which the sweep starts, in its direction; null for the ship.</param>
    public Transform? FindNearestTarget(int side, float radius, Transform? seeker = null, float minY = -TopEdge)
    {
        seeker ??= Transform;
        Vector2 origin = seeker.Position + new Vector2(Math.Sign(side), 0);
        int count = ShotTargets.FindAll(origin, radius, seeker.Up, TargetSearchLength, TargetHits);
        for (int i = 0; i < count; i++)
        {
            CastHit hit = TargetHits[i];
            bool isOnField = Math.Abs(hit.Point.X) < SideEdge && hit.Point.Y > minY && hit.Point.Y < TopEdge;
            if (isOnField && hit.Object.IsActive && ShotTargets.IsTarget(hit.Object))
                return hit.Object.Transform;
        }
        return null;
    }

    public Transform? FindTargetOnLeft() => FindNearestTarget(-1, TopEdge);

    public Transform? FindTargetOnRight() => FindNearestTarget(1, TopEdge);

    /// <summary>Damages all enemies and rocks in a circle.</summary>
    /// <param name="bossHealthPercent">
    /// Percentage of its health that a boss loses instead; 0 for the ordinary damage.
    /// </param>
    public void DealDamageInCircle(
        Vector2 center,
        float radius,
        float damage,
        float bossHealthPercent,
        DamageType damageType,
        float bossDamageFactor
    )
    {
        int count = ShotTargets.FindAround(center, radius, CircleColliders);
        for (int i = 0; i < count; i++)
            ShotTargets.TryDamage(
                CircleColliders[i].GameObject,
                damage,
                damageType,
                bossHealthPercent,
                bossDamageFactor
            );
    }
}
