namespace Vantorix.Game;

/// <summary>Lets a pattern move a whole game object, for bullets that are more than a sprite.</summary>
public partial class BulletObject : Component
{
    public BaseShot? SourceShot;
    public List<EnemyBullet> EnemyBullets = [];
    public BurstingBullet? BurstingBullet;

    /// <summary>The bullet that moves this object.</summary>
    internal BulletHandle Handle;

    public bool IsFlying => Handle.IsAlive && (PatternField.GetBullet(Handle).Traits & BulletTraits.Launched) != 0;

    public Enemy? FiringEnemy
    {
        set
        {
            foreach (EnemyBullet bullet in EnemyBullets)
                bullet.FiringEnemy = value;
        }
    }

    protected override void Wake() => EnemyBullets = GetAllInChildren<EnemyBullet>(inactive: true);

    protected override void OnDisable()
    {
        BulletHandle bullet = Handle;
        Handle = default;
        PatternField.RemoveFromField(bullet);
    }

    /// <summary>Lets the object go, so that the pattern no longer moves it.</summary>
    public void StopMoving()
    {
        StopAllRoutines();
        PatternField.RemoveFromField(Handle);
    }
}
