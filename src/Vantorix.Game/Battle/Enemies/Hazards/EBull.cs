using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An enemy's bullet: one touch costs the ship its life. It flies down its own axis, or stands still and is flown by a pattern.
/// </summary>
public partial class EBull : Component, IDealDamageable
{
    /// <summary>Enemy bullets end this far from the middle of the field.</summary>
    public const float limitX = 8, limitY = 14;

    /// <summary>Seconds between its end and its removal; its shape is off then.</summary>
    public float disableDelay;
    public Collider? col;

    /// <summary>Slows the ship instead of killing it.</summary>
    public bool isFrozenBull;
    public bool canPierceShield;

    /// <summary>Leaves an element on the ship instead of killing it.</summary>
    public MGElementalParticle? elemental;

    public bool isHarmless => isFrozenBull || elemental != null;

    /// <summary>The ship's bullet clearers pass it.</summary>
    public bool canIgnoreDestroyers;
    public Transform? visualContainer;
    public float vertDesOffset, horiDesOffset, floorDestroyDelay;

    /// <summary>Hurts allies in the convoy game. To the ship every touch is the last.</summary>
    public float damage;
    public float speed;
    public Enemy? fireEnemy;

    /// <summary>The bullet without an object for which this one stands.</summary>
    internal PatternBullet flies;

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
        (float x, float y) = (Transform.Position.X, Transform.Position.Y);
        if (y <= -limitY - vertDesOffset || y >= limitY + vertDesOffset + 2 || MathF.Abs(x) >= limitX + horiDesOffset)
            HitFloor();
    }

    protected override void OnContactBegin(Contact contact) => Meet(contact.Object);

    /// <summary>Ends the bullet.</summary>
    public void HitFloor()
    {
        if (flies.Life > 0)
            flies.End();
        else if (disableDelay > 0 && GameObject.Active)
            StartRoutine(EndLater(disableDelay, col));
        else
            SkarvelObjectPool.ReleasePooledObject(GameObject);
    }

    public void Despawn() => HitFloor();

    public void Des() { }

    /// <summary>Something of the ship's that clears bullets has met it.</summary>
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
