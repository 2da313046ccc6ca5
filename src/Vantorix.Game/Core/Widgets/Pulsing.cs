namespace Vantorix.Game;

/// <summary>Grows and shrinks gently, again and again, to attract attention.</summary>
public sealed class Pulsing : Component
{
    /// <summary>By how much the scale differs from 1 at most.</summary>
    public float MaxScale = 0.025f;
    public float SecondsPerPulse = 1.6f;

    /// <summary>Without this, the object would have its normal size for one frame after being enabled.</summary>
    protected override void OnEnable() => Update();

    protected override void OnDisable() => Transform.LocalScale = Vector2.One;

    protected override void Update()
    {
        float wave = (float)Math.Sin(Time.UnscaledNow / SecondsPerPulse * Math.Tau);
        Transform.LocalScale = new Vector2(1 + MaxScale * wave);
    }
}
