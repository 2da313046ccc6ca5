using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A shield that balls bounce off. At each bounce, the shield recoils for a moment. It also slows down balls that would
/// be too fast to catch.
/// </summary>
public class BounceShield : Shield
{
    const float RecoilSeconds = 0.3f;

    /// <summary>Maximum vertical speed of a ball after bouncing; 0 for no limit.</summary>
    public float MaxBallSpeedY;

    public float RecoilDistance = 0.3f;
    public string? BounceSound;

    Vector2 restingPosition;
    Tween? recoil;

    protected override void Wake()
    {
        base.Wake();
        if (Visual is { } shield)
            restingPosition = shield.LocalPosition;
    }

    protected override void OnContactBegin(Contact contact)
    {
        // Other objects, such as bullets, do not bounce.
        if (!contact.IsSolid)
        {
            base.OnContactBegin(contact);
            return;
        }
        ShowBounce(contact.Point);
        if (MaxBallSpeedY > 0 && contact.Object.Get<PhysicsBody>() is { } ball)
            CapSpeed(ball);
    }

    /// <summary>Shows a bounce. Balls that calculate their own movement call this themselves.</summary>
    public void ShowBounce(Vector2 position)
    {
        if (ImpactEffect != null)
        {
            ImpactEffect.Transform.Position = position;
            ImpactEffect.Play();
        }
        Recoil(position);
        if (BounceSound != null)
            SoundManager.Instance.PlayEffect(BounceSound);
    }

    /// <summary>What the player sees of the shield. Only this recoils; the collider stays in place.</summary>
    Transform? Visual => ShieldEffect?.Transform ?? Look?.Transform;

    void Recoil(Vector2 hitPosition)
    {
        if (Visual is not { } shield)
            return;
        recoil?.Stop();
        shield.LocalPosition = restingPosition;
        Vector2 offset = shield.Position - hitPosition;
        if (offset != Vector2.Zero)
            shield.Position += Vector2.Normalize(offset) * RecoilDistance;
        recoil = shield.TweenLocalPosition(restingPosition, RecoilSeconds);
    }

    /// <summary>
    /// Limits the speed with which a ball flies towards the nearer edge, at the top or at the bottom.
    /// </summary>
    void CapSpeed(PhysicsBody ball)
    {
        float y = ball.Velocity.Y;
        y = Transform.Position.Y > 0 ? Math.Min(y, MaxBallSpeedY) : Math.Max(y, -MaxBallSpeedY);
        ball.Velocity = ball.Velocity with { Y = y };
    }
}
