using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// The pointer while its button is held. When the window moves or grows below it, the pointer keeps its place in the
/// view, and what it drags stays there too. From then on only its movement counts, until the button is released.
/// </summary>
public sealed class PressedPointer
{
    Vector4? window;
    Vector2 lastPosition,
        offset;

    /// <summary>
    /// Position reported when the window changed. Some systems report the new one at once, others only when the mouse
    /// moves.
    /// </summary>
    Vector2? stale;

    public void Release() => (window, offset, stale) = (null, default, null);

    /// <summary>
    /// Returns the pointer's effective position in the view. <paramref name="told"/> is the reported position in the
    /// window, and <paramref name="inView"/> the same position in the view.
    /// </summary>
    public Vector2 Track(Vector2 told, Vector2 inView, Vector4 windowNow)
    {
        if (window is { } before && before != windowNow)
            stale = told;
        else if (stale is { } old && told != old)
        {
            offset = lastPosition - inView;
            stale = null;
        }
        window = windowNow;
        return stale != null ? lastPosition : lastPosition = inView + offset;
    }
}
