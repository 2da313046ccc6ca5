using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// The pointer while its button is held. When the window moves or grows below it, the pointer keeps its place in the
/// view, and what it drags stays there too. From then on only its movement counts, until the button is released.
/// </summary>
public sealed class PressedPointer
{
    Vector4? lastWindow;
    Vector2 lastPosition;
    Vector2 offset;

    /// <summary>
    /// Position reported when the window changed. Some systems report the new one at once, others only when the mouse
    /// moves.
    /// </summary>
    Vector2? stalePosition;

    public void Release()
    {
        lastWindow = null;
        offset = default;
        stalePosition = null;
    }

    /// <summary>Returns the pointer's effective position in the view.</summary>
    /// <param name="reported">The reported position in the window.</param>
    /// <param name="inView">The same position in the view.</param>
    /// <param name="currentWindow">Position and size of the window.</param>
    public Vector2 Track(Vector2 reported, Vector2 inView, Vector4 currentWindow)
    {
        bool hasWindowChanged = lastWindow != null && lastWindow != currentWindow;
        lastWindow = currentWindow;
        if (hasWindowChanged)
        {
            stalePosition = reported;
        }
        else if (stalePosition != null && stalePosition != reported)
        {
            offset = lastPosition - inView;
            stalePosition = null;
        }
        if (stalePosition == null)
            lastPosition = inView + offset;
        return lastPosition;
    }
}
