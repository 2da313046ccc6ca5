using System.Numerics;

namespace Vantorix.Engine;

/// <summary>An event of the mouse pointer. Positions are in the 720 × 1280 view, y up.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }
    public double PressTime { get; set; }
    public Vector2 Movement { get; set; }
    public GameObject? Target { get; set; }
}
