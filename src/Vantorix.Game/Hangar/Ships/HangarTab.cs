namespace Vantorix.Game;

/// <summary>A tab button that switches between pages.</summary>
public class HangarTab : Component
{
    public Button button = null!;
    public Image back = null!;
    public GameObject notice = null!;

    public void Show(bool isOpen) => back.SetTabSprite(isOpen);
}

public static class TabLook
{
    public static void SetTabSprite(this Image back, bool isOpen) =>
        back.Sprite = Sprite.Load(isOpen ? "ui/tab-active" : "ui/tab-idle");
}
