using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A shield that a ball bounces off. It recoils briefly, and limits the ball's speed so that it can still be caught.
/// </summary>
public class MGBounceShield : MGShield
{
    const float KnockTime = 0.3f;

    /// <summary>Maximum vertical speed of a ball after bouncing; 0 for no limit.</summary>
    public float pierceSpeedLimit;

    /// <summary>If set, only colliders of this name bounce.</summary>
    public string nameFilter = "";
    public int bounceLayer = Physics.All;
    public float shieldKnockDistance = 0.3f;
    public string? acBounce;

    Vector2 oriShieldPos;
    Tween? twnBounce;

    protected override void Wake()
    {
        base.Wake();
        if (Visual is { } shield)
            oriShieldPos = shield.LocalPosition;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!contact.IsSolid)
        {
            base.OnContactBegin(contact);
            return;
        }
        bool hasOtherName = nameFilter.Length > 0 && contact.Other.Name != nameFilter;
        bool isOnBounceLayer = (bounceLayer & (1 << contact.Layer)) != 0;
        if (hasOtherName || !isOnBounceLayer)
            return;
        Bounce(contact.Point);
        if (pierceSpeedLimit > 0 && contact.Object.Get<Body>() is { } ball)
            CapSpeed(ball);
    }

    /// <summary>Shows a bounce. Balls that calculate their own movement call this themselves.</summary>
    public void Bounce(Vector2 position)
    {
        if (psImpact != null)
        {
            psImpact.Transform.Position = position;
            psImpact.Play();
        }
        Recoil(position);
        if (acBounce != null)
            SoundManager.instance.PlaySoundFx(acBounce);
    }

    Transform? Visual => psShield?.Transform ?? look?.Transform;

    void Recoil(Vector2 hitPosition)
    {
        if (Visual is not { } shield)
            return;
        twnBounce?.Kill();
        shield.LocalPosition = oriShieldPos;
        Vector2 offset = shield.Position - hitPosition;
        if (offset != Vector2.Zero)
            shield.Position += Vector2.Normalize(offset) * shieldKnockDistance;
        twnBounce = shield.TweenLocalPosition(oriShieldPos, KnockTime);
    }

    void CapSpeed(Body ball)
    {
        float y = ball.Velocity.Y;
        y = Transform.Position.Y > 0 ? Math.Min(y, pierceSpeedLimit) : Math.Max(y, -pierceSpeedLimit);
        ball.Velocity = ball.Velocity with { Y = y };
    }
}
