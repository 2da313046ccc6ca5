using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The player's input: one pointer, which is the mouse, and the keyboard.</summary>
public static class Input
{
    static readonly InputFrame Now = new();
    static readonly bool[] KeysBefore = new bool[Now.Keys.Length];
    static bool pressedBefore;
    static bool rightBefore;
    static bool middleBefore;
    static IInputBackend? backend;
    static string ownClipboard = "";

    static Input()
    {
        World.OnPhase(Phase.Input, Tick);
        World.OnReset(Reset);
    }

    public static IInputBackend? Backend
    {
        get => backend;
        set
        {
            backend = value;
            Now.Clear();
        }
    }

    /// <summary>Position in the 720 × 1280 view, y up from the lower left corner.</summary>
    public static Vector2 Pointer => Now.Pointer;

    public static bool PointerDown => Now.Pressed && !pressedBefore;
    public static bool PointerHeld => Now.Pressed;
    public static bool PointerUp => !Now.Pressed && pressedBefore;

    /// <summary>Whether the right mouse button was pressed in this update.</summary>
    public static bool RightButtonDown => Now.Second && !rightBefore;

    /// <summary>Whether the middle mouse button was pressed in this update. Only developer tools use it.</summary>
    public static bool MiddleButtonDown => Now.Middle && !middleBefore;

    /// <summary>Whether the pointer is over a control, so that the battle should not take it for steering.</summary>
    public static bool IsOverUI => PointerDispatcher.IsOverUI;

    /// <summary>The control that would receive a press.</summary>
    public static Graphic? HoveredControl =>
        PointerDispatcher.HoveredControl.IsAlive() ? PointerDispatcher.HoveredControl : null;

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

    static double lastInputTime = double.NegativeInfinity;

    /// <summary>Whether to hide the system's mouse pointer, which would be in the way.</summary>
    public static bool HidesPointer { get; set; }

    /// <summary>
    /// Whether the mouse is captured to steer the ship. It then has no position and no limits, and reports its <see
    /// cref="Motion"/>.
    /// </summary>
    public static bool CapturesPointer { get; set; }

    /// <summary>Movement of a captured mouse in view units, y up; otherwise zero.</summary>
    public static Vector2 Motion => Now.Motion;

    /// <summary>
    /// Position of a captured mouse that reports positions, because its movement stops at the screen's edge. Otherwise
    /// null.
    /// </summary>
    public static Vector2? CapturedPosition => Now.Place;

    public static Vector2 Wheel => Now.Wheel;

    /// <summary>Returns false while a text field is in use, because its keys only type letters.</summary>
    public static bool KeyDown(Key key) => !IsTyping && RawDown(key);

    public static bool KeyHeld(Key key) => !IsTyping && RawHeld(key);

    public static bool KeyUp(Key key) => !IsTyping && KeysBefore[(int)key] && !Now.Keys[(int)key];

    /// <summary>Direction of the arrow keys or WASD, with a length of at most 1.</summary>
    public static Vector2 Steering
    {
        get
        {
            Vector2 direction = new(
                Axis(Key.Right, Key.D) - Axis(Key.Left, Key.A),
                Axis(Key.Up, Key.W) - Axis(Key.Down, Key.S)
            );
            return direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction;
        }
    }

    /// <summary>Whether Escape was released, which means going back.</summary>
    public static bool BackReleased => KeyUp(Key.Escape) && !backUsed;

    public static string Typed => Now.Typed;

    public static string Clipboard
    {
        get => backend?.Clipboard ?? ownClipboard;
        set
        {
            ownClipboard = value;
            if (backend != null)
                backend.Clipboard = value;
        }
    }

    public static bool IsTyping => InputField.Focused.IsAlive() || typingEnded;

    static bool typingEnded;
    static bool backUsed;

    internal static bool RawDown(Key key) => Now.Keys[(int)key] && !KeysBefore[(int)key];

    internal static bool RawHeld(Key key) => Now.Keys[(int)key];

    /// <summary>
    /// Hides the key that ended the typing from the screen behind the text field, even when it is released.
    /// </summary>
    internal static void EndTyping() => typingEnded = true;

    static float Axis(Key key, Key alternative) => KeyHeld(key) || KeyHeld(alternative) ? 1 : 0;

    static void Tick()
    {
        if (backend == null)
            return;
        // Check only these two keys: others may seem held for ever after the desktop has taken them.
        if (typingEnded && !RawHeld(Key.Enter) && !RawHeld(Key.Escape))
            typingEnded = false;
        Now.Keys.CopyTo(KeysBefore, 0);
        pressedBefore = Now.Pressed;
        rightBefore = Now.Second;
        middleBefore = Now.Middle;
        Vector2 previousPointer = Now.Pointer;
        Vector2? previousPlace = Now.Place;
        Now.Wheel = Now.Motion = default;
        Now.Typed = "";
        backend.Read(Now);
        bool hasMouseMoved =
            Now.Pointer != previousPointer
            || Now.Motion != default
            || (Now.Place != null && Now.Place != previousPlace);
        bool isMouseUsed = hasMouseMoved || Now.Pressed || Now.Second || Now.Middle || Now.Wheel != default;
        if (isMouseUsed || !Now.Keys.SequenceEqual(KeysBefore))
            lastInputTime = Time.UnscaledNow;
        backUsed = KeyUp(Key.Escape) && Dropdown.CloseOpen();
        PointerDispatcher.Tick();
    }

    static void Reset()
    {
        Now.Clear();
        Array.Clear(KeysBefore);
        pressedBefore = false;
        rightBefore = false;
        typingEnded = false;
        HidesPointer = false;
        CapturesPointer = false;
        lastInputTime = double.NegativeInfinity;
        PointerDispatcher.Reset();
    }
}
