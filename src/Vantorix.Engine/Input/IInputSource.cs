using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The player's input in one update.</summary>
public sealed class InputFrame
{
    /// <summary>Position in the 720 × 1280 view, y up.</summary>
    public Vector2 PointerPosition { get; set; }

    /// <summary>Movement of a captured mouse since the last update, in view units.</summary>
    public Vector2 CapturedMovement { get; set; }

    /// <summary>
    /// Position in view units of a captured device that reports positions instead of movements, such as a tablet or a
    /// remote desktop. Otherwise null.
    /// </summary>
    public Vector2? CapturedPosition { get; set; }

    // The mouse buttons.
    public bool IsLeftHeld { get; set; }
    public bool IsRightHeld { get; set; }
    public bool IsMiddleHeld { get; set; }

    /// <summary>Notches of the wheel since the last update; up and right are positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>Text typed since the last update, in any language.</summary>
    public string TypedText { get; set; } = "";

    /// <summary>Whether each <see cref="Key"/> is pressed.</summary>
    public bool[] Keys { get; } = new bool[Enum.GetValues<Key>().Length];

    internal void Clear()
    {
        PointerPosition = default;
        CapturedMovement = default;
        CapturedPosition = null;
        IsLeftHeld = false;
        IsRightHeld = false;
        IsMiddleHeld = false;
        Wheel = default;
        TypedText = "";
        Array.Clear(Keys);
    }
}

/// <summary>Source of the player's input: a window or a script.</summary>
public interface IInputSource
{
    /// <summary>
    /// Called once before each update. A press that is shorter than an update must still appear in one of them.
    /// </summary>
    void Read(InputFrame frame);

    string Clipboard { get; set; }
}
