namespace Vantorix.Game;

/// <summary>The switch for full screen. It also follows changes made with the key.</summary>
public sealed class FullScreenSwitch : Component
{
    bool isShownAsOn;

    protected override void OnEnable()
    {
        Get<Button>()!.OnClick.SetOnlyListener(Toggle);
        Show();
    }

    protected override void Update()
    {
        if (isShownAsOn != WindowSettings.FillsScreen)
            Show();
    }

    void Show()
    {
        isShownAsOn = WindowSettings.FillsScreen;
        SwitchLook.Show(Get<Button>()!, isShownAsOn);
    }

    static void Toggle()
    {
        SoundManager.PlayClick();
        WindowSettings.FillsScreen = !WindowSettings.FillsScreen;
    }
}
