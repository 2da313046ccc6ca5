namespace Vantorix.Tests;

static class TestTouch
{
    /// <summary>Where a hand presses it.</summary>
    public static Vector2 Place(this Button button) => Canvas.ToView(button.Transform, button.Rect.WorldBounds.Center);

    /// <summary>Tells one from all others on a screen.</summary>
    public static string Path(this Transform? at) => at == null ? "" : $"{at.Parent.Path()}/{at.GameObject.Name}";
}
