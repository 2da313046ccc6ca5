using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Follows the finger once it moves. The innermost one that accepts the direction gets it.</summary>
public interface IDragged
{
    /// <summary>The finger came down on it or on something inside it.</summary>
    void OnTouch(PointerEvent pointer);

    bool Accepts(Vector2 way);
    void OnDragBegin(PointerEvent pointer);
    void OnDrag(PointerEvent pointer);
    void OnDragEnd(PointerEvent pointer);

    /// <summary>Answers whether it had a use for the wheel.</summary>
    bool OnWheel(Vector2 notches);
}
