namespace Vantorix.Tests;

static class TestExtensions
{
    /// <summary>Returns the centre of the button in view coordinates, for taps.</summary>
    public static Vector2 GetTapPoint(this Button button) =>
        Canvas.ToView(button.Transform, button.Rect.WorldBounds.Center);

    /// <summary>Returns the names of the object and of all its parents, which identify it on a screen.</summary>
    public static string GetPath(this Transform? at) => at == null ? "" : $"{at.Parent.GetPath()}/{at.GameObject.Name}";
}
