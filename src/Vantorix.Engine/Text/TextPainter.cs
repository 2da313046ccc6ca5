using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Turns glyphs that have been laid out into quads.</summary>
readonly ref struct TextPainter
{
    /// <summary>Height of a capital letter, relative to the font size.</summary>
    const float CapHeight = 0.72f;

    /// <summary>A gradient is drawn in slices of this height, but at most that many.</summary>
    const float GradientSliceHeight = 3;
    const int MaxGradientSlices = 24;

    readonly UIDrawState pen;
    readonly Matrix3x2 matrix;
    readonly TextBlock block;
    readonly IFontProvider fonts;

    /// <summary>Screen pixels per world unit if glyphs are aligned to whole pixels, otherwise 0.</summary>
    readonly float snapPixelsPerUnit;

    public TextPainter(in UIDrawState pen, Matrix3x2 world, Vector2 corner, TextBlock block, IFontProvider fonts)
    {
        this.pen = pen;
        this.block = block;
        this.fonts = fonts;
        Matrix3x2 toView = world * pen.View;
        matrix = Matrix3x2.CreateTranslation(corner) * toView;
        // Unrotated text at its normal size is sharpest when it is aligned to whole pixels.
        if (toView.M12 == 0 && MathF.Abs(toView.M11 - 1 / Camera.PixelsPerUnit) < 1e-6f)
        {
            snapPixelsPerUnit = fonts.PixelScale * Camera.PixelsPerUnit;
            matrix.Translation =
                new Vector2(MathF.Round(matrix.M31 * snapPixelsPerUnit), MathF.Round(matrix.M32 * snapPixelsPerUnit))
                / snapPixelsPerUnit;
        }
    }

    /// <summary>Draws the whole text in one colour, for outlines and shadows.</summary>
    public void Draw(Color color, float outline, float blur = 0, Vector2 shift = default)
    {
        uint tint = color.Packed;
        foreach (PlacedGlyph glyph in block.Layout.Glyphs)
        {
            GlyphImage image = GetImage(glyph, outline, blur, shift, out Vector2 position);
            Add(image, position, 0, 1, tint);
        }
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
            GlyphImage image = GetImage(glyph, 0, 0, default, out Vector2 position);
            Color? tagColor = spans.Count > 1 ? spans[SpanOf(spans, glyph.Character)].Color : null;
            if (tagColor is { } tag)
                Add(image, position, 0, 1, tag.WithAlpha(tag.A * color.A).Packed);
            else if (below == null)
                Add(image, position, 0, 1, plain);
            else
                AddGradient(glyph, image, position, color, below.Value);
        }
    }

    void AddGradient(in PlacedGlyph glyph, in GlyphImage image, Vector2 position, Color top, Color below)
    {
        int slices = Math.Clamp((int)(image.Size.Y / GradientSliceHeight), 1, MaxGradientSlices);
        for (int i = 0; i < slices; i++)
        {
            float height = image.Low.Y + image.Size.Y * (i + 0.5f) / slices;
            Color shade = Color.Blend(below, top, Math.Clamp(height / (glyph.Size * CapHeight), 0, 1));
            Add(image, position, (float)i / slices, (i + 1f) / slices, shade.Packed);
        }
    }

    GlyphImage GetImage(in PlacedGlyph glyph, float outline, float blur, Vector2 shift, out Vector2 position)
    {
        int quarter = 0;
        position = glyph.Position + shift;
        if (snapPixelsPerUnit > 0)
            position = SnapToPixels(position, out quarter);
        return fonts.RenderGlyph(glyph.Font, glyph.Id, glyph.Size, outline, blur, quarter);
    }

    /// <summary>Adds a slice of a glyph. From and to are parts of its height, 0 to 1 from the bottom.</summary>
    void Add(in GlyphImage image, Vector2 position, float from, float to, uint tint)
    {
        if (!image.Region.IsReady)
            return;
        Vector2 half = image.Size / 2 * new Vector2(1, to - from);
        Vector4 texture = image.Region.Texture;
        ref Quad quad = ref pen.DrawList.Add(pen.SortKey, image.Region.Page);
        Vector2 middle = new(half.X, image.Size.Y * (from + to) / 2);
        quad.Center = Vector2.Transform(position + image.Low + middle, matrix);
        quad.AxisX = new Vector2(matrix.M11, matrix.M12) * half.X;
        quad.AxisY = new Vector2(matrix.M21, matrix.M22) * half.Y;
        float textureHeight = texture.W - texture.Y;
        quad.Texture = texture with { Y = texture.Y + textureHeight * from, W = texture.Y + textureHeight * to };
        quad.Tint = tint;
        pen.Effects.Apply(ref quad);
    }

    /// <summary>
    /// Aligns a position to whole pixels. The quarter is how far the glyph itself must be drawn to the right of it, in
    /// quarters of a pixel.
    /// </summary>
    Vector2 SnapToPixels(Vector2 position, out int quarter)
    {
        const float HalfQuarter = 0.125f;
        float pixelsPerUnit = fonts.PixelScale;
        float x = position.X * pixelsPerUnit + HalfQuarter;
        float wholeX = MathF.Floor(x);
        quarter = Math.Clamp((int)((x - wholeX) * 4), 0, 3);
        return new Vector2(wholeX, MathF.Round(position.Y * pixelsPerUnit)) / pixelsPerUnit;
    }

    static int SpanOf(IReadOnlyList<TextSpan> spans, int character)
    {
        int index = spans.Count - 1;
        while (index > 0 && spans[index].Start > character)
            index--;
        return index;
    }
}
