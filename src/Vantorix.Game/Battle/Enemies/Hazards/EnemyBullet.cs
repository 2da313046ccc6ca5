using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An enemy bullet, of which one hit destroys the ship. It flies in its local down direction, or is moved by a pattern
/// while its own speed is 0.
/// </summary>
public partial class EnemyBullet : Component, IEnemyProjectile
{
    // Distances from the centre of the field at which enemy bullets are removed.
    public const float MaxX = 8;
    public const float MaxY = 14;

    /// <summary>Seconds between the bullet's end and its removal, during which its collider is off.</summary>
    public float RemovalDelay;
    public Collider? HitCollider;

    /// <summary>Whether a hit freezes the ship instead of destroying it.</summary>
    public bool IsFreezing;
    public bool CanPierceShield;

    /// <summary>If set, a hit applies this element to the ship instead of destroying it.</summary>
    public ElementalBullet? ElementOnHit;

    /// <summary>Whether the bullet ignores most of the ship's bullet clearers.</summary>
    public bool CanResistClearers;
    public Transform? Visual;
    public float ExtraMaxY;
    public float ExtraMaxX;
    public float FloorRemovalDelay;

    /// <summary>Damage to freighters in the convoy minigame. The ship is destroyed by any hit.</summary>
    public float ConvoyDamage;
    public float Speed;
    public Enemy? Shooter;

    /// <summary>The pattern bullet that this object represents during a contact, if any.</summary>
    internal PatternBullet RepresentedBullet;

    public bool IsHarmless => IsFreezing || ElementOnHit != null;
    public Enemy? Source => Shooter;
    public Transform OwnTransform => Transform;

    protected override void Wake() => HitCollider ??= Get<Collider>();

    protected override void OnSpawned()
    {
        Shooter = null;
        if (HitCollider.IsAlive())
            HitCollider.Enabled = true;
    }

    protected override void Update()
    {
        if (Speed != 0)
            Transform.Position -= Transform.Up * (Speed * Time.Delta);
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        if (y <= -MaxY - ExtraMaxY || y >= MaxY + ExtraMaxY + 2 || MathF.Abs(x) >= MaxX + ExtraMaxX)
            EndBullet();
    }

    protected override void OnContactBegin(Contact contact) => HandleContact(contact.Object);

    /// <summary>Ends the bullet, wherever it is.</summary>
    public void EndBullet()
    {
        if (RepresentedBullet.Life > 0)
            RepresentedBullet.End();
        else if (RemovalDelay > 0 && GameObject.Active)
            StartRoutine(EndLater(RemovalDelay, HitCollider));
        else
            PatternPool.Release(GameObject);
    }

    public void Despawn() => EndBullet();

    public void DoNothing() { }

    /// <summary>Removes the bullet, with an effect, when one of the ship's bullet clearers hits it.</summary>
    public void ClearWithEffect()
    {
        ShowHit(0.5f);
        EndBullet();
    }

    IEnumerator EndLater(float seconds, Collider? switchedOff)
    {
        if (switchedOff.IsAlive())
            switchedOff.Enabled = false;
        yield return Wait.Seconds(seconds);
        PatternPool.Release(GameObject);
    }
}
