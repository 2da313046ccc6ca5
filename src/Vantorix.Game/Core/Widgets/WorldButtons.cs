namespace Vantorix.Game;

/// <summary>A clickable object in the world. It grows while the pointer is over it.</summary>
public class EventClickButton : Component
{
    const float Growth = 1.1f;

    Vector2 saveScale;
    bool isPointerOver;

    public readonly Signal OnClickButton = new();
    public bool dontScale;

    protected override void Start() => saveScale = Transform.LocalScale;

    protected override void OnPointerEnter(PointerEvent e)
    {
        isPointerOver = true;
        if (!dontScale)
            Transform.LocalScale *= Growth;
    }

    protected override void OnPointerExit(PointerEvent e)
    {
        isPointerOver = false;
        Transform.LocalScale = saveScale;
    }

    protected override void OnPointerUp(PointerEvent e)
    {
        Transform.LocalScale = saveScale;
        if (isPointerOver)
            OnClickButton.Raise();
    }
}

/// <summary>The close button of a panel in the world. The panel slides back to its original position.</summary>
[Unused]
public class ButtonClose : Component
{
    const float SlideSeconds = 0.3f;

    float home;

    public TextMesh? name;
    public TextMesh? star;
    public TextMesh? Level;
    public TextMesh? limit;
    public TextMesh? power;
    public TextMesh? Combat;

    /// <summary>Index of the ship shown on the panel.</summary>
    public int space;

    public SpriteRenderer? avatar;
    public SpriteRenderer? spaceship;
    public Sprite[] listspace = [];

    protected override void Start() => home = Transform.Parent!.Position.Y;

    protected override void OnPointerDown(PointerEvent e)
    {
        Transform.Parent!.TweenY(home, SlideSeconds).Ease(Ease.OutQuad);
        GameObject.Find("SoundClick")?.Get<SoundFollow>()?.PlaySound();
    }

    protected override void Update()
    {
        if (spaceship != null && space < listspace.Length)
            spaceship.Sprite = listspace[space];
    }
}

/// <summary>Disables an option that only applies while the ship moves to the touched point.</summary>
[Unused]
public class CheckingTouch : Component
{
    const float DisabledAlpha = 0.3f;

    bool? check;

    public TextMesh? title;
    public TextMesh? content;
    public Collider? boxButton;
    public SpriteRenderer? clButton;

    protected override void Update()
    {
        if (check == ItemManager.isDrag)
            return;
        check = ItemManager.isDrag;
        Color color = Color.White.WithAlpha(ItemManager.isDrag ? 1 : DisabledAlpha);
        foreach (Renderer? part in (Renderer?[])[title, content, clButton])
        {
            if (part != null)
                part.Color = color;
        }
        if (boxButton != null)
            boxButton.Enabled = ItemManager.isDrag;
    }
}
