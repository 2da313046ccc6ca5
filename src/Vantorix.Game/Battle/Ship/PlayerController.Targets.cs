using System.Numerics;

namespace Vantorix.Game;

/// <summary>Looking for targets, and damage to all in a circle.</summary>
public partial class PlayerController
{
    const float SweepLength = 12.8f, TopEdge = 7.2f, SideEdge = 5;

    static readonly Hit[] getDirHits = new Hit[64];
    static readonly Collider[] InBlast = new Collider[128];

    /// <summary>What weapons aim at and blasts strike.</summary>
    public int maskCheck = Layers.Mask("Enemy", "Wall");

    /// <summary>
    /// The first live enemy or rock along a broad sweep ahead; -1 looks a lane further left, 1 further right.
    /// </summary>
    public Transform? FindNearestTarget(int dir, float radius, bool prioCenter = false, Transform? fromT = null, float minY = -TopEdge)
    {
        fromT ??= Transform;
        Vector2 origin = fromT.Position + new Vector2(Math.Sign(dir), 0);
        int count = Physics.CircleCastAll(origin, radius, fromT.Up, SweepLength, getDirHits, maskCheck);
        for (int i = 0; i < count; i++)
        {
            Hit hit = getDirHits[i];
            bool onField = Math.Abs(hit.Point.X) < SideEdge && hit.Point.Y > minY && hit.Point.Y < TopEdge;
            if (onField && hit.Object.Active && IsLiveTarget(hit.Object))
                return hit.Object.Transform;
        }
        return null;
    }

    static bool IsLiveTarget(GameObject thing) => thing.GetInParent<Enemy>() is { hp: > 0 } || thing.Get<Stone>() is { hp: > 0 };

    public Transform? getDirLeft() => FindNearestTarget(-1, TopEdge);

    public Transform? getDirRight() => FindNearestTarget(1, TopEdge);

    public void DealDamageInCircle(Vector2 center, float radius, float damage, float bossMultPerc, DamageType dmgType, float bossDmgMult)
    {
        int count = Physics.OverlapCircle(center, radius, InBlast, maskCheck);
        for (int i = 0; i < count; i++)
        {
            GameObject struck = InBlast[i].GameObject;
            if (struck.Get<Enemy>() is { } enemy)
                enemy.TakeDamageByLazer(damage, bossMultPerc, dmgType, bossDmgMult);
            else
                struck.Get<Stone>()?.TakeDamageByLaser(damage, dmgType);
        }
    }
}
