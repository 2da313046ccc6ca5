using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// The pointer and keyboard of a scripted player. Also locates objects and takes screenshots. All positions are in
/// pixels of the 720 × 1280 view, with y pointing down as in a screenshot.
/// </summary>
public interface IScriptedPlayer
{
    void Press(Vector2 position);
    void Move(Vector2 position);
    void Release();
    void KeyDown(string name);
    void KeyUp(string name);
    void Type(string text);

    /// <summary>Returns the centre of what an object shows.</summary>
    Vector2? Locate(GameObject target);
    void TakeScreenshot(string file);
}
