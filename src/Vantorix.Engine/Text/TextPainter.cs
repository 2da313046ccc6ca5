using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Turns glyphs that have been laid out into quads.</summary>
readonly ref struct TextPainter
{
    const float CapHeight = 0.72f;

    readonly UIPen pen;
    readonly Matrix3x2 matrix;
    readonly TextBlock block;
    readonly ITextBackend fonts;
    readonly float pixels;

    public TextPainter(in UIPen pen, Matrix3x2 world, Vector2 corner, TextBlock block, ITextBackend fonts)
    {
        this.pen = pen;
        this.block = block;
        this.fonts = fonts;
        Matrix3x2 all = world * pen.View;
        matrix = Matrix3x2.CreateTranslation(corner) * all;
        // Unrotated text at its normal size is sharpest when it is aligned to whole pixels.
        if (all.M12 == 0 && MathF.Abs(all.M11 - 0.01f) < 1e-6f)
        {
            pixels = fonts.PixelScale * Camera.PixelsPerUnit;
            matrix.Translation =
                new Vector2(MathF.Round(matrix.M31 * pixels), MathF.Round(matrix.M32 * pixels)) / pixels;
        }
    }

    /// <summary>Draws the whole text in one colour, for outlines and shadows.</summary>
    public void Draw(Color color, float outline, float blur = 0, Vector2 shift = default)
    {
        uint tint = color.Packed;
        foreach (PlacedGlyph glyph in block.Layout.Glyphs)
            Add(Find(glyph, outline, blur, shift, out Vector2 at), at, 0, 1, tint);
    }

    /// <summary>
    /// Draws the letters in the colours of their tags. Letters without one can have a gradient from top to bottom.
    /// </summary>
    public void DrawLetters(Color color, Color? below)
    {
        IReadOnlyList<TextSpan> spans = block.Spans;
        uint plain = color.Packed;
        foreach (PlacedGlyph glyph in block.Layout.Glyphs)
        {
            GlyphImage image = Find(glyph, 0, 0, default, out Vector2 at);
            Color? own = spans.Count > 1 ? spans[SpanOf(spans, glyph.Character)].Color : null;
            if (own is { } tag)
                Add(image, at, 0, 1, (tag with { A = tag.A * color.A }).Packed);
            else if (below == null)
                Add(image, at, 0, 1, plain);
            else
                AddGradient(glyph, image, at, color, below.Value);
        }
    }

    void AddGradient(in PlacedGlyph glyph, in GlyphImage image, Vector2 at, Color top, Color below)
    {
        int steps = Math.Clamp((int)(image.Size.Y / 3), 1, 24);
        for (int i = 0; i < steps; i++)
        {
            float height = image.Low.Y + image.Size.Y * (i + 0.5f) / steps;
            Color shade = Color.Lerp(below, top, Math.Clamp(height / (glyph.Size * CapHeight), 0, 1));
            Add(image, at, (float)i / steps, (i + 1f) / steps, shade.Packed);
        }
    }

    GlyphImage Find(in PlacedGlyph glyph, float outline, float blur, Vector2 shift, out Vector2 at)
    {
        int quarter = 0;
        at = glyph.At + shift;
        if (pixels > 0)
            at = SnapToPixels(at, out quarter);
        return fonts.Image(glyph.Font, glyph.Id, glyph.Size, outline, blur, quarter);
    }

    /// <summary>Adds a slice of a glyph. From and to are parts of its height, 0 to 1 from the bottom.</summary>
    void Add(in GlyphImage image, Vector2 at, float from, float to, uint tint)
    {
        if (!image.Region.IsReady)
            return;
        Vector2 half = image.Size / 2 * new Vector2(1, to - from);
        Vector4 texture = image.Region.Texture;
        ref Quad quad = ref pen.List.Add(pen.Key, image.Region.Page);
        quad.Center = Vector2.Transform(at + image.Low + new Vector2(half.X, image.Size.Y * (from + to) / 2), matrix);
        quad.AxisX = new Vector2(matrix.M11, matrix.M12) * half.X;
        quad.AxisY = new Vector2(matrix.M21, matrix.M22) * half.Y;
        float rise = texture.W - texture.Y;
        quad.Texture = texture with { Y = texture.Y + rise * from, W = texture.Y + rise * to };
        quad.Tint = tint;
        pen.Effects.Apply(ref quad);
    }

    Vector2 SnapToPixels(Vector2 at, out int quarter)
    {
        float perUnit = fonts.PixelScale;
        float x = at.X * perUnit;
        float whole = MathF.Floor(x + 0.125f);
        quarter = Math.Clamp((int)((x + 0.125f - whole) * 4), 0, 3);
        return new Vector2(whole, MathF.Round(at.Y * perUnit)) / perUnit;
    }

    static int SpanOf(IReadOnlyList<TextSpan> spans, int character)
    {
        int at = spans.Count - 1;
        while (at > 0 && spans[at].Start > character)
            at--;
        return at;
    }
}
