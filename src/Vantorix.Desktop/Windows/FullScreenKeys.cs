using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>F11, and Alt with Enter as in many games on Windows.</summary>
sealed class FullScreenKeys
{
    /// <summary>In seconds. As the window changes its size some desktops take the keys from it for a moment, and one that is still held seems to be pressed anew.</summary>
    const double Held = 0.8;

    double changed = -Held;
    bool wasEnter;

    /// <summary>The right one writes letters.</summary>
    static bool HasAlt => WindowInput.IsDown(KeyboardKey.LeftAlt);

    /// <summary>This Enter is for the window, until it is let go. For the game it would start a level, which costs energy.</summary>
    public bool HasEnter { get; private set; }

    public void Hear(KeyboardKey pressed)
    {
        bool isEnter = pressed is KeyboardKey.Enter or KeyboardKey.KpEnter, isOurs = pressed == KeyboardKey.F11 || (isEnter && HasAlt);
        bool hasChanged = Raylib.GetTime() - changed <= Held;
        HasEnter |= isEnter && (isOurs || (hasChanged && wasEnter));
        if (isOurs && !hasChanged)
            (Window.FillsScreen, changed, wasEnter) = (!Window.FillsScreen, Raylib.GetTime(), isEnter);
    }

    public void LetGo() => HasEnter &= Raylib.IsKeyDown(KeyboardKey.Enter) || Raylib.IsKeyDown(KeyboardKey.KpEnter);
}
