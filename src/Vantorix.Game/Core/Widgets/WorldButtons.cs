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

    protected override void Start() => homeY = Transform.Parent!.Position.Y;

    protected override void OnPointerDown(PointerEvent e)
    {
        Transform.Parent!.TweenY(homeY, SlideSeconds).Ease(Ease.OutQuad);
        GameObject.Find("SoundClick")?.Get<SwitchableSound>()?.PlaySound();
    }
}
