using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// The pointer while its button is held. As the window moves or grows below it the hand has not moved, and what it holds stays too:
/// from there on its ways count, until the button is let go.
/// </summary>
public sealed class PressedPointer
{
    Vector4? window;
    Vector2 counted, aside;

    /// <summary>Where it was told to be as the window changed. The system tells its new place at once, or only as it moves.</summary>
    Vector2? stale;

    public void LetGo() => (window, aside, stale) = (null, default, null);

    /// <summary>Where it counts, in the view. It is told to be at a place of the window, which is that one in the view.</summary>
    public Vector2 Look(Vector2 told, Vector2 inView, Vector4 windowNow)
    {
        if (window is { } before && before != windowNow)
            stale = told;
        else if (stale is { } old && told != old)
            (aside, stale) = (counted - inView, null);
        window = windowNow;
        return stale != null ? counted : counted = inView + aside;
    }
}
