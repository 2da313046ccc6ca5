namespace Vantorix.Game;

/// <summary>A clickable object in the world. It grows while the pointer is over it.</summary>
public class WorldButton : Component
{
    const float HoverScale = 1.1f;

    Vector2 normalScale;
    bool isPointerOver;

    public readonly Signal Clicked = new();
    public bool IsSizeFixed;

    protected override void Start() => normalScale = Transform.LocalScale;

    protected override void OnPointerEnter(PointerEvent e)
    {
        isPointerOver = true;
        if (!IsSizeFixed)
            Transform.LocalScale *= HoverScale;
    }

    protected override void OnPointerExit(PointerEvent e)
    {
        isPointerOver = false;
        Transform.LocalScale = normalScale;
    }

    protected override void OnPointerUp(PointerEvent e)
    {
        Transform.LocalScale = normalScale;
        if (isPointerOver)
            Clicked.Raise();
    }
}

/// <summary>The close button of a panel in the world. The panel slides back to its original position.</summary>
[AvailableForTemplates]
public class WorldCloseButton : Component
{
    const float SlideSeconds = 0.3f;

    float homeY;

    public WorldText? NameText;
    public WorldText? StarText;
    public WorldText? LevelText;
    public WorldText? LimitText;
    public WorldText? PowerText;
    public WorldText? CombatPowerText;

    /// <summary>The ship shown on the panel.</summary>
    public int Ship = 1;

    public SpriteRenderer? AvatarRenderer;
    public SpriteRenderer? ShipRenderer;
    public Sprite[] ShipSprites = [];

    protected override void Start() => homeY = Transform.Parent!.Position.Y;

    protected override void OnPointerDown(PointerEvent e)
    {
        Transform.Parent!.TweenY(homeY, SlideSeconds).Ease(Ease.OutQuad);
        GameObject.Find("SoundClick")?.Get<SwitchableSound>()?.PlaySound();
    }

    protected override void Update()
    {
        if (ShipRenderer != null && Ship <= ShipSprites.Length)
            ShipRenderer.Sprite = ShipSprites[Ship - 1];
    }
}

/// <summary>Disables an option that only applies while the ship moves to the touched point.</summary>
[AvailableForTemplates]
public class TouchOption : Component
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
