using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The player's hands: one finger, which is the mouse, and the keyboard.</summary>
public static class Input
{
    static readonly InputFrame Now = new();
    static readonly bool[] Before = new bool[Now.Keys.Length];
    static bool pressedBefore, secondBefore, middleBefore;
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

    /// <summary>In the 720 × 1280 view, y up from the lower left corner.</summary>
    public static Vector2 Pointer => Now.Pointer;

    public static bool PointerDown => Now.Pressed && !pressedBefore;
    public static bool PointerHeld => Now.Pressed;
    public static bool PointerUp => !Now.Pressed && pressedBefore;

    /// <summary>The mouse's other button.</summary>
    public static bool SecondDown => Now.Second && !secondBefore;

    /// <summary>The mouse's middle button, which no player needs.</summary>
    public static bool MiddleDown => Now.Middle && !middleBefore;

    /// <summary>The finger rests on a control: the battle should not take it for steering.</summary>
    public static bool IsOverUI => Pointers.IsOverUI;

    /// <summary>The control that a press would go to.</summary>
    public static Graphic? Over => Pointers.Over.IsAlive() ? Pointers.Over : null;

    /// <summary>Seconds since the mouse was last moved, turned or pressed, or a key went down or up. One that the desktop has taken may count as held for good.</summary>
    public static double StillFor => Time.UnscaledNow - lastMoved;

    /// <summary>A hand on its way to a button, or on Escape, would lose its press to whatever comes by itself.</summary>
    public static bool IsAtRest => StillFor > 1;

    static double lastMoved = double.NegativeInfinity;

    /// <summary>The system's arrow would lie in the way.</summary>
    public static bool HidesPointer { get; set; }

    /// <summary>The mouse steers: it belongs to the game alone, has no place and no end, and tells its <see cref="Motion"/>.</summary>
    public static bool CatchesPointer { get; set; }

    /// <summary>In the view's units, y up. Only a caught mouse has it.</summary>
    public static Vector2 Motion => Now.Motion;

    /// <summary>Where the caught mouse has come to, if it is one that tells places: its motion ends at the edge.</summary>
    public static Vector2? MotionEnd => Now.Place;

    public static Vector2 Wheel => Now.Wheel;

    /// <summary>While a text is being typed its keys mean letters and nothing else.</summary>
    public static bool KeyDown(Key key) => !IsTyping && RawDown(key);

    public static bool KeyHeld(Key key) => !IsTyping && RawHeld(key);

    public static bool KeyUp(Key key) => !IsTyping && Before[(int)key] && !Now.Keys[(int)key];

    /// <summary>The arrow keys or WASD as a direction, at most 1 long.</summary>
    public static Vector2 Steering
    {
        get
        {
            Vector2 way = new(Axis(Key.Right, Key.D) - Axis(Key.Left, Key.A), Axis(Key.Up, Key.W) - Axis(Key.Down, Key.S));
            return way.LengthSquared() > 1 ? Vector2.Normalize(way) : way;
        }
    }

    /// <summary>Escape was let go: the way back.</summary>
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

    static bool typingEnded, backUsed;

    internal static bool RawDown(Key key) => Now.Keys[(int)key] && !Before[(int)key];

    internal static bool RawHeld(Key key) => Now.Keys[(int)key];

    /// <summary>The key that ends a text must not be heard by the screen behind it, not even when it is let go.</summary>
    internal static void EndTyping() => typingEnded = true;

    static float Axis(Key one, Key other) => KeyHeld(one) || KeyHeld(other) ? 1 : 0;

    static void Tick()
    {
        if (backend == null)
            return;
        // Others may count as held for good, once the desktop has taken them.
        if (typingEnded && !RawHeld(Key.Enter) && !RawHeld(Key.Escape))
            typingEnded = false;
        Now.Keys.CopyTo(Before, 0);
        (pressedBefore, secondBefore, middleBefore) = (Now.Pressed, Now.Second, Now.Middle);
        Vector2 before = Now.Pointer;
        Now.Wheel = Now.Motion = default;
        Now.Typed = "";
        backend.Read(Now);
        if (Now.Pointer != before || Now.Pressed || Now.Wheel != default || !Now.Keys.SequenceEqual(Before))
            lastMoved = Time.UnscaledNow;
        backUsed = KeyUp(Key.Escape) && Dropdown.CloseOpen();
        Pointers.Tick();
    }

    static void Reset()
    {
        Now.Clear();
        Array.Clear(Before);
        pressedBefore = secondBefore = typingEnded = HidesPointer = CatchesPointer = false;
        lastMoved = double.NegativeInfinity;
        Pointers.Forget();
    }
}
