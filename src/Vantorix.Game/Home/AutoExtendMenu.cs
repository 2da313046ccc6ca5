namespace Vantorix.Game;

/// <summary>A column of buttons at the side of the home screen, as long as the buttons that it shows.</summary>
public sealed class AutoExtendMenu : Component
{
    const float Width = 99, EachButton = 100;

    public UIRect rectMain = null!, rectContent = null!;
    public GameObject[] listButton = [];

    /// <summary>How many it was sized for.</summary>
    public int buttonAvailable { get; private set; }

    protected override void Start() => SetMenuRect(0);

    /// <summary>Whoever shows or hides one of its buttons calls this; 0 counts those that are shown.</summary>
    public void SetMenuRect(int buttonShow)
    {
        buttonAvailable = buttonShow != 0 ? buttonShow : listButton.Count(static b => b.ActiveSelf);
        rectMain.SizeDelta = rectContent.SizeDelta = new Vector2(Width, EachButton * buttonAvailable);
    }
}
