using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An enemy bullet, of which one hit destroys the ship. It flies in its local down direction, or is moved by a pattern
/// while its own speed is 0.
/// </summary>
public partial class EBull : Component, IDealDamageable
{
    /// <summary>Distances from the centre of the field at which enemy bullets are removed.</summary>
    public const float limitX = 8;
    public const float limitY = 14;

    /// <summary>Seconds between the bullet's end and its removal, during which its collider is off.</summary>
    public float disableDelay;
    public Collider? col;

    /// <summary>Whether a hit freezes the ship instead of destroying it.</summary>
    public bool isFrozenBull;
    public bool canPierceShield;

    /// <summary>If set, a hit applies this element to the ship instead of destroying it.</summary>
    public MGElementalParticle? elemental;

    public bool isHarmless => isFrozenBull || elemental != null;

    /// <summary>Whether the bullet ignores most of the ship's bullet clearers.</summary>
    public bool canIgnoreDestroyers;
    public Transform? visualContainer;
    public float vertDesOffset;
    public float horiDesOffset;
    public float floorDestroyDelay;

    /// <summary>Damage to allies in the convoy minigame. The ship is destroyed by any hit.</summary>
    public float damage;
    public float speed;
    public Enemy? fireEnemy;

    /// <summary>The pattern bullet that this object represents during a contact, if any.</summary>
    internal PatternBullet representedBullet;

    public Enemy? Source => fireEnemy;
    public Transform mTransform => Transform;

    protected override void Wake() => col ??= Get<Collider>();

    protected override void OnSpawned()
    {
        fireEnemy = null;
        if (col.IsAlive())
            col.Enabled = true;
    }

    protected override void Update()
    {
        if (speed != 0)
            Transform.Position -= Transform.Up * (speed * Time.Delta);
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        if (y <= -limitY - vertDesOffset || y >= limitY + vertDesOffset + 2 || MathF.Abs(x) >= limitX + horiDesOffset)
            HitFloor();
    }

    protected override void OnContactBegin(Contact contact) => HandleContact(contact.Object);

    /// <summary>Ends the bullet, wherever it is.</summary>
    public void HitFloor()
    {
        if (representedBullet.Life > 0)
            representedBullet.End();
        else if (disableDelay > 0 && GameObject.Active)
            StartRoutine(EndLater(disableDelay, col));
        else
            SkarvelObjectPool.ReleasePooledObject(GameObject);
    }

    public void Despawn() => HitFloor();

    public void Des() { }

    /// <summary>Removes the bullet, with an effect, when one of the ship's bullet clearers hits it.</summary>
    public void DestroyByDestroyer()
    {
        ShowHit(0.5f);
        HitFloor();
    }

    IEnumerator EndLater(float seconds, Collider? switchedOff)
    {
        if (switchedOff.IsAlive())
            switchedOff.Enabled = false;
        yield return Wait.Seconds(seconds);
        SkarvelObjectPool.ReleasePooledObject(GameObject);
    }
}
