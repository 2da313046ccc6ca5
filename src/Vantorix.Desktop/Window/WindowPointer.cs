using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>The real mouse pointer. Tests of <see cref="SteeringMouse"/> use another one.</summary>
sealed partial class WindowPointer : IPointer
{
    [LibraryImport("user32")]
    private static partial int SystemParametersInfoW(uint action, uint parameter, out int value, uint flags);

    /// <summary>
    /// How wide the strip along the window's edges is in which a movement may end outside the window and get lost, as a
    /// fraction of the window's width and height.
    /// </summary>
    const float EdgeShare = 0.03f;

    /// <summary>
    /// How far <see cref="FarCorner"/> is from the window's edges, as a fraction of the window's width and height.
    /// </summary>
    const float CornerShare = 0.12f;

    /// <summary>The pointer speed set in Windows, while the pointer is captured.</summary>
    float systemSpeed = 1;

    public Vector2 Size => new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    public Vector2 Position
    {
        get => Raylib.GetMousePosition();
        set => Raylib.SetMousePosition((int)value.X, (int)value.Y);
    }

    public Vector2 CapturedMovement => Raylib.GetMouseDelta() * systemSpeed;

    /// <summary>
    /// On capture, the pointer jumps to the window's centre. Linux does not report this as a movement.
    /// </summary>
    public bool MayReportJump => !OperatingSystem.IsLinux();

    public bool IsLeaving =>
        !Raylib.IsCursorOnScreen() || Vector2.Clamp(Position, Size * EdgeShare, Size * (1 - EdgeShare)) != Position;

    /// <summary>Where <see cref="SteeringMouse"/> moves the pointer to find out what kind of device it is.</summary>
    public Vector2 FarCorner
    {
        get
        {
            Vector2 size = Size;
            Vector2 position = Position;
            float x = size.X * (position.X < size.X / 2 ? 1 - CornerShare : CornerShare);
            float y = size.Y * (position.Y < size.Y / 2 ? 1 - CornerShare : CornerShare);
            return new((int)x, (int)y);
        }
    }

    public void Capture()
    {
        systemSpeed = OperatingSystem.IsWindows() ? GetSystemPointerSpeed() : 1;
        Raylib.DisableCursor();
    }

    /// <summary>
    /// Returns the pointer speed that the player has set in Windows, as a factor. Movements of a captured mouse do not
    /// include it.
    /// </summary>
    static float GetSystemPointerSpeed()
    {
        const uint MouseSpeed = 0x70;
        if (SystemParametersInfoW(MouseSpeed, 0, out int setting, 0) == 0)
            return 1;
        // The factors that Windows uses for its settings from 1 to 20. The usual one is 10, which stands for 1.
        return setting switch
        {
            < 1 or > 20 => 1,
            <= 2 => setting / 32f,
            <= 10 => (setting - 2) / 8f,
            _ => (setting - 6) / 4f,
        };
    }

    public void Release() => Raylib.EnableCursor();
}
