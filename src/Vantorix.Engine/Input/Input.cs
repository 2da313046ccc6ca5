using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The player's input: one pointer, which is the mouse, and the keyboard.</summary>
public static class Input
{
    static readonly InputFrame CurrentFrame = new();
    static readonly bool[] PreviousKeys = new bool[CurrentFrame.Keys.Length];
    static bool wasLeftHeld;
    static bool wasRightHeld;
    static bool wasMiddleHeld;
    static IInputSource? source;

    /// <summary>Used while there is no source.</summary>
    static string ownClipboard = "";

    /// <summary>When the player last used the mouse or the keyboard.</summary>
    static double lastInputTime = double.NegativeInfinity;

    /// <summary>Whether the key that ended the typing in a text field is still held.</summary>
    static bool isTypingKeyHeld;

    /// <summary>Whether Escape has just closed a list, so that it does not also mean going back.</summary>
    static bool isBackUsed;

    static Input()
    {
        World.OnPhase(FramePhase.Input, ReadSource);
        World.OnReset(Reset);
    }

    public static IInputSource? Source
    {
        get => source;
        set
        {
            source = value;
            CurrentFrame.Clear();
        }
    }

    /// <summary>Position in the 720 × 1280 view, y up from the lower left corner.</summary>
    public static Vector2 PointerPosition => CurrentFrame.PointerPosition;

    public static bool WasPointerPressed => CurrentFrame.IsLeftHeld && !wasLeftHeld;
    public static bool IsPointerHeld => CurrentFrame.IsLeftHeld;
    public static bool WasPointerReleased => !CurrentFrame.IsLeftHeld && wasLeftHeld;

    /// <summary>Whether the right mouse button was pressed in this update.</summary>
    public static bool WasRightButtonPressed => CurrentFrame.IsRightHeld && !wasRightHeld;

    /// <summary>Whether the middle mouse button was pressed in this update. Only developer tools use it.</summary>
    public static bool WasMiddleButtonPressed => CurrentFrame.IsMiddleHeld && !wasMiddleHeld;

    public static Vector2 Wheel => CurrentFrame.Wheel;

    /// <summary>Whether the pointer is over a control, so that the battle should not take it for steering.</summary>
    public static bool IsPointerOverUI => PointerDispatcher.IsPointerOverUI;

    /// <summary>The control that would receive a press.</summary>
    public static UIGraphic? HoveredControl =>
        PointerDispatcher.HoveredControl.Exists() ? PointerDispatcher.HoveredControl : null;

    /// <summary>Whether to hide the system's mouse pointer, which would be in the way.</summary>
    public static bool HidesPointer { get; set; }

    /// <summary>
    /// Whether the mouse is captured to steer the ship. It then has no position and no limits, and reports its
    /// <see cref="CapturedMovement"/>.
    /// </summary>
    public static bool CapturesPointer { get; set; }

    /// <summary>Movement of a captured mouse in view units, y up; otherwise zero.</summary>
    public static Vector2 CapturedMovement => CurrentFrame.CapturedMovement;

    /// <summary>
    /// Position of a captured device that reports positions instead of movements, such as a tablet or a remote desktop.
    /// Otherwise null.
    /// </summary>
    public static Vector2? CapturedPosition => CurrentFrame.CapturedPosition;

    /// <summary>Returns false while a text field is in use, because its keys only type letters.</summary>
    public static bool WasKeyPressed(Key key) => !IsTyping && WasKeyPressedAnywhere(key);

    public static bool IsKeyHeld(Key key) => !IsTyping && IsKeyHeldAnywhere(key);

    public static bool WasKeyReleased(Key key) => !IsTyping && PreviousKeys[(int)key] && !CurrentFrame.Keys[(int)key];

    /// <summary>Direction of the arrow keys or WASD, with a length of at most 1.</summary>
    public static Vector2 Steering
    {
        get
        {
            Vector2 direction = new(
                OneIfHeld(Key.Right, Key.D) - OneIfHeld(Key.Left, Key.A),
                OneIfHeld(Key.Up, Key.W) - OneIfHeld(Key.Down, Key.S)
            );
            return direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;
        }
    }

    static float OneIfHeld(Key key, Key alternative) => IsKeyHeld(key) || IsKeyHeld(alternative) ? 1 : 0;

    /// <summary>Whether Escape was released, which means going back.</summary>
    public static bool WasBackReleased => WasKeyReleased(Key.Escape) && !isBackUsed;

    /// <summary>Like <see cref="WasKeyPressed"/>, but also while a text field is in use.</summary>
    internal static bool WasKeyPressedAnywhere(Key key) => CurrentFrame.Keys[(int)key] && !PreviousKeys[(int)key];

    internal static bool IsKeyHeldAnywhere(Key key) => CurrentFrame.Keys[(int)key];

    /// <summary>Whether the keyboard belongs to a text field.</summary>
    public static bool IsTyping => InputField.Focused.Exists() || isTypingKeyHeld;

    /// <summary>
    /// Hides the key that ended the typing from the screen behind the text field, even when it is released.
    /// </summary>
    internal static void EndTyping() => isTypingKeyHeld = true;

    public static string TypedText => CurrentFrame.TypedText;

    public static string Clipboard
    {
        get => source?.Clipboard ?? ownClipboard;
        set
        {
            ownClipboard = value;
            if (source != null)
                source.Clipboard = value;
        }
    }

    /// <summary>
    /// Seconds since the mouse was last moved or pressed, its wheel turned, or a key pressed or released. Held keys do
    /// not count, because a key that the desktop has taken may seem held for ever.
    /// </summary>
    public static double IdleSeconds => Time.UnscaledNow - lastInputTime;

    /// <summary>
    /// Whether there was no input for a second. Popups that open by themselves wait for this, or they could take a
    /// press that was meant for a button.
    /// </summary>
    public static bool IsIdle => IdleSeconds > 1;

    /// <summary>Reads the input of this update, and tells the controls about it.</summary>
    static void ReadSource()
    {
        if (source == null)
            return;
        // Check only these two keys: others may seem held for ever after the desktop has taken them.
        if (isTypingKeyHeld && !IsKeyHeldAnywhere(Key.Enter) && !IsKeyHeldAnywhere(Key.Escape))
            isTypingKeyHeld = false;
        ReadFrame(source);
        isBackUsed = WasKeyReleased(Key.Escape) && Dropdown.CloseOpenList();
        PointerDispatcher.SendEvents();
    }

    static void ReadFrame(IInputSource from)
    {
        CurrentFrame.Keys.CopyTo(PreviousKeys, 0);
        wasLeftHeld = CurrentFrame.IsLeftHeld;
        wasRightHeld = CurrentFrame.IsRightHeld;
        wasMiddleHeld = CurrentFrame.IsMiddleHeld;
        Vector2 previousPointer = CurrentFrame.PointerPosition;
        Vector2? previousCapturedPosition = CurrentFrame.CapturedPosition;
        CurrentFrame.Wheel = default;
        CurrentFrame.CapturedMovement = default;
        CurrentFrame.TypedText = "";
        from.Read(CurrentFrame);
        bool hasMouseMoved =
            CurrentFrame.PointerPosition != previousPointer
            || CurrentFrame.CapturedMovement != default
            || (CurrentFrame.CapturedPosition != null && CurrentFrame.CapturedPosition != previousCapturedPosition);
        bool isMouseUsed =
            hasMouseMoved
            || CurrentFrame.IsLeftHeld
            || CurrentFrame.IsRightHeld
            || CurrentFrame.IsMiddleHeld
            || CurrentFrame.Wheel != default;
        if (isMouseUsed || !CurrentFrame.Keys.SequenceEqual(PreviousKeys))
            lastInputTime = Time.UnscaledNow;
    }

    static void Reset()
    {
        CurrentFrame.Clear();
        Array.Clear(PreviousKeys);
        wasLeftHeld = false;
        wasRightHeld = false;
        wasMiddleHeld = false;
        isTypingKeyHeld = false;
        HidesPointer = false;
        CapturesPointer = false;
        lastInputTime = double.NegativeInfinity;
        PointerDispatcher.Reset();
    }
}
