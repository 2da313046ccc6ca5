using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Keys that were let go while the desktop had the keyboard for itself: to switch between windows, or for a picture of the screen. Where it
/// comes back to this window, the window library believes them held for good.
/// </summary>
static class TakenKeys
{
    /// <summary>In seconds: the display is asked, and the game waits for its answer.</summary>
    const double Pause = 0.1;

    /// <summary>Those that mean something as long as they are held, with their numbers on the display.</summary>
    static readonly (KeyboardKey Key, int Number)[] Known =
    [
        (KeyboardKey.LeftControl, 37), (KeyboardKey.LeftShift, 50), (KeyboardKey.LeftAlt, 64), (KeyboardKey.LeftSuper, 133),
        (KeyboardKey.RightControl, 105), (KeyboardKey.RightShift, 62), (KeyboardKey.RightAlt, 108), (KeyboardKey.RightSuper, 134),
        (KeyboardKey.W, 25), (KeyboardKey.A, 38), (KeyboardKey.S, 39), (KeyboardKey.D, 40),
        (KeyboardKey.Up, 111), (KeyboardKey.Left, 113), (KeyboardKey.Down, 116), (KeyboardKey.Right, 114),
    ];

    static readonly HashSet<KeyboardKey> doubtful = [], taken = [];
    static double next;

    public static bool Has(KeyboardKey key) => taken.Contains(key);

    /// <summary>
    /// Once a drawn picture. What has only just been let go the window hears of before the second look. What is taken is looked at each time: it
    /// may be pressed anew.
    /// </summary>
    public static void Look()
    {
        if (doubtful.Count == 0 && Raylib.GetTime() < next)
            return;
        next = Raylib.GetTime() + Pause;
        foreach ((KeyboardKey key, int number) in Known)
        {
            if (!Raylib.IsKeyDown(key) || Display.Holds(number))
            {
                doubtful.Remove(key);
                taken.Remove(key);
            }
            else if (!doubtful.Add(key))
            {
                taken.Add(key);
            }
        }
    }
}
