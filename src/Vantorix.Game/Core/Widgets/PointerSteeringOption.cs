namespace Vantorix.Game;

/// <summary>
/// A setting that only has an effect while the ship moves to the pointer. With another way of steering, it is greyed
/// out and cannot be clicked.
/// </summary>
[AvailableForTemplates]
public class PointerSteeringOption : Component
{
    const float DisabledAlpha = 0.3f;

    bool? isShownAsEnabled;

    public WorldText? TitleText;
    public WorldText? ContentText;
    public Collider? ButtonCollider;
    public SpriteRenderer? ButtonRenderer;

    protected override void Update()
    {
        if (isShownAsEnabled == GameSettings.ShouldMoveToPointer)
            return;
        isShownAsEnabled = GameSettings.ShouldMoveToPointer;
        Color color = Color.White.WithAlpha(GameSettings.ShouldMoveToPointer ? 1 : DisabledAlpha);
        foreach (Renderer? part in (Renderer?[])[TitleText, ContentText, ButtonRenderer])
        {
            if (part != null)
                part.Color = color;
        }
        if (ButtonCollider != null)
            ButtonCollider.Enabled = GameSettings.ShouldMoveToPointer;
    }
}
