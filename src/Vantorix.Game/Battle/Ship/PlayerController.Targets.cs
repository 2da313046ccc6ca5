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

    /// <summary>
    /// Returns the first live enemy or rock in a wide sweep ahead. A direction of -1 looks further left, 1 further
    /// right.
    /// </summary>
    public Transform? FindNearestTarget(
        int side,
        float radius,
        bool prioCenter = false,
        Transform? fromT = null,
        float minY = -TopEdge
    )
    {
        fromT ??= Transform;
        Vector2 origin = fromT.Position + new Vector2(Math.Sign(side), 0);
        int count = HitScan.FindAll(origin, radius, fromT.Up, TargetSearchLength, TargetHits);
        for (int i = 0; i < count; i++)
        {
            CastHit hit = TargetHits[i];
            bool onField = Math.Abs(hit.Point.X) < SideEdge && hit.Point.Y > minY && hit.Point.Y < TopEdge;
            if (onField && hit.Object.Active && HitScan.IsTarget(hit.Object))
                return hit.Object.Transform;
        }
        return null;
    }

    public Transform? FindTargetOnLeft() => FindNearestTarget(-1, TopEdge);

    public Transform? FindTargetOnRight() => FindNearestTarget(1, TopEdge);

    public void DealDamageInCircle(
        Vector2 center,
        float radius,
        float damage,
        float bossMultPerc,
        DamageType dmgType,
        float bossDmgMult
    )
    {
        int count = HitScan.FindAround(center, radius, CircleColliders);
        for (int i = 0; i < count; i++)
            HitScan.TryDamage(CircleColliders[i].GameObject, damage, dmgType, bossMultPerc, bossDmgMult);
    }
}
