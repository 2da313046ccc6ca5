using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Animates a drone: it bobs, leans into its movement, recoils when it fires, and shows how much of its time is left.
/// </summary>
public sealed class DroneLook : Component
{
    const float ArrivalSeconds = 0.4f;

    /// <summary>How much too large the drone gets on arrival, before it shrinks to its size.</summary>
    const float ArrivalOvershoot = 0.35f;
    const float Size = 1.3f;

    /// <summary>How far a shot kicks the drone back.</summary>
    const float RecoilDistance = 0.11f;

    /// <summary>The drone is back in place after one second, divided by this.</summary>
    const float RecoilRecovery = 7;

    /// <summary>Degrees by which the drone leans to the side at <see cref="LeanSpeed"/> or above.</summary>
    const float MaxLean = 24;
    const float LeanSpeed = 7;

    /// <summary>How fast the drone leans over: the share of the difference that it makes up in a second.</summary>
    const float LeanRate = 9;

    /// <summary>Below this fraction of its time, the bar turns red.</summary>
    const float LowTimeFraction = 0.22f;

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

    /// <summary>From -1 for the far left to 1 for the far right.</summary>
    float lean;

    /// <summary>1 right after a shot, and 0 once the drone is back in place.</summary>
    float recoil;
    float chargeSecondsLeft;
    float chargeSeconds;
    bool isHidden;
    bool? isTimeLow;

    public void Arrive()
    {
        age = 0;
        lean = 0;
        recoil = 0;
        chargeSecondsLeft = 0;
        lastPosition = Transform.Position;
        SetHidden(false);
        ArrivalRing.Play();
        Draw();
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

    public void Recoil() => recoil = 1;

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
        recoil = Math.Max(0, recoil - delta * RecoilRecovery);
        chargeSecondsLeft = Math.Max(0, chargeSecondsLeft - delta);
        UpdateLean(delta);
        Draw();
    }

    /// <summary>Leans the drone into its movement.</summary>
    void UpdateLean(float delta)
    {
        Vector2 position = Transform.Position;
        float targetLean = Math.Clamp((position.X - lastPosition.X) / delta / LeanSpeed, -1, 1);
        lastPosition = position;
        lean += (targetLean - lean) * Math.Min(1, LeanRate * delta);
    }

    void Draw()
    {
        float arrived = Math.Min(1, age / ArrivalSeconds);
        float remaining = 1 - arrived;
        float charge = chargeSecondsLeft > 0 ? 1 - chargeSecondsLeft / chargeSeconds : 0;

        Vector2 bobbing = new(0.03f * MathF.Sin(age * 1.9f), 0.05f * MathF.Sin(age * 3.1f));
        Body.LocalPosition = bobbing with { Y = bobbing.Y - RecoilDistance * recoil * recoil };
        Body.LocalRotation = -MaxLean * lean;

        float size = 1 - remaining * remaining * remaining + ArrivalOvershoot * MathF.Sin(arrived * MathF.PI) * arrived;
        // The drone looks narrower when it leans, and shorter when it recoils.
        Vector2 proportions = new(1 - 0.12f * Math.Abs(lean), 1 - 0.1f * recoil);
        Body.LocalScale = proportions * (size * Size);

        // It lights up on arrival and while it charges.
        Hull.Effects.Flash = Math.Max(remaining, 0.6f * charge * charge);
        float pulse = 0.1f * MathF.Sin(age * 4);
        Halo.Transform.LocalScale = new Vector2(1.15f + pulse + 0.9f * charge + 0.5f * remaining);
    }
}
