namespace Vantorix.Tests;

static class TestExtensions
{
    /// <summary>Returns the centre of the button in view coordinates, for taps.</summary>
    public static Vector2 GetTapPoint(this Button button) =>
        Canvas.ToView(button.Transform, button.Rect.WorldBounds.Center);

    /// <summary>Taps the same place again and again, as players do who wait for something.</summary>
    public static void Tap(this ScriptedInput hand, Vector2 place, int times, float pause = 0.4f)
    {
        for (int i = 0; i < times; i++)
        {
            hand.Click(place);
            GameTest.Run(pause);
        }
    }

    /// <summary>Returns the names of the object and of all its parents, which identify it on a screen.</summary>
    public static string GetPath(this Transform? at) => at == null ? "" : $"{at.Parent.GetPath()}/{at.GameObject.Name}";
}
