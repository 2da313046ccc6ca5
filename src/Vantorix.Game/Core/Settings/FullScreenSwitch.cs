namespace Vantorix.Game;

/// <summary>The switch for full screen. It also follows changes made with the key.</summary>
public sealed class FullScreenSwitch : Component
{
    bool shown;

    protected override void OnEnable()
    {
        Get<Button>()!.OnClick.Set(Toggle);
        Show();
    }

    protected override void Update()
    {
        if (shown != Window.FillsScreen)
            Show();
    }

    void Show()
    {
        shown = Window.FillsScreen;
        SwitchLook.Show(Get<Button>()!, shown);
    }

    static void Toggle()
    {
        SoundManager.PlayClick();
        Window.FillsScreen = !Window.FillsScreen;
    }
}
