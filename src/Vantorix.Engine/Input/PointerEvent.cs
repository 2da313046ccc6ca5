using System.Numerics;

namespace Vantorix.Engine;

/// <summary>An event of the mouse pointer. Positions are in the 720 × 1280 view, y up.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; set; }

    /// <summary>Where the button was last pressed.</summary>
    public Vector2 PressPosition { get; set; }

    /// <summary>When the button was last pressed, in real time.</summary>
    public double PressTime { get; set; }

    /// <summary>Movement since the last update.</summary>
    public Vector2 Movement { get; set; }

    /// <summary>The object under the pointer. It may be inside the one that receives the event.</summary>
    public GameObject? Target { get; set; }
}
