namespace Vantorix.Game;

public abstract partial class SkarvelBaseShot
{
    const float InstantReach = 20;
    static readonly Hit[] Hits = new Hit[64];

    /// <summary>
    /// Above 0, bullets do not fly, but appear at once where a circle of this radius first hits something.
    /// </summary>
    public float _InstantBulletRadius;
    public int enemyLayer;

    public Vector2 GetInstantHitPos(out Collider? target) =>
        GetInstantHitPos(
            shotOrigin.IsAlive() ? shotOrigin.Position : Transform.Position,
            Transform.Up,
            out target,
            null
        );

    /// <summary>Returns the position of the first hit, or the end of the shot's range if it hits nothing.</summary>
    public virtual Vector2 GetInstantHitPos(
        Vector2 from,
        Vector2 direction,
        out Collider? target,
        List<Collider>? ignore
    )
    {
        int count = Physics.CircleCastAll(from, _InstantBulletRadius, direction, InstantReach, Hits, enemyLayer);
        for (int i = 0; i < count; i++)
        {
            if (ignore?.Contains(Hits[i].Collider) == true)
                continue;
            target = Hits[i].Collider;
            return Hits[i].Point;
        }
        target = null;
        return from + direction * InstantReach;
    }
}
