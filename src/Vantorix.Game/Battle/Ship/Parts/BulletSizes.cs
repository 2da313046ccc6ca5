namespace Vantorix.Game;

/// <summary>Gives a bullet a random size at every spawn.</summary>
public sealed class RandomBulletSize : Component
{
    const float MinScale = 0.3f;

    protected override void OnEnable() => Transform.LocalScale = new Vector2(GameRandom.Range(MinScale, 1));
}

/// <summary>Makes a bullet grow while it flies.</summary>
public sealed class GrowingBullet : Component
{
    public Transform Target = null!;
    public Vector2 StartScale = Vector2.One;

    /// <summary>Growth per second, as a multiple of the original size.</summary>
    public float GrowRate = 1;

    float growthFactor;

    protected override void OnEnable()
    {
        growthFactor = 1;
        Target.LocalScale = StartScale;
    }

    protected override void Update()
    {
        growthFactor += GrowRate * Time.Delta;
        Target.LocalScale = growthFactor * StartScale;
    }
}
