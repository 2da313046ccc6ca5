using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A shape that meets others. Its enabled flag switches it.</summary>
public abstract class Collider : Component
{
    public Vector2 Offset { get; set; }
    public bool IsTrigger { get; set; } = true;
}
