namespace Vantorix.Game;

/// <summary>Gives a bullet a random size at every spawn.</summary>
public sealed class BulletBubble : Component
{
    const float MinScale = 0.3f;

    protected override void OnEnable() => Transform.LocalScale = new Vector2(Rng.Range(MinScale, 1));
}

/// <summary>Makes a bullet grow while it flies.</summary>
public sealed class MGBulletGrow : Component
{
    public Transform target = null!;
    public Vector2 oriScale = Vector2.One;

    /// <summary>Growth per second, as a multiple of the original size.</summary>
    public float growRate = 1;

    float curGrow;

    protected override void OnEnable()
    {
        curGrow = 1;
        target.LocalScale = oriScale;
    }

    protected override void Update()
    {
        curGrow += growRate * Time.Delta;
        target.LocalScale = curGrow * oriScale;
    }
}
