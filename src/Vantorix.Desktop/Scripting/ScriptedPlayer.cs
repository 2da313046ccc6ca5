using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>Input of a scripted player in the real game. It replaces mouse and keyboard.</summary>
public sealed class ScriptedPlayer : IScriptedPlayer
{
    readonly GameWindow? window;
    readonly ScriptedInput input = new();

    public ScriptedPlayer(GameWindow? window)
    {
        this.window = window;
        Input.Source = input;
    }

    public void Press(Vector2 position)
    {
        // Two quick clicks must not count as a double click.
        ClickHistory.Clear();
        input.Press(FlipY(position));
    }

    public void Move(Vector2 position) => input.Move(FlipY(position));

    public void Release() => input.Release();

    public void HoldKey(string name) => input.HoldKey(ParseKey(name));

    public void ReleaseKey(string name) => input.ReleaseKey(ParseKey(name));

    public void Type(string text) => input.Type(text);

    static Key ParseKey(string name) =>
        Enum.TryParse(name, ignoreCase: true, out Key key) ? key : throw new ScriptException($"unknown key {name}");

    /// <summary>Converts between screenshot coordinates (y down) and view coordinates (y up).</summary>
    static Vector2 FlipY(Vector2 position) => position with { Y = UIRect.ScreenSize.Y - position.Y };

    public Vector2? Locate(GameObject target)
    {
        if (target.Get<UIRect>() is not { } rect)
            return FlipY(Camera.Main.ToView(target.Transform.Position));
        Vector2 middle = rect.WorldBounds.Center;
        return FlipY(Canvas.ToView(target.Transform, middle));
    }

    public void TakeScreenshot(string file)
    {
        if (window == null)
            Log.Warning($"Cannot take the screenshot {file}, because the game runs without a window.");
        else
            window.SaveScreenshot(file);
    }
}
