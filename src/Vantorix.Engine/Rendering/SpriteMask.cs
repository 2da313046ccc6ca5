using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Clips renderers to its box, whose corners can be rounded up to a circle.</summary>
public sealed class SpriteMask : Component
{
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>0 for a box, 1 for a circle or capsule.</summary>
    public float Roundness { get; set; }

    internal Vector4 Clip
    {
        get
        {
            Vector2 middle = Vector2.Transform(Transform.Position, Camera.FrameViewMatrix);
            Vector2 half = Vector2.Abs(Size * Transform.WorldScale) / 2;
            return new Vector4(middle - half, middle.X + half.X, middle.Y + half.Y);
        }
    }

    internal uint RoundnessFlag => (uint)(Math.Clamp(Roundness, 0, 1) * 255) << 16;
}
