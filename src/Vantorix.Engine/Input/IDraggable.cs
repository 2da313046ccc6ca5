using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A control that can be dragged. The innermost one that accepts the direction receives the drag.</summary>
public interface IDraggable
{
    /// <summary>Called when the pointer is pressed on it or on something inside it.</summary>
    void OnPress(PointerEvent pointer);

    bool AcceptsDrag(Vector2 direction);
    void OnDragBegin(PointerEvent pointer);
    void OnDrag(PointerEvent pointer);
    void OnDragEnd(PointerEvent pointer);

    /// <summary>Returns whether it used the movement of the wheel.</summary>
    bool OnWheel(Vector2 notches);
}
