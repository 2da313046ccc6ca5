namespace Vantorix.Engine;

/// <summary>Repeats a key that is held down.</summary>
sealed class KeyRepeat
{
    /// <summary>Seconds until a held key is repeated for the first time.</summary>
    const double FirstPause = 0.4;

    /// <summary>Seconds between two repetitions.</summary>
    const double Pause = 0.035;

    static readonly Key[] Keys =
    [
        Key.Left,
        Key.Right,
        Key.Up,
        Key.Down,
        Key.Home,
        Key.End,
        Key.Backspace,
        Key.Delete,
        Key.A,
        Key.C,
        Key.V,
        Key.X,
    ];

    /// <summary>The key that is repeated, or None.</summary>
    Key held;
    double nextRepeatTime;

    /// <summary>Stops repeating a key that is held down.</summary>
    public void Reset() => held = Key.None;

    /// <summary>Returns the key that has been pressed or is repeated in this frame, or None.</summary>
    public Key ReadKey()
    {
        foreach (Key key in Keys)
        {
            if (!Input.WasKeyPressedAnywhere(key))
                continue;
            held = key;
            nextRepeatTime = Time.UnscaledNow + FirstPause;
            return key;
        }
        if (held != Key.None && !Input.IsKeyHeldAnywhere(held))
            held = Key.None;
        if (held == Key.None || Time.UnscaledNow < nextRepeatTime)
            return Key.None;
        nextRepeatTime = Time.UnscaledNow + Pause;
        return held;
    }
}
