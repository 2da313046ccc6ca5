using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// The main mouse button, one state an update. The window tells only how the button stands whenever it is asked, so a tap
/// on a touchpad, which goes down and up in no time, would never have been. But every press and release also ends a
/// gesture: one that is begun before each look, and gone afterwards, gives away what happened in between.
/// </summary>
sealed class Clicks
{
    const int GestureEvent = 17;
    const Gesture Sign = Gesture.PinchIn;

    readonly Queue<(bool Down, Vector2 At)> changes = new();
    bool wasDown, isDown;

    /// <summary>Before the window hears from the system.</summary>
    public static unsafe void Watch()
    {
        AutomationEvent begun = new() { Type = GestureEvent };
        begun.Params[0] = (int)Sign;
        Raylib.PlayAutomationEvent(begun);
    }

    /// <summary>Afterwards.</summary>
    public void Collect(Vector2 at)
    {
        bool now = Raylib.IsMouseButtonDown(MouseButton.Left);
        bool isBack = now == wasDown && Raylib.GetGestureDetected() != Sign && !IsOtherButton();
        if (isBack)
            changes.Enqueue((!now, at));
        if (isBack || now != wasDown)
            changes.Enqueue((now, at));
        wasDown = now;
    }

    static bool IsOtherButton() => IsChanged(MouseButton.Right) || IsChanged(MouseButton.Middle);

    static bool IsChanged(MouseButton button) => Raylib.IsMouseButtonPressed(button) || Raylib.IsMouseButtonReleased(button);

    /// <summary>Whether it is down in this update, and where the mouse was when it changed.</summary>
    public bool Read(ref Vector2 pointer)
    {
        if (changes.TryDequeue(out (bool Down, Vector2 At) change))
            (isDown, pointer) = change;
        return isDown;
    }
}
