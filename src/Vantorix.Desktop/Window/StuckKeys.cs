using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Detects keys that were released while the desktop had the keyboard, such as to switch windows or take a screenshot.
/// GLFW believes that they are still held when the window gets the keyboard back.
/// </summary>
static class StuckKeys
{
    /// <summary>Seconds between checks. Each one is a blocking round trip to the X server.</summary>
    const double SecondsBetweenChecks = 0.1;

    /// <summary>Keys that have an effect while they are held, with their X key codes.</summary>
    static readonly (KeyboardKey Key, int Code)[] KeysToCheck =
    [
        (KeyboardKey.LeftControl, 37),
        (KeyboardKey.LeftShift, 50),
        (KeyboardKey.LeftAlt, 64),
        (KeyboardKey.LeftSuper, 133),
        (KeyboardKey.RightControl, 105),
        (KeyboardKey.RightShift, 62),
        (KeyboardKey.RightAlt, 108),
        (KeyboardKey.RightSuper, 134),
        (KeyboardKey.W, 25),
        (KeyboardKey.A, 38),
        (KeyboardKey.S, 39),
        (KeyboardKey.D, 40),
        (KeyboardKey.Up, 111),
        (KeyboardKey.Left, 113),
        (KeyboardKey.Down, 116),
        (KeyboardKey.Right, 114),
    ];

    /// <summary>Keys that the last check found released, although GLFW believes that they are held.</summary>
    static readonly HashSet<KeyboardKey> DoubtfulKeys = [];

    /// <summary>Keys for which the check after that found the same.</summary>
    static readonly HashSet<KeyboardKey> ConfirmedKeys = [];

    /// <summary>When to check again.</summary>
    static double nextCheck;

    public static bool Has(KeyboardKey key) => ConfirmedKeys.Contains(key);

    /// <summary>
    /// Must be called once per frame. A key counts as released only at the second check, because GLFW has noticed a
    /// normal release by then. Keys found are then checked in every frame, as they may be pressed again.
    /// </summary>
    public static void Update()
    {
        if (DoubtfulKeys.Count == 0 && Raylib.GetTime() < nextCheck)
            return;
        nextCheck = Raylib.GetTime() + SecondsBetweenChecks;
        foreach ((KeyboardKey key, int code) in KeysToCheck)
        {
            bool isWronglyDown = Raylib.IsKeyDown(key) && !XServer.IsKeyHeld(code);
            if (!isWronglyDown)
            {
                DoubtfulKeys.Remove(key);
                ConfirmedKeys.Remove(key);
                continue;
            }
            bool wasDoubtful = !DoubtfulKeys.Add(key);
            if (wasDoubtful)
                ConfirmedKeys.Add(key);
        }
    }
}
