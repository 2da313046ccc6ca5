using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Toggles full screen with F11, and with Alt+Enter as in many games on Windows.</summary>
/// <param name="isKeyDown">Returns whether a key is held.</param>
/// <param name="getTime">Returns the time in seconds.</param>
public sealed class FullScreenKeys(Func<KeyboardKey, bool> isKeyDown, Func<double> getTime)
{
    /// <summary>
    /// Seconds after a change in which the keys are ignored. While the window changes its size, some desktops take the
    /// keyboard from it for a moment, and a key that is still held seems to be pressed again.
    /// </summary>
    const double IgnoreSeconds = 0.8;

    /// <summary>When the window last entered or left full screen.</summary>
    double changedAt = -IgnoreSeconds;

    /// <summary>Whether Alt+Enter has caused that change, and not F11.</summary>
    bool wasChangedByEnter;

    /// <summary>The right Alt key is AltGr, which types characters.</summary>
    bool IsAltHeld => isKeyDown(KeyboardKey.LeftAlt);

    /// <summary>
    /// Whether the game does not see the Enter key until the player releases it. Otherwise, the key would start a
    /// level, which costs energy.
    /// </summary>
    public bool CapturesEnter { get; private set; }

    public void OnKeyPressed(KeyboardKey pressed)
    {
        bool isEnter = pressed is KeyboardKey.Enter or KeyboardKey.KpEnter;
        bool isAltEnter = isEnter && IsAltHeld;
        bool hasJustChanged = getTime() - changedAt <= IgnoreSeconds;
        // Right after Alt+Enter, Enter may still be held although Alt is not.
        bool isFromLastAltEnter = isEnter && hasJustChanged && wasChangedByEnter;
        if (isAltEnter || isFromLastAltEnter)
            CapturesEnter = true;
        if ((isAltEnter || pressed == KeyboardKey.F11) && !hasJustChanged)
            ToggleFullScreen(isEnter);
    }

    void ToggleFullScreen(bool isByEnter)
    {
        WindowSettings.IsFullScreen = !WindowSettings.IsFullScreen;
        changedAt = getTime();
        wasChangedByEnter = isByEnter;
    }

    /// <summary>
    /// Gives the Enter key back to the game if it is up. Must be called once per update, after reading the keys.
    /// </summary>
    public void ReleaseEnter()
    {
        bool isEnterHeld = isKeyDown(KeyboardKey.Enter) || isKeyDown(KeyboardKey.KpEnter);
        if (!isEnterHeld)
            CapturesEnter = false;
    }
}
