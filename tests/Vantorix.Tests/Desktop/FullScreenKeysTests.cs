/*
 * Checks the keys that change to full screen, F11 and Alt with Enter, without a window. The set of
 * held keys and the clock are passed to FullScreenKeys as functions, so the tests control both.
 * Press and Release keep that set in step with the calls. The full-screen setting is static, so it
 * is reset before and after a test.
 */
using Raylib_cs;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public sealed class FullScreenKeysTests : IDisposable
{
    readonly HashSet<KeyboardKey> held = [];
    readonly FullScreenKeys keys;
    double time = 10;

    public FullScreenKeysTests()
    {
        WindowSettings.IsFullScreen = false;
        keys = new(held.Contains, () => time);
    }

    public void Dispose() => WindowSettings.IsFullScreen = false;

    void Press(KeyboardKey key)
    {
        held.Add(key);
        keys.OnKeyPressed(key);
    }

    /// <summary>Lets go of a key, and ends the update.</summary>
    void Release(KeyboardKey key)
    {
        held.Remove(key);
        keys.ReleaseEnter();
    }

    [Fact]
    public void F11_enters_and_leaves_full_screen_but_not_while_the_window_still_changes()
    {
        List<bool> states = [];
        // The second press comes 0.5 seconds after a change and is ignored. The third comes 2.5
        // seconds after it and switches back, and the fourth is again too early.
        foreach (double pause in (double[])[0, 0.5, 2, 0.1])
        {
            time += pause;
            Press(KeyboardKey.F11);
            Release(KeyboardKey.F11);
            states.Add(WindowSettings.IsFullScreen);
        }
        Assert.Equal([true, true, false, false], states);
    }

    /// <summary>Enter alone would start a level, which costs energy.</summary>
    [Fact]
    public void Enter_is_hidden_from_the_game_while_it_changes_to_full_screen_with_Alt()
    {
        Press(KeyboardKey.LeftAlt);
        Press(KeyboardKey.Enter);
        Assert.Equal((true, true), (WindowSettings.IsFullScreen, keys.CapturesEnter));
        // Some desktops report the held key again when the window has changed.
        Release(KeyboardKey.LeftAlt);
        // Enter is still held, so letting go of Alt has not ended its capture, and the repeated
        // report must not switch back.
        keys.OnKeyPressed(KeyboardKey.Enter);
        Assert.Equal((true, true), (WindowSettings.IsFullScreen, keys.CapturesEnter));
        Release(KeyboardKey.Enter);
        Assert.False(keys.CapturesEnter);

        // Enough time has passed for another change, so the missing Alt is the reason that nothing
        // switches.
        time += 2;
        Press(KeyboardKey.Enter);
        Assert.Equal((true, false), (WindowSettings.IsFullScreen, keys.CapturesEnter));
    }
}
