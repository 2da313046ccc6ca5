namespace Vantorix.Game;

/// <summary>
/// Health bar of a boss's part. It stays upright below the part, and is visible for a second after each hit.
/// </summary>
public sealed class PartHealthBar : MGProgressBar
{
    const float ShownFor = 1;
    const float Gap = 0.12f;
    const float HalfWidth = 0.4f;

    /// <summary>
    /// Whether the bar is shown to the right of the part, for bosses whose parts hang below each other.
    /// </summary>
    public bool isOnRight;

    Collider? body;
    float shownAs,
        left;
    List<SpriteRenderer> pictures = [];

    protected override void Wake()
    {
        body = Transform.Parent?.GameObject.Get<Collider>();
        pictures = GetAllInChildren<SpriteRenderer>(inactive: true);
        Show(0);
    }

    protected override void LateUpdate()
    {
        if (progress < shownAs)
            left = ShownFor;
        shownAs = progress;
        if (left <= 0)
            return;
        left -= Time.Delta;
        Show(Math.Clamp(left * 2, 0, 1));
        if (Transform.Parent is not { } part)
            return;
        Transform.Rotation = 0;
        if (body is { Bounds: var hit })
            Transform.Position = isOnRight
                ? new Vector2(hit.Max.X + Gap + HalfWidth, hit.Center.Y)
                : new Vector2(hit.Center.X, hit.Min.Y - Gap);
        Vector2 size = part.WorldScale;
        Transform.LocalScale = new Vector2(
            1 / Math.Max(0.01f, MathF.Abs(size.X)) * MathF.Sign(size.X),
            1 / Math.Max(0.01f, size.Y)
        );
    }

    void Show(float alpha)
    {
        foreach (SpriteRenderer picture in pictures)
            picture.Enabled = alpha > 0;
    }
}
