using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Sends pointer events to what lies under the pointer: to the topmost control, or to the world where there is no
/// control.
/// </summary>
static class PointerDispatcher
{
    /// <summary>Shortest movement that counts as a drag, in view units. A click is never quite still.</summary>
    const float DragThreshold = 10;

    static readonly PointerEvent Event = new();
    static readonly Collider[] Touched = new Collider[32];
    static GameObject? hovered,
        pressed;
    static Transform? pressedPart,
        worldPart;
    static IDraggable? dragging;
    static bool isDown;

    /// <summary>The topmost control under the pointer that accepts taps.</summary>
    public static Graphic? HoveredControl { get; private set; }

    public static bool IsOverUI => HoveredControl != null;

    public static void Reset()
    {
        hovered = null;
        pressed = null;
        pressedPart = null;
        worldPart = null;
        dragging = null;
        isDown = false;
        HoveredControl = null;
    }

    public static void Tick()
    {
        Event.Delta = Input.Pointer - Event.Position;
        Event.Position = Input.Pointer;
        Graphic? top = Canvas.Hit(Event.Position);
        HoveredControl = top;
        if (top != null)
            worldPart = null;
        else if (Input.PointerDown || Input.PointerUp)
            worldPart = WorldPart(Event.Position);
        Transform? part = top?.Transform ?? (worldPart.IsAlive() ? worldPart : null);
        GameObject? listener = ListenerAbove(part);
        Event.Target = part?.GameObject;

        Hover(dragging == null ? listener : null);
        if (Input.PointerDown)
            Press(part, listener);
        else if (isDown && Input.PointerHeld)
            UpdateDrag();
        if (isDown && !Input.PointerHeld)
            Release(listener);
        // If nothing here scrolls vertically, a normal wheel scrolls horizontally.
        if (Input.Wheel != default && !SendWheel(part, Input.Wheel))
            SendWheel(part, new Vector2(Input.Wheel.Y, 0));
    }

    static void Hover(GameObject? listener)
    {
        if (listener == hovered)
            return;
        GameObject? left = hovered;
        hovered = listener;
        SendEvent(left, static (c, e) => c.OnPointerExit(e));
        SendEvent(listener, static (c, e) => c.OnPointerEnter(e));
    }

    static void Press(Transform? part, GameObject? listener)
    {
        isDown = true;
        Event.PressedAt = Event.Position;
        Event.PressTime = Time.UnscaledNow;
        pressedPart = part;
        pressed = listener;
        InputField.LeaveOnTapOutside(part);
        for (Transform? at = part; at != null; at = at.Parent)
            DraggableOn(at)?.OnTouch(Event);
        SendEvent(listener, static (c, e) => c.OnPointerDown(e));
    }

    static void UpdateDrag()
    {
        if (dragging != null)
        {
            if (Event.Delta != default)
                dragging.OnDrag(Event);
            return;
        }
        Vector2 way = Event.Position - Event.PressedAt;
        if (way.Length() < DragThreshold)
            return;
        for (Transform? at = pressedPart; at.IsAlive(); at = at.Parent)
        {
            if (DraggableOn(at) is not { } taker || !taker.Accepts(way))
                continue;
            dragging = taker;
            GameObject? given = pressed;
            pressed = null;
            if (given != (taker as Component)?.GameObject)
                SendEvent(given, static (c, e) => c.OnPointerUp(e));
            taker.OnDragBegin(Event);
            return;
        }
    }

    static void Release(GameObject? listener)
    {
        isDown = false;
        GameObject? was = pressed;
        IDraggable? dragged = dragging;
        pressed = null;
        pressedPart = null;
        dragging = null;
        dragged?.OnDragEnd(Event);
        SendEvent(was, static (c, e) => c.OnPointerUp(e));
        if (was != null && was == listener)
            SendEvent(was, static (c, e) => c.OnPointerClick(e));
        Button.ExtendTapSeries(Event);
    }

    static bool SendWheel(Transform? part, Vector2 notches)
    {
        for (Transform? at = part; at != null; at = at.Parent)
        {
            if (DraggableOn(at)?.OnWheel(notches) == true)
                return true;
        }
        return false;
    }

    static IDraggable? DraggableOn(Transform at)
    {
        IReadOnlyList<Component> components = at.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IDraggable dragged && components[i].IsActiveAndEnabled)
                return dragged;
        }
        return null;
    }

    static GameObject? ListenerAbove(Transform? part)
    {
        for (Transform? at = part; at != null; at = at.Parent)
        {
            if (HandlesPointer(at.GameObject))
                return at.GameObject;
        }
        return null;
    }

    static bool HandlesPointer(GameObject thing)
    {
        IReadOnlyList<Component> components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Callbacks.Pointer && components[i].IsActiveAndEnabled)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns the newest collider at that place that handles pointer events, itself or through an object above it.
    /// </summary>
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

    static void SendEvent(GameObject? listener, Action<Component, PointerEvent> call)
    {
        if (!listener.IsAlive())
            return;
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
