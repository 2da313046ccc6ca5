namespace Vantorix.Engine;

/// <summary>Repeats a key that is held down.</summary>
sealed class KeyRepeat
{
    const double FirstPause = 0.4;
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

    Key held;
    double next;

    public void Reset() => held = Key.None;

    public Key Next()
    {
        foreach (Key key in Keys)
        {
            if (!Input.RawDown(key))
                continue;
            (held, next) = (key, Time.UnscaledNow + FirstPause);
            return key;
        }
        if (held == Key.None || !Input.RawHeld(held))
            return held = Key.None;
        if (Time.UnscaledNow < next)
            return Key.None;
        next = Time.UnscaledNow + Pause;
        return held;
    }
}
