/*
 * Answers from the window library each time it is asked and stores nothing, so a resized window
 * counts at once.
 */
using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

sealed class WindowPointer : IPointer
{
    /// <summary>Of the window's width and height.</summary>
    const float Edge = 0.03f, Corner = 0.12f;

    public Vector2 Size => new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    public Vector2 At
    {
        get => Raylib.GetMousePosition();
        set => Raylib.SetMousePosition((int)value.X, (int)value.Y);
    }

    public Vector2 Way => Raylib.GetMouseDelta();

    public bool TellsPutting => OperatingSystem.IsMacOS();

    /// <summary>
    /// Clamping changes only a place in the outer strip: in a window 1000 wide, x below 30 or above
    /// 970.
    /// </summary>
    public bool IsLeaving => !Raylib.IsCursorOnScreen() || Vector2.Clamp(At, Size * Edge, Size * (1 - Edge)) != At;

    public Vector2 FarCorner
    {
        get
        {
            // In a window 1000 wide, x 200 leads to 880 and x 700 to 120. Whole numbers, because
            // setting At cuts fractions, and HeldMouse measures how far the pointer is from here.
            Vector2 window = Size, at = At;
            return new((int)(window.X * (at.X < window.X / 2 ? 1 - Corner : Corner)), (int)(window.Y * (at.Y < window.Y / 2 ? 1 - Corner : Corner)));
        }
    }

    public void Catch() => Raylib.DisableCursor();

    public void LetGo() => Raylib.EnableCursor();
}
