namespace Vantorix.Game;

/// <summary>Shows a button as on or off, by fading between its children "On" and "Off".</summary>
static class SwitchLook
{
    const float FadeSeconds = 0.14f;

    public static void Show(Button button, bool on)
    {
        Fade(button.Transform.Find("On"), on);
        Fade(button.Transform.Find("Off"), !on);
    }

    static void Fade(Transform? child, bool isVisible) =>
        child?.GameObject.Get<Image>()?.TweenAlpha(isVisible ? 1 : 0, FadeSeconds).RunWhilePaused();
}
