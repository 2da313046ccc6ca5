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

    /// <summary>Rounding error allowed where the texture ends.</summary>
    const float TextureTolerance = 1e-4f;

    struct Joint
    {
        public Vector2 Position;

        /// <summary>Vector to the right-hand edge. Set while drawing.</summary>
        public Vector2 Side;
        public float HalfWidth;

        /// <summary>How often the texture has repeated up to there.</summary>
        public float TexturePosition;
        public Color Tint;
    }

    readonly List<Joint> joints = [];

    public void Clear() => joints.Clear();

    /// <summary>Adds a point.</summary>
    /// <param name="texturePosition">How often the texture has repeated up to there.</param>
    public void Add(Vector2 position, float width, Color tint, float texturePosition)
    {
        Joint added = new()
        {
            Position = position,
            HalfWidth = width / 2,
            Tint = tint,
            TexturePosition = texturePosition,
        };
        if (joints.Count > 0)
        {
            Joint last = joints[^1];
            if (Vector2.DistanceSquared(last.Position, position) < 1e-8f)
                return;
            AddTextureEnds(last, added);
        }
        joints.Add(added);
    }

    /// <summary>
    /// Adds a joint wherever the texture begins again between two others, because a quad cannot continue past its end.
    /// </summary>
    void AddTextureEnds(in Joint from, in Joint to)
    {
        float textureEnd = MathF.Floor(from.TexturePosition) + 1;
        for (; textureEnd < to.TexturePosition - TextureTolerance; textureEnd++)
        {
            float progress = (textureEnd - from.TexturePosition) / (to.TexturePosition - from.TexturePosition);
            joints.Add(
                new Joint
                {
                    Position = Vector2.Lerp(from.Position, to.Position, progress),
                    HalfWidth = from.HalfWidth + (to.HalfWidth - from.HalfWidth) * progress,
                    Tint = Color.Lerp(from.Tint, to.Tint, progress),
                    TexturePosition = textureEnd,
                }
            );
        }
    }

    /// <summary>Draws the ribbon once. For the next frame, it must be cleared and built again.</summary>
    public void Draw(DrawList list, ulong key, TextureRegion region, Matrix3x2 matrix, SpriteEffects effects)
    {
        if (joints.Count < 2)
            return;
        for (int i = 0; i < joints.Count; i++)
            joints[i] = joints[i] with { Position = Vector2.Transform(joints[i].Position, matrix) };
        for (int i = 0; i < joints.Count; i++)
            joints[i] = joints[i] with { Side = CalculateSide(i) * joints[i].HalfWidth };
        Vector4 texture = region.TextureArea;
        float textureHeight = texture.Top - texture.Bottom;
        for (int i = 1; i < joints.Count; i++)
        {
            Joint from = joints[i - 1];
            Joint to = joints[i];
            ref Quad quad = ref list.Add(key, region.Page);
            quad.Center = (from.Position + to.Position) / 2;
            quad.AxisY = (to.Position - from.Position) / 2;
            quad.AxisX = (from.Side + to.Side) / 2;
            quad.CornerOffset = (to.Side - from.Side) / 2;
            // Between two joints, the texture never repeats, so the quad shows a part of it.
            float completeRepeats = MathF.Floor(from.TexturePosition + TextureTolerance);
            quad.TextureArea = new Vector4(
                texture.Left,
                texture.Bottom + textureHeight * (from.TexturePosition - completeRepeats),
                texture.Right,
                texture.Bottom + textureHeight * (to.TexturePosition - completeRepeats)
            );
            quad.Tint = from.Tint.Packed;
            quad.TopTintOrSectorShare = to.Tint.Packed;
            effects.Apply(ref quad);
            quad.Flags |= Quad.Gradient;
        }
    }

    /// <summary>
    /// Returns the direction to the right-hand edge at a joint. Its length is 1, or more at a corner, so that the edges
    /// stay parallel to the line.
    /// </summary>
    Vector2 CalculateSide(int index)
    {
        Vector2 before = index > 0 ? GetDirectionFrom(index - 1) : GetDirectionFrom(index);
        Vector2 after = index + 1 < joints.Count ? GetDirectionFrom(index) : before;
        Vector2 average = before + after;
        float length = average.Length();
        bool turnsBack = length < 1e-3f;
        if (turnsBack)
            return new Vector2(before.Y, -before.X);
        average /= length;
        float cosine = Math.Max(1e-3f, Vector2.Dot(average, after));
        return new Vector2(average.Y, -average.X) * Math.Min(MiterLimit, 1 / cosine);
    }

    Vector2 GetDirectionFrom(int index) => Vector2.Normalize(joints[index + 1].Position - joints[index].Position);
}
