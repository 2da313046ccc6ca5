using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Names for the numbers of a Vector4 that contains the edges of a rectangle: a part of a texture, a clip rectangle, or
/// the widths of four borders.
/// </summary>
public static class Edges
{
    extension(Vector4 edges)
    {
        public float Left => edges.X;
        public float Bottom => edges.Y;
        public float Right => edges.Z;
        public float Top => edges.W;
    }
}
