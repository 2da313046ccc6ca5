using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Sends pointer events to what lies under the pointer: to the topmost control, or to the world where there is no
/// control. That is the target. The nearest object that handles pointer events, which is the target itself or one above
/// it, is the listener.
/// </summary>
static class PointerDispatcher
{
    /// <summary>Shortest movement that counts as a drag, in view units. A click is never quite still.</summary>
    const float DragThreshold = 10;

    static readonly PointerEvent Event = new();
    static readonly Collider[] FoundColliders = new Collider[32];

    /// <summary>The listener that has received OnPointerEnter and not yet OnPointerExit.</summary>
    static GameObject? hoveredListener;

    /// <summary>The listener that has received OnPointerDown and not yet OnPointerUp.</summary>
    static GameObject? pressedListener;

    /// <summary>The target when the pointer was pressed.</summary>
    static Transform? pressedTarget;

    /// <summary>The target in the world at the last press or release.</summary>
    static Transform? worldTarget;
    static IDraggable? dragging;

    /// <summary>Whether the pointer has been pressed and not yet released.</summary>
    static bool isDown;

    /// <summary>The topmost control under the pointer that accepts clicks.</summary>
    public static UIGraphic? HoveredControl { get; private set; }

    public static bool IsPointerOverUI => HoveredControl != null;

    public static void Reset()
    {
        hoveredListener = null;
        pressedListener = null;
        pressedTarget = null;
        worldTarget = null;
        dragging = null;
        isDown = false;
        HoveredControl = null;
    }

    public static void SendEvents()
    {
        Event.Movement = Input.PointerPosition - Event.Position;
        Event.Position = Input.PointerPosition;
        HoveredControl = Canvas.FindGraphicAt(Event.Position);
        Transform? target = FindTarget();
        GameObject? listener = FindListener(target);
        Event.Target = target?.GameObject;

        Hover(dragging == null ? listener : null);
        if (Input.WasPointerPressed)
            Press(target, listener);
        else if (isDown && Input.IsPointerHeld)
            UpdateDrag();
        if (isDown && !Input.IsPointerHeld)
            Release(listener);
        // If nothing here scrolls vertically, a normal wheel scrolls horizontally.
        if (Input.Wheel != default && !SendWheel(target, Input.Wheel))
            SendWheel(target, new Vector2(Input.Wheel.Y, 0));
    }

    /// <summary>
    /// Returns the control under the pointer, or else what is there in the world. The world is searched only when the
    /// pointer is pressed or released.
    /// </summary>
    static Transform? FindTarget()
    {
        if (HoveredControl != null)
        {
            worldTarget = null;
            return HoveredControl.Transform;
        }
        if (Input.WasPointerPressed || Input.WasPointerReleased)
            worldTarget = FindWorldTarget(Event.Position);
        return worldTarget.Exists() ? worldTarget : null;
    }

    static void Hover(GameObject? listener)
    {
        if (listener == hoveredListener)
            return;
        GameObject? previous = hoveredListener;
        hoveredListener = listener;
        SendEvent(previous, static (c, e) => c.OnPointerExit(e));
        SendEvent(listener, static (c, e) => c.OnPointerEnter(e));
    }

    static void Press(Transform? target, GameObject? listener)
    {
        isDown = true;
        Event.PressPosition = Event.Position;
        Event.PressTime = Time.UnscaledNow;
        pressedTarget = target;
        pressedListener = listener;
        InputField.EndEditingOnClickOutside(target);
        for (Transform? current = target; current != null; current = current.Parent)
            FindDraggable(current)?.OnPress(Event);
        SendEvent(listener, static (c, e) => c.OnPointerDown(e));
    }

    /// <summary>Continues a drag, or begins one if the pointer has moved far enough since it was pressed.</summary>
    static void UpdateDrag()
    {
        if (dragging != null)
        {
            if (Event.Movement != default)
                dragging.OnDrag(Event);
            return;
        }
        Vector2 movement = Event.Position - Event.PressPosition;
        if (movement.Length() < DragThreshold)
            return;
        for (Transform? current = pressedTarget; current.Exists(); current = current.Parent)
        {
            if (FindDraggable(current) is { } draggable && draggable.AcceptsDrag(movement))
            {
                BeginDrag(draggable);
                return;
            }
        }
    }

    static void BeginDrag(IDraggable draggable)
    {
        dragging = draggable;
        GameObject? released = pressedListener;
        pressedListener = null;
        // The pressed button inside a list is no longer pressed when the list is dragged.
        if (released != (draggable as Component)?.GameObject)
            SendEvent(released, static (c, e) => c.OnPointerUp(e));
        draggable.OnDragBegin(Event);
    }

    static void Release(GameObject? listener)
    {
        GameObject? released = pressedListener;
        IDraggable? dragged = dragging;
        // Clear the fields before the callbacks. If one fails, the pointer must not stay pressed.
        isDown = false;
        pressedListener = null;
        pressedTarget = null;
        dragging = null;
        dragged?.OnDragEnd(Event);
        SendEvent(released, static (c, e) => c.OnPointerUp(e));
        if (released != null && released == listener)
            SendEvent(released, static (c, e) => c.OnPointerClick(e));
        ClickHistory.ExtendSeries(Event);
    }

    /// <summary>Returns false if nothing here uses the wheel in this direction.</summary>
    static bool SendWheel(Transform? target, Vector2 notches)
    {
        for (Transform? current = target; current != null; current = current.Parent)
        {
            if (FindDraggable(current)?.OnWheel(notches) == true)
                return true;
        }
        return false;
    }

    static IDraggable? FindDraggable(Transform transform)
    {
        IReadOnlyList<Component> components = transform.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IDraggable draggable && components[i].IsActiveAndEnabled)
                return draggable;
        }
        return null;
    }

    /// <summary>Returns the listener for a target, or null if there is none.</summary>
    static GameObject? FindListener(Transform? target)
    {
        for (Transform? current = target; current != null; current = current.Parent)
        {
            if (HandlesPointer(current.GameObject))
                return current.GameObject;
        }
        return null;
    }

    static bool HandlesPointer(GameObject gameObject)
    {
        IReadOnlyList<Component> components = gameObject.Components;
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
    static Transform? FindWorldTarget(Vector2 position)
    {
        int count = Physics.FindInCircle(Camera.Main.ToWorld(position), 0, FoundColliders);
        for (int i = count - 1; i >= 0; i--)
        {
            if (FindListener(FoundColliders[i].Transform) != null)
                return FoundColliders[i].Transform;
        }
        return null;
    }

    static void SendEvent(GameObject? listener, Action<Component, PointerEvent> action)
    {
        if (!listener.Exists())
            return;
        foreach (Component component in listener.Components.ToArray())
        {
            if (!component.Callbacks.Pointer || !component.IsActiveAndEnabled)
                continue;
            try
            {
                action(component, Event);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }
}
