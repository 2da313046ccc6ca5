/*
 * Turns the pointer's state at each update into hover, press, click, drag and wheel calls on
 * components. Tick finds the part under the pointer, climbs its parents to the nearest object that
 * listens, then handles hover, press or drag, release and wheel in that order. Listeners are
 * called through Tell, which logs their exceptions, while IDragged components are called directly.
 * The static fields carry a press over to later updates, and the one PointerEvent is reused, so a
 * receiver that keeps it will see it change.
 */
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Sends pointer events to what lies under the pointer: to the topmost control, or to the world where there is no control.</summary>
static class Pointers
{
    /// <summary>Shortest movement that counts as a drag, in view units. A click is never quite still.</summary>
    const float Slack = 10;

    static readonly PointerEvent Event = new();
    static readonly Collider[] Touched = new Collider[32];
    static GameObject? hovered, pressed;
    /// <summary>
    /// pressedPart is where the search for a drag taker starts, even if the pointer has since left
    /// it.
    /// </summary>
    static Transform? pressedPart, worldPart;
    static IDragged? dragging;
    /// <summary>
    /// Kept apart from pressed, which is null during a drag or after a press on nothing that
    /// listens, though the button is still down.
    /// </summary>
    static bool isDown;

    /// <summary>The topmost control under the pointer that accepts taps.</summary>
    public static Graphic? Over { get; private set; }

    public static bool IsOverUI => Over != null;

    /// <summary>
    /// Drops the state silently: no exit, up or drag end is sent.
    /// </summary>
    public static void Forget()
    {
        (hovered, pressed, pressedPart, worldPart, dragging) = (null, null, null, null, null);
        isDown = false;
        Over = null;
    }

    public static void Tick()
    {
        // Must come before Position is overwritten: from (100, 200) to (103, 200) gives (3, 0).
        Event.Delta = Input.Pointer - Event.Position;
        Event.Position = Input.Pointer;
        Graphic? top = Canvas.Hit(Event.Position);
        Over = top;
        if (top != null)
            worldPart = null;
        else if (Input.PointerDown || Input.PointerUp)
            worldPart = WorldPart(Event.Position);
        // worldPart is kept between searches, so its object may have been destroyed since.
        Transform? part = top?.Transform ?? (worldPart.IsAlive() ? worldPart : null);
        GameObject? listener = ListenerAbove(part);
        Event.Target = part?.GameObject;

        // A drag suppresses hovering. This runs before Hold and Release, so the exit or enter
        // follows one update after the drag begins or ends.
        Hover(dragging == null ? listener : null);
        if (Input.PointerDown)
            Press(part, listener);
        else if (isDown && Input.PointerHeld)
            Hold();
        if (isDown && !Input.PointerHeld)
            Release(listener);
        // If nothing here scrolls vertically, a normal wheel scrolls horizontally.
        if (Input.Wheel != default && !Wheel(part, Input.Wheel))
            Wheel(part, new Vector2(Input.Wheel.Y, 0));
    }

    static void Hover(GameObject? listener)
    {
        if (listener == hovered)
            return;
        GameObject? left = hovered;
        hovered = listener;
        Tell(left, static (c, e) => c.OnPointerExit(e));
        Tell(listener, static (c, e) => c.OnPointerEnter(e));
    }

    static void Press(Transform? part, GameObject? listener)
    {
        isDown = true;
        (Event.PressedAt, Event.PressedWhen) = (Event.Position, Time.UnscaledNow);
        pressedPart = part;
        pressed = listener;
        InputField.LeaveUnless(part);
        for (Transform? at = part; at != null; at = at.Parent)
            DraggedOn(at)?.OnTouch(Event);
        Tell(listener, static (c, e) => c.OnPointerDown(e));
    }

    static void Hold()
    {
        if (dragging != null)
        {
            if (Event.Delta != default)
                dragging.OnDrag(Event);
            return;
        }
        // Measured from the press, not the last update, so slow movement adds up: at 4 units per
        // update, 4 and 8 are too short and 12 starts the drag.
        Vector2 way = Event.Position - Event.PressedAt;
        if (way.Length() < Slack)
            return;
        for (Transform? at = pressedPart; at.IsAlive(); at = at.Parent)
        {
            if (DraggedOn(at) is not { } taker || !taker.Accepts(way))
                continue;
            dragging = taker;
            GameObject? given = pressed;
            // With pressed cleared, Release sends neither up nor click after a drag.
            pressed = null;
            if (given != (taker as Component)?.GameObject)
                Tell(given, static (c, e) => c.OnPointerUp(e));
            taker.OnDragBegin(Event);
            return;
        }
    }

    static void Release(GameObject? listener)
    {
        isDown = false;
        // Copied and cleared before the callbacks, because an exception from OnDragEnd is not
        // caught here and would otherwise leave the drag in place.
        GameObject? was = pressed;
        IDragged? dragged = dragging;
        (pressed, pressedPart, dragging) = (null, null, null);
        dragged?.OnDragEnd(Event);
        Tell(was, static (c, e) => c.OnPointerUp(e));
        // Compares listeners, not parts, so pressing one child of a button and releasing on
        // another still clicks.
        if (was != null && was == listener)
            Tell(was, static (c, e) => c.OnPointerClick(e));
        Button.GoOnTapping(Event);
    }

    static bool Wheel(Transform? part, Vector2 notches)
    {
        for (Transform? at = part; at != null; at = at.Parent)
        {
            if (DraggedOn(at)?.OnWheel(notches) == true)
                return true;
        }
        return false;
    }

    static IDragged? DraggedOn(Transform at)
    {
        IReadOnlyList<Component> components = at.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            // The first enabled match in component order wins; others on the same object are not
            // asked.
            if (components[i] is IDragged dragged && components[i].IsActiveAndEnabled)
                return dragged;
        }
        return null;
    }

    static GameObject? ListenerAbove(Transform? part)
    {
        for (Transform? at = part; at != null; at = at.Parent)
        {
            if (Listens(at.GameObject))
                return at.GameObject;
        }
        return null;
    }

    static bool Listens(GameObject thing)
    {
        IReadOnlyList<Component> components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Pointer && components[i].IsActiveAndEnabled)
                return true;
        }
        return false;
    }

    /// <summary>Returns the newest collider at that place that handles pointer events, itself or through an object above it.</summary>
    static Transform? WorldPart(Vector2 at)
    {
        int count = Physics.OverlapCircle(Camera.Main.ToWorld(at), 0, Touched);
        for (int i = count - 1; i >= 0; i--)
        {
            if (ListenerAbove(Touched[i].Transform) != null)
                return Touched[i].Transform;
        }
        return null;
    }

    static void Tell(GameObject? listener, Action<Component, PointerEvent> call)
    {
        if (!listener.IsAlive())
            return;
        // Iterates over a copy, since a callback may add or remove components.
        foreach (Component component in listener.Components.ToArray())
        {
            if (!component.Callbacks.Pointer || !component.IsActiveAndEnabled)
                continue;
            try
            {
                call(component, Event);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }
}
