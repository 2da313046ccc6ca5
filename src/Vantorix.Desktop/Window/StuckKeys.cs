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

    /// <summary>
    /// Checks in a row that must find a key released before it counts as stuck. After a normal release, GLFW has
    /// noticed it by the second check.
    /// </summary>
    const int MinFailedChecks = 2;

    /// <summary>
    /// The keys that are released although GLFW believes that they are held, and how many checks in a row have found
    /// this.
    /// </summary>
    static readonly Dictionary<KeyboardKey, int> FailedChecks = [];

    /// <summary>When to check again.</summary>
    static double nextCheck;

    public static bool Contains(KeyboardKey key) => FailedChecks.GetValueOrDefault(key) >= MinFailedChecks;

    /// <summary>Must be called once per frame.</summary>
    public static void Update()
    {
        // A key that has failed a check may be pressed again at any time, so check it in every frame.
        if (FailedChecks.Count == 0 && Raylib.GetTime() < nextCheck)
            return;
        nextCheck = Raylib.GetTime() + SecondsBetweenChecks;
        foreach ((KeyboardKey key, int code) in KeysToCheck)
        {
            bool isWronglyDown = Raylib.IsKeyDown(key) && !XServer.IsKeyHeld(code);
            if (isWronglyDown)
                FailedChecks[key] = FailedChecks.GetValueOrDefault(key) + 1;
            else
                FailedChecks.Remove(key);
        }
    }
}
