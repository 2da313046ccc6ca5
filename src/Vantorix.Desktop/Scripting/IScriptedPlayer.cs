using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// What a script can do like a player: use the mouse and the keyboard, and look at the screen. All positions are in
/// pixels of the 720 × 1280 view, with y pointing down as in a screenshot.
/// </summary>
public interface IScriptedPlayer
{
    void Press(Vector2 position);
    void Move(Vector2 position);
    void Release();
    void HoldKey(string name);
    void ReleaseKey(string name);
    void Type(string text);

    /// <summary>Returns the centre of what an object shows.</summary>
    Vector2? Locate(GameObject target);

    void TakeScreenshot(string file);
}
