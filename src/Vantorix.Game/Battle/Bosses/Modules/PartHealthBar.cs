namespace Vantorix.Game;

/// <summary>
/// Health bar of a boss's part. It stays upright below the part, and is visible for a second after each hit.
/// </summary>
public sealed class PartHealthBar : ProgressBar
{
    const float VisibleSeconds = 1;
    const float Gap = 0.12f;
    const float HalfWidth = 0.4f;

    /// <summary>
    /// Whether the bar is shown to the right of the part, for bosses whose parts hang below each other.
    /// </summary>
    public bool IsOnRight;

    Collider? body;
    float lastProgress;
    float visibleSecondsLeft;
    List<SpriteRenderer> renderers = [];

    protected override void Wake()
    {
        body = Transform.Parent?.GameObject.Get<Collider>();
        renderers = GetAllInChildren<SpriteRenderer>(inactive: true);
        SetVisible(false);
    }

    protected override void LateUpdate()
    {
        if (Progress < lastProgress)
            visibleSecondsLeft = VisibleSeconds;
        lastProgress = Progress;
        if (visibleSecondsLeft <= 0)
            return;
        visibleSecondsLeft -= Time.Delta;
        SetVisible(visibleSecondsLeft > 0);
        if (Transform.Parent is { } part)
            PlaceBeside(part);
    }

    void PlaceBeside(Transform part)
    {
        Transform.Rotation = 0;
        if (body is { Bounds: var bounds })
            Transform.Position = IsOnRight
                ? new Vector2(bounds.Max.X + Gap + HalfWidth, bounds.Center.Y)
                : new Vector2(bounds.Center.X, bounds.Min.Y - Gap);
        // Undoes the part's scale, so that all bars have the same size.
        Vector2 scale = part.WorldScale;
        Transform.LocalScale = new Vector2(
            1 / Math.Max(0.01f, MathF.Abs(scale.X)) * MathF.Sign(scale.X),
            1 / Math.Max(0.01f, scale.Y)
        );
    }

    void SetVisible(bool isVisible)
    {
        foreach (SpriteRenderer renderer in renderers)
            renderer.Enabled = isVisible;
    }
}
