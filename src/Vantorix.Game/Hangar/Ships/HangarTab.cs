namespace Vantorix.Game;

/// <summary>A tab button that switches between pages.</summary>
public class HangarTab : Component
{
    public Button Button = null!;
    public Image BackgroundImage = null!;
    public GameObject RedDot = null!;

    public void SetOpen(bool isOpen) => BackgroundImage.SetTabSprite(isOpen);
}

/// <summary>The look that all tab buttons share.</summary>
public static class TabLook
{
    public static void SetTabSprite(this Image back, bool isOpen) =>
        back.Sprite = Sprite.Load(isOpen ? "ui/tab-active" : "ui/tab-idle");
}
