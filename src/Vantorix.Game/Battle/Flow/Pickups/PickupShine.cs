namespace Vantorix.Game;

/// <summary>
/// Makes a pickup pulse, with slowly turning rays behind it. Coins also spin, which distinguishes them from bullets.
/// </summary>
sealed class PickupShine : Component
{
    const float GrowthPerSecond = 5;
    const float PulseSpeed = 3.4f;
    const float RayTurnSpeed = 40;
    const float CoinTurnSpeed = 4.2f;
    const float MinCoinWidth = 0.22f;

    public SpriteRenderer Rays = null!;
    public bool IsCoin;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        // The first frame is drawn before the first update.
        Transform.LocalScale = Vector2.Zero;
    }

    protected override void Update()
    {
        age += Time.Delta;
        float growth = Math.Min(1, age * GrowthPerSecond);
        float size = growth * (1 + 0.06f * MathF.Sin(age * PulseSpeed));
        float width = IsCoin ? Math.Max(MinCoinWidth, MathF.Abs(MathF.Cos(age * CoinTurnSpeed))) : 1;
        Transform.LocalScale = new Vector2(size * width, size);
        Rays.Transform.LocalRotation = age * RayTurnSpeed;
    }
}
