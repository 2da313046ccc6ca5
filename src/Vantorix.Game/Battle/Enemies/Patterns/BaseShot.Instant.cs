namespace Vantorix.Game;

// Shots that hit at once, without a bullet that flies.
public abstract partial class BaseShot
{
    const float InstantReach = 20;
    static readonly CastHit[] HitBuffer = new CastHit[64];

    /// <summary>
    /// Above 0, bullets do not fly, but appear at once where a circle of this radius first hits something.
    /// </summary>
    public float InstantHitRadius;
    public int EnemyLayerMask;

    public Vector2 FindInstantHit(out Collider? target) =>
        FindInstantHit(Muzzle.IsAlive() ? Muzzle.Position : Transform.Position, Transform.Up, out target, null);

    /// <summary>Returns the position of the first hit, or the end of the shot's range if it hits nothing.</summary>
    public virtual Vector2 FindInstantHit(Vector2 from, Vector2 direction, out Collider? target, List<Collider>? ignore)
    {
        int count = Physics.CircleCastAll(from, InstantHitRadius, direction, InstantReach, HitBuffer, EnemyLayerMask);
        for (int i = 0; i < count; i++)
        {
            if (ignore?.Contains(HitBuffer[i].Collider) == true)
                continue;
            target = HitBuffer[i].Collider;
            return HitBuffer[i].Point;
        }
        target = null;
        return from + direction * InstantReach;
    }
}
