using System.Numerics;

namespace Vantorix.Game;

/// <summary>Finds targets, and damages everything in a circle.</summary>
public partial class PlayerController
{
    const float TargetSearchLength = 12.8f;
    const float TopEdge = 7.2f;
    const float SideEdge = 5;

    static readonly Hit[] getDirHits = new Hit[64];
    static readonly Collider[] BlastBuffer = new Collider[128];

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
        int count = HitScan.All(origin, radius, fromT.Up, TargetSearchLength, getDirHits);
        for (int i = 0; i < count; i++)
        {
            Hit hit = getDirHits[i];
            bool onField = Math.Abs(hit.Point.X) < SideEdge && hit.Point.Y > minY && hit.Point.Y < TopEdge;
            if (onField && hit.Object.Active && HitScan.IsTarget(hit.Object))
                return hit.Object.Transform;
        }
        return null;
    }

    public Transform? getDirLeft() => FindNearestTarget(-1, TopEdge);

    public Transform? getDirRight() => FindNearestTarget(1, TopEdge);

    public void DealDamageInCircle(
        Vector2 center,
        float radius,
        float damage,
        float bossMultPerc,
        DamageType dmgType,
        float bossDmgMult
    )
    {
        int count = HitScan.Around(center, radius, BlastBuffer);
        for (int i = 0; i < count; i++)
            HitScan.TryDamage(BlastBuffer[i].GameObject, damage, dmgType, bossMultPerc, bossDmgMult);
    }
}
