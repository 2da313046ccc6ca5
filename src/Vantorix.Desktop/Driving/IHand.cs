using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The finger and the keyboard of a scripted player, and its eyes.</summary>
public interface IHand
{
    /// <summary>Positions are in the 720 × 1280 view, y down, as on a picture.</summary>
    void Press(Vector2 at);
    void Move(Vector2 to);
    void Release();
    void KeyDown(string name);
    void KeyUp(string name);
    void Type(string text);

    /// <summary>The middle of what an object shows, in the same coordinates.</summary>
    Vector2? Locate(GameObject thing);

    void Shot(string file);
}
