namespace Vantorix.Game;

/// <summary>
/// An enemy bullet, of which one hit destroys the ship. It flies in its local down direction, or is moved by a pattern
/// while its own speed is 0.
/// </summary>
public partial class EnemyBullet : Component, IEnemyProjectile
{
    public const string Template = "EnemyBullet";

    // Distances from the centre of the field at which enemy bullets are removed.
    public const float MaxX = 8;
    public const float MaxY = 14;

    /// <summary>Whether a hit freezes the ship instead of destroying it.</summary>
    public bool CanFreezeShip;
    public bool CanPierceShield;

    /// <summary>If set, a hit applies this element to the ship instead of destroying it.</summary>
    public ElementalBullet? ElementOnHit;

    /// <summary>Whether the bullet ignores most of the ship's bullet clearers.</summary>
    public bool CanResistClearers;

    /// <summary>Damage to freighters in the convoy minigame. The ship is destroyed by any hit.</summary>
    public float ConvoyDamage;
    public float Speed;
    public Enemy? FiringEnemy;

    /// <summary>
    /// The pattern bullet for which this one stands in. Most pattern bullets have no game object. When one of them hits
    /// something, <see cref="PatternBulletProxy"/> lends it this object, because whatever was hit expects one.
    /// </summary>
    internal BulletHandle RepresentedBullet;
    public Collider? HitCollider;

    public bool IsHarmless => CanFreezeShip || ElementOnHit != null;

    // The names by which the skills of the roguelite mode know any bullet.
    Enemy? IEnemyProjectile.Source => FiringEnemy;
    Transform IEnemyProjectile.OwnTransform => Transform;

    protected override void OnSpawned() => FiringEnemy = null;

    protected override void Update()
    {
        if (Speed != 0)
            Transform.Position -= Transform.Up * (Speed * Time.Delta);
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        if (y is <= -MaxY or >= MaxY + 2 || MathF.Abs(x) >= MaxX)
            EndBullet();
    }

    protected override void OnContactBegin(Contact contact) => HandleContact(contact.Object);

    /// <summary>Ends the bullet, wherever it is.</summary>
    public void EndBullet()
    {
        if (RepresentedBullet.Life > 0)
            RepresentedBullet.End();
        else
            PatternPool.Release(GameObject);
    }

    void IEnemyProjectile.Despawn() => EndBullet();

    /// <summary>Removes the bullet, with an effect, when one of the ship's bullet clearers hits it.</summary>
    public void ClearWithEffect()
    {
        ShowHit(0.5f);
        EndBullet();
    }
}
