using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Animates a drone: it bobs, leans into its movement, recoils when it fires, and shows how much of its time is left.
/// </summary>
public sealed class DroneLook : Component
{
    const float ArrivalTime = 0.4f;
    const float KickBack = 0.11f;
    const float MaxLean = 24;
    const float LeanSpeed = 7;
    const float LowTimeFraction = 0.22f;
    const float Size = 1.3f;

    static readonly Color NormalColor = Color.Hex("#7DF0FF");
    static readonly Color LowTimeColor = Color.Hex("#FF5A4A");
    static readonly Color Empty = Color.Hex("#0E1730A0");

    public Transform body = null!;
    public SpriteRenderer hull = null!;
    public SpriteRenderer halo = null!;
    public ArcBar life = null!;
    public ParticleSystem signal = null!;
    public ParticleSystem ring = null!;

    Vector2 last;
    float age;
    float lean;
    float kick;
    float charge;
    float chargeTime;
    bool isHidden;
    bool? isEnding;

    public void Arrive()
    {
        age = 0;
        lean = 0;
        kick = 0;
        charge = 0;
        last = Transform.Position;
        Hide(false);
        ring.Play();
        Draw(0);
    }

    public void ShowTimeLeft(float fraction)
    {
        life.progress = fraction;
        bool isLow = fraction < LowTimeFraction;
        if (isLow == isEnding)
            return;
        isEnding = isLow;
        life.SetColors(Empty, isLow ? LowTimeColor : NormalColor);
    }

    public void Recoil() => kick = 1;

    /// <summary>Makes the drone glow more and more over the given seconds.</summary>
    public void Charge(float seconds) => charge = chargeTime = seconds;

    public void Signal() => signal.Play();

    /// <summary>Hides the drone while it dives, or shows it again. A ring effect marks both.</summary>
    public void Hide(bool isHidden)
    {
        if (this.isHidden != isHidden)
            ring.Play();
        this.isHidden = isHidden;
        body.GameObject.SetActive(!isHidden);
    }

    protected override void LateUpdate()
    {
        float delta = Time.Delta;
        if (delta <= 0)
            return;
        age += delta;
        kick = Math.Max(0, kick - delta * 7);
        charge = Math.Max(0, charge - delta);
        Vector2 here = Transform.Position;
        float targetLean = Math.Clamp((here.X - last.X) / delta / LeanSpeed, -1, 1);
        last = here;
        lean += (targetLean - lean) * Math.Min(1, 9 * delta);
        Draw(charge > 0 ? 1 - charge / chargeTime : 0);
    }

    void Draw(float glow)
    {
        float arrival = Math.Min(1, age / ArrivalTime);
        float remaining = 1 - arrival;
        float size = 1 - remaining * remaining * remaining + 0.35f * MathF.Sin(arrival * MathF.PI) * arrival;
        body.LocalPosition = new Vector2(
            0.03f * MathF.Sin(age * 1.9f),
            0.05f * MathF.Sin(age * 3.1f) - KickBack * kick * kick
        );
        body.LocalRotation = -MaxLean * lean;
        body.LocalScale = new Vector2(1 - 0.12f * Math.Abs(lean), 1 - 0.1f * kick) * (size * Size);
        hull.Effects.Flash = Math.Max(remaining, 0.6f * glow * glow);
        halo.Transform.LocalScale = new Vector2(1.15f + 0.1f * MathF.Sin(age * 4) + 0.9f * glow + 0.5f * remaining);
    }
}
