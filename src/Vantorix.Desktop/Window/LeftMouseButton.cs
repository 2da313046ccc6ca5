using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// The main mouse button, with one state per update. Raylib only knows its state at the moment of polling, so a tap on
/// a touchpad, which goes down and up in between, would be lost. To notice it, a gesture is started before each
/// polling. Every press or release of a button ends it.
/// </summary>
sealed class LeftMouseButton
{
    /// <summary>Raylib's number for an event that starts a gesture.</summary>
    const int GestureEvent = 17;

    /// <summary>The gesture whose end shows that a button was used. The game itself knows no gestures.</summary>
    const Gesture MarkerGesture = Gesture.PinchIn;

    /// <summary>Each press and release, for one update each.</summary>
    readonly Queue<(bool IsDown, Vector2 Pointer)> changes = new();

    /// <summary>Whether the button was down at the last polling.</summary>
    bool wasDown;

    /// <summary>Whether the button is down in the current update.</summary>
    bool isDown;

    /// <summary>Must be called before the window polls for events.</summary>
    public static unsafe void StartMarkerGesture()
    {
        AutomationEvent gesture = new() { Type = GestureEvent };
        gesture.Params[0] = (int)MarkerGesture;
        Raylib.PlayAutomationEvent(gesture);
    }

    /// <summary>Must be called after the window has polled for events.</summary>
    public void Collect(Vector2 pointer)
    {
        bool isDownNow = Raylib.IsMouseButtonDown(MouseButton.Left);
        bool isGestureGone = Raylib.GetGestureDetected() != MarkerGesture;
        bool hasChangedTwice = isDownNow == wasDown && isGestureGone && !HasOtherButtonChanged();
        if (hasChangedTwice)
        {
            changes.Enqueue((!isDownNow, pointer));
            changes.Enqueue((isDownNow, pointer));
        }
        else if (isDownNow != wasDown)
        {
            changes.Enqueue((isDownNow, pointer));
        }
        wasDown = isDownNow;
    }

    /// <summary>Whether another button may have ended the gesture.</summary>
    static bool HasOtherButtonChanged() => HasChanged(MouseButton.Right) || HasChanged(MouseButton.Middle);

    static bool HasChanged(MouseButton button) =>
        Raylib.IsMouseButtonPressed(button) || Raylib.IsMouseButtonReleased(button);

    /// <summary>
    /// Returns whether the button is down in this update, and sets <paramref name="pointer"/> to where the mouse was
    /// when that changed.
    /// </summary>
    public bool Read(ref Vector2 pointer)
    {
        if (changes.TryDequeue(out (bool IsDown, Vector2 Pointer) change))
            (isDown, pointer) = change;
        return isDown;
    }
}
