/*
 * Tells a script where objects are in the view, and passes screenshot requests to the window or,
 * without one, logs a warning.
 */
using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The scripted player's hand in the real game.</summary>
public sealed class WindowHand(GameWindow? window) : IHand
{
    public void Press(Vector2 at) { }
    public void Move(Vector2 to) { }
    public void Release() { }
    public void KeyDown(string name) { }
    public void KeyUp(string name) { }

    public Vector2? Locate(GameObject thing)
    {
        Vector2 at = Camera.Main.ToView(thing.Transform.Position);
        // Flips y, because callers expect it to count down from the top: 1180 becomes 100.
        return new Vector2(at.X, 1280 - at.Y);
    }

    public void Shot(string file)
    {
        if (window == null)
            Log.Warning($"{file}: without a window there is no picture");
        else
            window.Shot(file);
    }
}
