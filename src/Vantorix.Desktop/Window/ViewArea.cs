using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>The largest 9:16 view that fits into a window, in pixels.</summary>
public readonly record struct ViewArea(int X, int Y, int Width, int Height)
{
    /// <summary>Width of the view in the game's own pixels, whatever the size of the window.</summary>
    public const int GameWidth = 720;

    /// <summary>Height of the view in the game's own pixels.</summary>
    public const int GameHeight = 1280;

    /// <summary>Pixels of the screen for each of the game's own.</summary>
    public float Scale => Height / (float)GameHeight;

    public static ViewArea For(int width, int height)
    {
        int viewWidth = Math.Min(width, height * 9 / 16);
        int viewHeight = Math.Min(height, width * 16 / 9);
        return new ViewArea((width - viewWidth) / 2, (height - viewHeight) / 2, viewWidth, viewHeight);
    }

    /// <summary>On Windows a minimised window has no size, so the view stays as it was.</summary>
    public ViewArea Resize(int width, int height) => width > 0 && height > 0 ? For(width, height) : this;

    /// <summary>Returns the areas of the window outside the view: left and right, or above and below.</summary>
    public (int X, int Y, int Width, int Height)[] GetSides(int width, int height) =>
        X >= Y
            ? [(0, 0, X, height), (X + Width, 0, width - X - Width, height)]
            : [(0, 0, width, Y), (0, Y + Height, width, height - Y - Height)];

    /// <summary>Converts window coordinates (y down) to the 720 × 1280 view (y up).</summary>
    public Vector2 ToView(Vector2 window) =>
        new((window.X - X) * GameWidth / Width, GameHeight - (window.Y - Y) * GameHeight / Height);

    /// <summary>Converts view coordinates to window coordinates.</summary>
    public Vector2 FromView(Vector2 view) =>
        new(X + view.X * Width / GameWidth, Y + (GameHeight - view.Y) * Height / GameHeight);
}
