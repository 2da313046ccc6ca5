using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Mouse and keyboard of the window. Collects input between updates, so that a quick press is never lost.
/// </summary>
sealed class WindowInput : IInputSource
{
    /// <summary>The keys of the keyboard that count as each key of the game.</summary>
    static readonly (Key Key, KeyboardKey[] KeyboardKeys)[] KeyMap =
    [
        .. Enum.GetValues<Key>()
            .Select(key => (Key: key, KeyboardKeys: GetKeyboardKeys(key)))
            .Where(pair => pair.KeyboardKeys.Length > 0),
    ];

    readonly LeftMouseButton leftButton = new();
    readonly SteeringMouse mouse = new(new WindowPointer());
    readonly PressedPointer pressedPointer = new();
    readonly FullScreenKeys fullScreenKeys = new(IsDown, Raylib.GetTime);

    // What has happened since the last update.

    /// <summary>Whether each <see cref="Key"/> was pressed, even if it was released at once.</summary>
    readonly bool[] pressedKeys = new bool[Enum.GetValues<Key>().Length];
    readonly StringBuilder typed = new();
    Vector2 wheel;
    Vector2 capturedMovement;
    bool isRightPressed;

    /// <summary>Far from every control, because a mouse that steers the ship points at nothing.</summary>
    static readonly Vector2 Nowhere = new(-10000);

    static KeyboardKey[] GetKeyboardKeys(Key key) =>
        key switch
        {
            Key.None => [],
            >= Key.D0 and <= Key.D9 => [KeyboardKey.Zero + (key - Key.D0), KeyboardKey.Kp0 + (key - Key.D0)],
            Key.Enter => [KeyboardKey.Enter, KeyboardKey.KpEnter],
            Key.Shift => [KeyboardKey.LeftShift, KeyboardKey.RightShift],
            Key.Control =>
            [
                KeyboardKey.LeftControl,
                KeyboardKey.RightControl,
                KeyboardKey.LeftSuper,
                KeyboardKey.RightSuper,
            ],
            Key.Alt => [KeyboardKey.LeftAlt, KeyboardKey.RightAlt],
            _ => [Enum.Parse<KeyboardKey>(key.ToString())],
        };

    /// <summary>Must be called once per frame, after the window has polled for events.</summary>
    public void Collect()
    {
        InputMethod.Update();
        StuckKeys.Update();
        leftButton.Collect(GetPointerPosition());
        isRightPressed |= Raylib.IsMouseButtonPressed(MouseButton.Right);
        capturedMovement += GameWindow.ToViewMotion(mouse.ReadMotion());
        wheel += Raylib.GetMouseWheelMoveV();
        // The queue also contains keys that were already released before this call.
        for (int code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
            OnKeyPressed((KeyboardKey)code);
        for (int character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            typed.Append(char.ConvertFromUtf32(character));
    }

    void OnKeyPressed(KeyboardKey pressed)
    {
        fullScreenKeys.OnKeyPressed(pressed);
        foreach ((Key key, KeyboardKey[] keyboardKeys) in KeyMap)
        {
            if (Array.IndexOf(keyboardKeys, pressed) >= 0)
                pressedKeys[(int)key] = true;
        }
    }

    public bool IsMouseSteering => mouse.IsSteering;

    /// <summary>Returns the pointer's position in the view.</summary>
    Vector2 GetPointerPosition()
    {
        if (!mouse.IsSteering && Raylib.IsMouseButtonDown(MouseButton.Left))
            return pressedPointer.Track(
                Raylib.GetMousePosition(),
                GameWindow.ToViewPosition(Raylib.GetMousePosition()),
                new(Raylib.GetWindowPosition(), Raylib.GetScreenWidth(), Raylib.GetScreenHeight())
            );
        pressedPointer.Release();
        return mouse.IsSteering ? Nowhere : GameWindow.ToViewPosition(Raylib.GetMousePosition());
    }

    /// <summary>Lets the mouse steer the ship or stops it, and shows or hides the pointer, as the game wants.</summary>
    public void UpdateMouseCapture(bool isFocused)
    {
        bool shouldSteer = Input.CapturesPointer && isFocused;
        if (shouldSteer && !mouse.IsSteering)
            mouse.StartSteering();
        else if (!shouldSteer && mouse.IsSteering)
            mouse.StopSteering();
        UpdatePointerVisibility(isFocused);
    }

    void UpdatePointerVisibility(bool isFocused)
    {
        // While the mouse steers the ship, it has no visible pointer. At other times, the game sometimes hides it.
        bool isHiddenByGame = Input.HidesPointer && !mouse.IsSteering;
        // The display would hide the pointer over other windows too.
        bool isOverWindow = Raylib.IsCursorOnScreen() || Raylib.IsMouseButtonDown(MouseButton.Left);
        bool canDisplayHide = XServer.SetPointerHidden(isHiddenByGame && isFocused && isOverWindow);
        // What the display cannot do is left to Raylib.
        bool mustHide = isFocused && (mouse.IsSteering || (isHiddenByGame && !canDisplayHide));
        // A captured pointer is already invisible, and hiding it would release it.
        if (mouse.IsCaptured || mustHide == Raylib.IsCursorHidden())
            return;
        if (mustHide)
            Raylib.HideCursor();
        else
            Raylib.ShowCursor();
    }

    /// <summary>Whether the key is held. Raylib alone would also return true for a stuck key.</summary>
    public static bool IsDown(KeyboardKey key) => Raylib.IsKeyDown(key) && !StuckKeys.Contains(key);

    public void Read(InputFrame frame)
    {
        Vector2 pointer = GetPointerPosition();
        frame.IsLeftHeld = leftButton.Read(ref pointer);
        frame.PointerPosition = pointer;
        frame.CapturedMovement = capturedMovement;
        frame.CapturedPosition = mouse.ReportedPosition is { } place ? GameWindow.ToViewPosition(place) : null;
        frame.IsRightHeld = isRightPressed || Raylib.IsMouseButtonDown(MouseButton.Right);
        frame.IsMiddleHeld = Raylib.IsMouseButtonDown(MouseButton.Middle);
        frame.Wheel = wheel;
        frame.TypedText = typed.Length > 0 ? typed.ToString() : "";
        ReadKeys(frame);
        typed.Clear();
        Array.Clear(pressedKeys);
        wheel = default;
        capturedMovement = default;
        isRightPressed = false;
    }

    void ReadKeys(InputFrame frame)
    {
        // For shortcuts such as Ctrl+C, the modifiers of the last update still count. A quick player may have released
        // Ctrl before this call, but it was held when C was pressed. If C has typed a character, it was not held.
        bool mayBeShortcut = frame.TypedText == "" && Array.IndexOf(pressedKeys, true) >= 0;
        foreach ((Key key, KeyboardKey[] keyboardKeys) in KeyMap)
        {
            bool isModifier = key is Key.Control or Key.Shift or Key.Alt;
            bool wasHeld = frame.Keys[(int)key];
            bool isHeld = pressedKeys[(int)key] || (mayBeShortcut && isModifier && wasHeld);
            foreach (KeyboardKey keyboardKey in keyboardKeys)
                isHeld |= IsDown(keyboardKey);
            frame.Keys[(int)key] = isHeld && !(key == Key.Enter && fullScreenKeys.CapturesEnter);
        }
        fullScreenKeys.ReleaseEnter();
    }

    public string Clipboard
    {
        get => XServer.ReadClipboard() ?? Raylib.GetClipboardText_() ?? "";
        set
        {
            Raylib.SetClipboardText(value);
            XServer.RememberOwnCopy();
        }
    }
}
