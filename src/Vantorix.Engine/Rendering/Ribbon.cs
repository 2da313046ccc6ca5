using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A textured strip along a series of points, without gaps at the corners. Renderers keep and reuse it, so that drawing
/// usually allocates nothing.
/// </summary>
sealed class Ribbon
{
    /// <summary>The outer edge of a sharp corner is cut off at this many half widths.</summary>
    const float MiterLimit = 2;

    struct Joint
    {
        public Vector2 Position;
        public Vector2 Side;
        public float HalfWidth;
        public float TexturePosition;
        public Color Tint;
    }

    readonly List<Joint> joints = [];

    public void Clear() => joints.Clear();

    /// <summary>Adds a point. <paramref name="along"/> is how often the texture has repeated up to there.</summary>
    public void Add(Vector2 at, float width, Color tint, float along)
    {
        if (joints.Count > 0)
        {
            Joint last = joints[^1];
            if (Vector2.DistanceSquared(last.Position, at) < 1e-8f)
                return;
            // A quad cannot continue past the end of the texture, so add a joint wherever it repeats.
            for (float textureEnd = MathF.Floor(last.TexturePosition) + 1; textureEnd < along - 1e-4f; textureEnd++)
            {
                float t = (textureEnd - last.TexturePosition) / (along - last.TexturePosition);
                joints.Add(
                    new Joint
                    {
                        Position = Vector2.Lerp(last.Position, at, t),
                        HalfWidth = last.HalfWidth + (width / 2 - last.HalfWidth) * t,
                        Tint = Color.Blend(last.Tint, tint, t),
                        TexturePosition = textureEnd,
                    }
                );
            }
        }
        joints.Add(
            new Joint
            {
                Position = at,
                HalfWidth = width / 2,
                Tint = tint,
                TexturePosition = along,
            }
        );
    }

    public void Draw(DrawList list, ulong key, TextureRegion region, Matrix3x2 matrix, SpriteEffects effects)
    {
        if (joints.Count < 2)
            return;
        for (int i = 0; i < joints.Count; i++)
            joints[i] = joints[i] with { Position = Vector2.Transform(joints[i].Position, matrix) };
        for (int i = 0; i < joints.Count; i++)
            joints[i] = joints[i] with { Side = SideAt(i) * joints[i].HalfWidth };
        float low = region.Texture.Y;
        float rise = region.Texture.W - low;
        for (int i = 1; i < joints.Count; i++)
        {
            Joint from = joints[i - 1];
            Joint to = joints[i];
            ref Quad quad = ref list.Add(key, region.Page);
            quad.Center = (from.Position + to.Position) / 2;
            quad.AxisY = (to.Position - from.Position) / 2;
            quad.AxisX = (from.Side + to.Side) / 2;
            quad.CornerOffset = (to.Side - from.Side) / 2;
            float repeat = MathF.Floor(from.TexturePosition + 1e-4f);
            quad.Texture = region.Texture with
            {
                Y = low + rise * (from.TexturePosition - repeat),
                W = low + rise * (to.TexturePosition - repeat),
            };
            quad.Tint = from.Tint.Packed;
            quad.TopTintOrSectorShare = to.Tint.Packed;
            effects.Apply(ref quad);
            quad.Flags |= Quad.Gradient;
        }
    }

    /// <summary>
    /// Returns the vector to the right-hand edge at a joint, longer in a corner so that the edges stay parallel.
    /// </summary>
    Vector2 SideAt(int index)
    {
        Vector2 before = index > 0 ? DirectionFrom(index - 1) : DirectionFrom(index);
        Vector2 after = index + 1 < joints.Count ? DirectionFrom(index) : before;
        Vector2 middle = before + after;
        float length = middle.Length();
        if (length < 1e-3f)
            return new Vector2(before.Y, -before.X);
        middle /= length;
        return new Vector2(middle.Y, -middle.X) * Math.Min(MiterLimit, 1 / Math.Max(1e-3f, Vector2.Dot(middle, after)));
    }

    Vector2 DirectionFrom(int from) => Vector2.Normalize(joints[from + 1].Position - joints[from].Position);
}
