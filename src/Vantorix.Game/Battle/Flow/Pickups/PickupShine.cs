namespace Vantorix.Game;

/// <summary>
/// Makes a pickup pulse, with slowly turning rays behind it. Coins also spin, which distinguishes them from bullets.
/// </summary>
sealed class PickupShine : Component
{
    const float PulseSpeed = 3.4f;
    const float RayTurnSpeed = 40;
    const float CoinTurnSpeed = 4.2f;
    const float MinCoinWidth = 0.22f;

    public SpriteRenderer Rays = null!;
    public bool IsCoin;

    float age;

    /// <summary>Starts at size 0, because the first frame is drawn before the first update.</summary>
    protected override void OnEnable()
    {
        age = 0;
        Transform.LocalScale = Vector2.Zero;
    }

    protected override void Update()
    {
        age += Time.Delta;
        float growth = Math.Min(1, age * 5);
        float size = growth * (1 + 0.06f * MathF.Sin(age * PulseSpeed));
        float width = IsCoin ? Math.Max(MinCoinWidth, MathF.Abs(MathF.Cos(age * CoinTurnSpeed))) : 1;
        Transform.LocalScale = new Vector2(size * width, size);
        Rays.Transform.LocalRotation = age * RayTurnSpeed;
    }
}
