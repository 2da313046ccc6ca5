/*
 * Collect adds up what happened since the last Read: the left button's press, the wheel, struck
 * keys and letters. Read joins that with what is held at this moment, fills the frame with it and
 * empties the store. So several pictures before one Read add up, and a second Read without a
 * Collect between sees only what is still held. F11 is also passed on through IsFullScreenWanted,
 * which Read leaves alone.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Mouse and keyboard of the window. Gathers between updates, so that a quick press is never lost.</summary>
sealed class WindowInput : IInputBackend
{
    /// <summary>
    /// Keys with nothing on the keyboard, such as None, are dropped here, so Read never writes
    /// their places in the frame.
    /// </summary>
    static readonly (Key Key, KeyboardKey[] Keys)[] Keys = [.. Enum.GetValues<Key>().Select(k => (k, KeysFor(k))).Where(pair => pair.Item2.Length > 0)];

    /// <summary>
    /// Indexed by the key's own value, so the values of Key have to stay below their count.
    /// </summary>
    readonly bool[] struck = new bool[Enum.GetValues<Key>().Length];
    readonly StringBuilder typed = new();
    Vector2 wheel;
    bool pressed;

    /// <summary>Set by the key, unset by who acts on it.</summary>
    public bool IsFullScreenWanted { get; set; }

    /// <summary>
    /// D3 becomes Three and Kp3, as the digits follow each other in both enums. A key that falls
    /// through to the last case must have the same name in KeyboardKey, or Enum.Parse throws when
    /// the class is first used.
    /// </summary>
    static KeyboardKey[] KeysFor(Key key) => key switch
    {
        Key.None => [],
        >= Key.D0 and <= Key.D9 => [KeyboardKey.Zero + (key - Key.D0), KeyboardKey.Kp0 + (key - Key.D0)],
        Key.Enter => [KeyboardKey.Enter, KeyboardKey.KpEnter],
        Key.Shift => [KeyboardKey.LeftShift, KeyboardKey.RightShift],
        Key.Control => [KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftSuper, KeyboardKey.RightSuper],
        Key.Alt => [KeyboardKey.LeftAlt, KeyboardKey.RightAlt],
        _ => [Enum.Parse<KeyboardKey>(key.ToString())],
    };

    /// <summary>Once a drawn picture, after the window has heard from the system.</summary>
    public void Collect()
    {
        pressed |= Raylib.IsMouseButtonPressed(MouseButton.Left);
        wheel += Raylib.GetMouseWheelMoveV();
        // The queue also knows keys that were let go before anybody looked.
        for (int code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
        {
            IsFullScreenWanted |= (KeyboardKey)code == KeyboardKey.F11;
            foreach ((Key key, KeyboardKey[] keys) in Keys)
                struck[(int)key] |= Array.IndexOf(keys, (KeyboardKey)code) >= 0;
        }
        // A character beyond 16 bits, such as an emoji, becomes two chars, which a plain cast
        // would cut.
        for (int character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            typed.Append(char.ConvertFromUtf32(character));
    }

    public void Read(InputFrame into)
    {
        into.Pointer = GameWindow.Pointer;
        // A click that began and ended between two updates still counts as pressed for one of
        // them.
        into.Pressed = pressed || Raylib.IsMouseButtonDown(MouseButton.Left);
        into.Middle = Raylib.IsMouseButtonDown(MouseButton.Middle);
        into.Wheel = wheel;
        into.Typed = typed.Length > 0 ? typed.ToString() : "";
        foreach ((Key key, KeyboardKey[] keys) in Keys)
        {
            bool held = struck[(int)key];
            foreach (KeyboardKey one in keys)
                held |= Raylib.IsKeyDown(one);
            into.Keys[(int)key] = held;
        }
        typed.Clear();
        Array.Clear(struck);
        (wheel, pressed) = (default, false);
    }

    public string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
