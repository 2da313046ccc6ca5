namespace Vantorix.Tests;

static class TestTouch
{
    /// <summary>Where a hand presses it.</summary>
    public static Vector2 Place(this Button button) => Canvas.ToView(button.Transform, button.Rect.WorldBounds.Center);
}
