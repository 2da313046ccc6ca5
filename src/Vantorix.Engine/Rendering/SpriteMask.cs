using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Clips renderers to its box, whose corners can be rounded up to a circle.</summary>
public sealed class SpriteMask : Component
{
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>0 for a box, 1 for a circle or capsule.</summary>
    public float Roundness { get; set; }

    /// <summary>Its clip rectangle in the view, for <see cref="Quad.Clip"/>.</summary>
    internal Vector4 Clip
    {
        get
        {
            Vector2 center = Vector2.Transform(Transform.Position, Camera.FrameViewMatrix);
            Vector2 halfSize = Vector2.Abs(Size * Transform.WorldScale) / 2;
            return new Vector4(center - halfSize, center.X + halfSize.X, center.Y + halfSize.Y);
        }
    }

    /// <summary>The roundness as a part of <see cref="Quad.Flags"/>.</summary>
    internal uint RoundnessFlag => Quad.PackRoundness(Roundness);
}
