using System.Numerics;

namespace Vantorix.Game;

/// <summary>A shield that a ball bounces off: it gives way for a moment, and keeps the ball from growing too fast to catch.</summary>
public class MGBounceShield : MGShield
{
    const float KnockTime = 0.3f;

    /// <summary>Most vertical speed of a ball that leaves; 0 for no cap.</summary>
    public float pierceSpeedLimit;

    /// <summary>Only a collider of this name bounces, when set.</summary>
    public string nameFilter = "";
    public int bounceLayer = Physics.All;
    public float shieldKnockDistance = 0.3f;
    public string? acBounce;

    Vector2 oriShieldPos;
    Tween? twnBounce;

    protected override void Wake()
    {
        base.Wake();
        if (psShield != null)
            oriShieldPos = psShield.Transform.LocalPosition;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!contact.IsSolid)
        {
            base.OnContactBegin(contact);
            return;
        }
        bool passes = (nameFilter.Length > 0 && contact.Other.Name != nameFilter) || (bounceLayer & 1 << contact.Layer) == 0;
        if (psImpact == null || passes)
            return;
        psImpact.Transform.Position = contact.Point;
        psImpact.Play();
        GiveWay(contact.Point);
        if (acBounce != null)
            SoundManager.instance.PlaySoundFx(acBounce);
        if (pierceSpeedLimit > 0 && contact.Object.Get<Body>() is { } ball)
            CapSpeed(ball);
    }

    void GiveWay(Vector2 from)
    {
        if (psShield == null)
            return;
        twnBounce?.Kill();
        Transform shield = psShield.Transform;
        shield.LocalPosition = oriShieldPos;
        Vector2 way = shield.Position - from;
        if (way != Vector2.Zero)
            shield.Position += Vector2.Normalize(way) * shieldKnockDistance;
        twnBounce = shield.TweenLocalPosition(oriShieldPos, KnockTime);
    }

    void CapSpeed(Body ball)
    {
        float y = ball.Velocity.Y;
        y = Transform.Position.Y > 0 ? Math.Min(y, pierceSpeedLimit) : Math.Max(y, -pierceSpeedLimit);
        ball.Velocity = ball.Velocity with { Y = y };
    }
}
