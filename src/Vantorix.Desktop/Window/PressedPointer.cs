using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// The pointer while its button is held. When the window moves or grows below it, the pointer keeps its place in the
/// view, and what it drags stays there too. From then on only its movement counts, until the button is released.
/// </summary>
public sealed class PressedPointer
{
    /// <summary>Position and size of the window at the last call, or null if the button was not held.</summary>
    Vector4? lastWindow;

    /// <summary>The last effective position in the view.</summary>
    Vector2 lastPosition;

    /// <summary>From the reported position in the view to the effective one.</summary>
    Vector2 offset;

    /// <summary>
    /// The position reported when the window changed, or null. It may still be the one in the old window: some systems
    /// report the new one at once, others only when the mouse moves. So it is ignored.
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
            stalePosition = reported;
        if (stalePosition == reported)
            return lastPosition;
        if (stalePosition != null)
        {
            // The first certain position in the new window continues from where the pointer was in the old one.
            offset = lastPosition - inView;
            stalePosition = null;
        }
        lastPosition = inView + offset;
        return lastPosition;
    }
}
