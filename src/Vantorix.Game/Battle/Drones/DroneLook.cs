using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Animates a drone: it bobs, leans into its movement, recoils when it fires, and shows how much of its time is left.
/// </summary>
public sealed class DroneLook : Component
{
    const float ArrivalTime = 0.4f;
    const float KickBack = 0.11f;

    /// <summary>Degrees by which the drone leans to the side at <see cref="LeanSpeed"/> or above.</summary>
    const float MaxLean = 24;
    const float LeanSpeed = 7;

    /// <summary>Below this fraction of its time, the bar turns red.</summary>
    const float LowTimeFraction = 0.22f;
    const float Size = 1.3f;

    static readonly Color NormalColor = Color.FromHex("#7DF0FF");
    static readonly Color LowTimeColor = Color.FromHex("#FF5A4A");
    static readonly Color EmptyBarColor = Color.FromHex("#0E1730A0");

    public Transform Body = null!;
    public SpriteRenderer Hull = null!;
    public SpriteRenderer Halo = null!;
    public ArcBar TimeBar = null!;
    public ParticleSystem SignalEffect = null!;
    public ParticleSystem ArrivalRing = null!;

    Vector2 lastPosition;
    float age;
    float lean;
    float kick;
    float chargeSecondsLeft;
    float chargeSeconds;
    bool isHidden;
    bool? isTimeLow;

    public void Arrive()
    {
        age = 0;
        lean = 0;
        kick = 0;
        chargeSecondsLeft = 0;
        lastPosition = Transform.Position;
        SetHidden(false);
        ArrivalRing.Play();
        Draw(0);
    }

    public void ShowTimeLeft(float fraction)
    {
        TimeBar.Progress = fraction;
        bool isLow = fraction < LowTimeFraction;
        if (isLow == isTimeLow)
            return;
        isTimeLow = isLow;
        TimeBar.SetColors(EmptyBarColor, isLow ? LowTimeColor : NormalColor);
    }

    public void Recoil() => kick = 1;

    /// <summary>Makes the drone glow more and more over the given seconds.</summary>
    public void Charge(float seconds) => chargeSecondsLeft = chargeSeconds = seconds;

    public void PlaySignal() => SignalEffect.Play();

    /// <summary>Hides the drone while it dives, or shows it again. A ring effect marks both.</summary>
    public void SetHidden(bool isHidden)
    {
        if (this.isHidden != isHidden)
            ArrivalRing.Play();
        this.isHidden = isHidden;
        Body.GameObject.SetActive(!isHidden);
    }

    protected override void LateUpdate()
    {
        float delta = Time.Delta;
        if (delta <= 0)
            return;
        age += delta;
        kick = Math.Max(0, kick - delta * 7);
        chargeSecondsLeft = Math.Max(0, chargeSecondsLeft - delta);
        Vector2 here = Transform.Position;
        float targetLean = Math.Clamp((here.X - lastPosition.X) / delta / LeanSpeed, -1, 1);
        lastPosition = here;
        lean += (targetLean - lean) * Math.Min(1, 9 * delta);
        Draw(chargeSecondsLeft > 0 ? 1 - chargeSecondsLeft / chargeSeconds : 0);
    }

    void Draw(float glow)
    {
        float arrival = Math.Min(1, age / ArrivalTime);
        float remaining = 1 - arrival;
        // On arrival, the drone grows a little too large, and then shrinks to its size.
        float size = 1 - remaining * remaining * remaining + 0.35f * MathF.Sin(arrival * MathF.PI) * arrival;
        Body.LocalPosition = new Vector2(
            0.03f * MathF.Sin(age * 1.9f),
            0.05f * MathF.Sin(age * 3.1f) - KickBack * kick * kick
        );
        Body.LocalRotation = -MaxLean * lean;
        Body.LocalScale = new Vector2(1 - 0.12f * Math.Abs(lean), 1 - 0.1f * kick) * (size * Size);
        Hull.Effects.Flash = Math.Max(remaining, 0.6f * glow * glow);
        Halo.Transform.LocalScale = new Vector2(1.15f + 0.1f * MathF.Sin(age * 4) + 0.9f * glow + 0.5f * remaining);
    }
}
