/*
 * Looks ahead along the bullet's up direction each frame and remembers the wall point and the
 * reflected direction. Once the bullet is close to that point, or has begun to move away from it,
 * Bounce turns it and clears the memory. A short cooldown then pauses the search. OnEnable resets
 * all of this, so a reused bullet starts with no bounces counted.
 */
namespace Vantorix.Game;

/// <summary>Makes a bullet bounce off walls. A wall's local right direction is its surface normal.</summary>
public partial class MGBouncingBullet : Component
{
    public string acBounce = "";
    public ParticleSystem? psBounce;

    /// <summary>Maximum number of bounces; below 1 there is no limit.</summary>
    public int maxBounces;

    /// <summary>Name of the walls to bounce off; empty means any wall.</summary>
    public string nameFilter = "BoxReflect";
    public int layer = 1 << Layers.Wall;
    public float bounceDistance = 0.1f;
    public float rayLength = 1;
    public float lastDistance;
    public GameObject? ebull;
    public int curBounces;
    public float bounceCooldown = 0.1f;
    public float curBounceCooldown = -1;
    public Vector2 lastHitPoint;
    public Vector2 lastResult;

    protected override void OnEnable()
    {
        curBounces = 0;
        ResetLastHit();
        curBounceCooldown = -1;
    }

    protected override void Update()
    {
        if (curBounceCooldown > 0)
            curBounceCooldown -= Time.Delta;
        if (curBounceCooldown <= 0)
            CheckBounce();
    }

    void CheckBounce()
    {
        Vector2 position = Transform.Position;
        Vector2 heading = Transform.Up;
        if (
            Physics.Raycast(position, heading, rayLength, layer) is { } wall
            && (nameFilter == "" || wall.Object.Name == nameFilter)
        )
        {
            // Kept across frames: a bullet that has already passed the wall no longer hits it with
            // the ray, but still needs the point and direction.
            lastHitPoint = wall.Point;
            lastResult = Vector2.Reflect(heading, wall.Object.Transform.Right);
        }
        // A zero vector stands for no wall found; the limit on the squared length equals a
        // distance of 0.00001 from the origin.
        bool hasFoundWall = lastHitPoint.LengthSquared() >= 1e-10f;
        if (!hasFoundWall)
            return;
        float distance = Vector2.Distance(position, lastHitPoint);
        // The second test catches fast bullets. At 0.6 per frame, one that is 0.25 before the wall
        // is next 0.35 behind it: never within 0.1, but farther than before, so it bounces. A
        // lastDistance of 0 means there is no earlier frame to compare with.
        if (distance <= bounceDistance || (lastDistance > 0 && distance > lastDistance))
            Bounce(lastResult);
        else
            lastDistance = distance;
    }

    public virtual void Bounce(Vector2 direction)
    {
        // With maxBounces 2, the calls at curBounces 0 and 1 turn the bullet; at 2 it flies on
        // through.
        if (ebull is { Active: false } || (maxBounces >= 1 && curBounces >= maxBounces))
            return;
        curBounces++;
        if (!IsOffscreen())
            psBounce?.Play();
        if (acBounce != "")
            SoundManager.Instance.PlaySoundFx(acBounce);
        // The bullet flies along its up direction, which is 90 degrees ahead of its rotation: to
        // fly right, at angle 0, it needs -90.
        Transform.Rotation = Angles.Of(direction) - 90;
        ResetLastHit();
        curBounceCooldown = bounceCooldown;
    }

    public bool IsOffscreen() =>
        MathF.Abs(Transform.LocalPosition.Y) >= EBull.limitY || MathF.Abs(Transform.LocalPosition.X) >= EBull.limitX;

    void ResetLastHit()
    {
        lastHitPoint = Vector2.Zero;
        lastResult = Vector2.Zero;
        lastDistance = 0;
    }
}
