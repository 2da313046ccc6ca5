/*
 * Update compares the window with the state last drawn, so Toggle only changes the setting and
 * leaves the redrawing to Update.
 */
namespace Vantorix.Game;

/// <summary>The switch for full screen. It also follows changes made with the key.</summary>
public sealed class FullScreenSwitch : Component
{
    bool isShownAsOn;

    protected override void OnEnable()
    {
        Get<Button>()!.Clicked.SetOnlyListener(Toggle);
        // Draws the first state, because Update does nothing while the window matches the initial
        // false.
        Refresh();
    }

    protected override void Update()
    {
        if (isShownAsOn != WindowSettings.IsFullScreen)
            Refresh();
    }

    void Refresh()
    {
        isShownAsOn = WindowSettings.IsFullScreen;
        SwitchLook.Show(Get<Button>()!, isShownAsOn);
    }

    static void Toggle()
    {
        SoundManager.PlayClick();
        WindowSettings.IsFullScreen = !WindowSettings.IsFullScreen;
    }
}
