using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Turns glyphs that have been laid out into quads.</summary>
readonly ref struct TextPainter
{
    /// <summary>Height of a capital letter, relative to the font size.</summary>
    const float CapHeight = 0.72f;

    /// <summary>A gradient is drawn in slices of one colour. This is their height in UI units.</summary>
    const float GradientSliceHeight = 3;

    /// <summary>For a very large letter, the slices are higher instead of more.</summary>
    const int MaxGradientSlices = 24;

    readonly UIDrawState state;
    readonly Matrix3x2 matrix;
    readonly TextBlock block;
    readonly IFontProvider fonts;

    /// <summary>
    /// Whether each glyph is drawn at a whole screen pixel. This is the sharpest for text that is not rotated and has
    /// its normal size.
    /// </summary>
    readonly bool isAlignedToPixels;

    /// <param name="world">Transforms the coordinates of the text to those of the world.</param>
    /// <param name="corner">Upper left corner of the text.</param>
    public TextPainter(in UIDrawState state, Matrix3x2 world, Vector2 corner, TextBlock block, IFontProvider fonts)
    {
        this.state = state;
        this.block = block;
        this.fonts = fonts;
        Matrix3x2 toView = world * state.View;
        matrix = Matrix3x2.CreateTranslation(corner) * toView;
        bool hasNormalSize = MathF.Abs(toView.M11 - 1 / Camera.PixelsPerUnit) < 1e-6f;
        isAlignedToPixels = toView.M12 == 0 && hasNormalSize;
        if (isAlignedToPixels)
        {
            // The corner of the text is moved to a whole pixel here, and the glyphs by SnapToPixels.
            float pixelsPerWorldUnit = fonts.PixelScale * Camera.PixelsPerUnit;
            matrix.Translation =
                new Vector2(MathF.Round(matrix.M31 * pixelsPerWorldUnit), MathF.Round(matrix.M32 * pixelsPerWorldUnit))
                / pixelsPerWorldUnit;
        }
    }

    /// <summary>Draws the whole text in one colour, for outlines and shadows.</summary>
    public void DrawInOneColor(Color color, float outline, float blur = 0, Vector2 shift = default)
    {
        uint tint = color.Packed;
        foreach (PlacedGlyph glyph in block.Layout.PlacedGlyphs)
        {
            GlyphImage image = GetImage(glyph, outline, blur, shift, out Vector2 position);
            Add(image, position, tint);
        }
    }

    /// <summary>
    /// Draws the letters in the colours of their tags. Letters without one can have a gradient from top to bottom.
    /// </summary>
    /// <param name="bottomColor">Colour at the bottom of the gradient, or null for none.</param>
    public void DrawLetters(Color color, Color? bottomColor)
    {
        IReadOnlyList<TextSpan> spans = block.Spans;
        uint tint = color.Packed;
        foreach (PlacedGlyph glyph in block.Layout.PlacedGlyphs)
        {
            GlyphImage image = GetImage(glyph, outline: 0, blur: 0, shift: default, out Vector2 position);
            Color? tagColor = spans.Count > 1 ? spans[FindSpan(spans, glyph.Character)].Color : null;
            if (tagColor is { } tag)
                Add(image, position, tag.WithAlpha(tag.A * color.A).Packed);
            else if (bottomColor is { } bottom)
                AddGradient(glyph, image, position, color, bottom);
            else
                Add(image, position, tint);
        }
    }

    void AddGradient(in PlacedGlyph glyph, in GlyphImage image, Vector2 position, Color top, Color bottom)
    {
        int slices = Math.Clamp((int)(image.Size.Y / GradientSliceHeight), 1, MaxGradientSlices);
        for (int i = 0; i < slices; i++)
        {
            float heightAboveBaseline = image.LowerLeft.Y + image.Size.Y * (i + 0.5f) / slices;
            float share = Math.Clamp(heightAboveBaseline / (glyph.Size * CapHeight), 0, 1);
            uint tint = Color.Lerp(bottom, top, share).Packed;
            AddSlice(image, position, (float)i / slices, (i + 1f) / slices, tint);
        }
    }

    /// <summary>Returns the image of a glyph, and where to draw it.</summary>
    GlyphImage GetImage(in PlacedGlyph glyph, float outline, float blur, Vector2 shift, out Vector2 position)
    {
        int shiftQuarters = 0;
        position = glyph.Position + shift;
        if (isAlignedToPixels)
            position = SnapToPixels(position, out shiftQuarters);
        return fonts.RenderGlyph(glyph.Font, glyph.Id, glyph.Size, outline, blur, shiftQuarters);
    }

    void Add(in GlyphImage image, Vector2 position, uint tint) => AddSlice(image, position, 0, 1, tint);

    /// <summary>Adds a horizontal slice of a glyph.</summary>
    /// <param name="from">Where it begins: 0 is the bottom of the glyph, 1 the top.</param>
    /// <param name="to">Where it ends.</param>
    void AddSlice(in GlyphImage image, Vector2 position, float from, float to, uint tint)
    {
        if (!image.Region.IsReady)
            return;
        Vector2 halfSize = image.Size / 2 * new Vector2(1, to - from);
        Vector2 center = new(halfSize.X, image.Size.Y * (from + to) / 2);
        Vector4 texture = image.Region.TextureArea;
        float textureHeight = texture.Top - texture.Bottom;
        ref Quad quad = ref state.DrawList.Add(state.SortKey, image.Region.Page);
        quad.Center = Vector2.Transform(position + image.LowerLeft + center, matrix);
        quad.AxisX = new Vector2(matrix.M11, matrix.M12) * halfSize.X;
        quad.AxisY = new Vector2(matrix.M21, matrix.M22) * halfSize.Y;
        quad.TextureArea = new Vector4(
            texture.Left,
            texture.Bottom + textureHeight * from,
            texture.Right,
            texture.Bottom + textureHeight * to
        );
        quad.Tint = tint;
        state.Effects.Apply(ref quad);
    }

    /// <summary>
    /// Moves a position to a whole pixel on its left. At pixel 7.3, for example, the glyph is drawn at pixel 7, with an
    /// image in which it is shifted by one quarter.
    /// </summary>
    /// <param name="shiftQuarters">
    /// How far the glyph must be shifted to the right within its image, in quarters of a pixel.
    /// </param>
    Vector2 SnapToPixels(Vector2 position, out int shiftQuarters)
    {
        // Added before rounding down, so that the nearest quarter is found.
        const float HalfQuarter = 0.125f;
        float pixelsPerUnit = fonts.PixelScale;
        float x = position.X * pixelsPerUnit + HalfQuarter;
        float wholeX = MathF.Floor(x);
        shiftQuarters = Math.Clamp((int)((x - wholeX) * 4), 0, 3);
        return new Vector2(wholeX, MathF.Round(position.Y * pixelsPerUnit)) / pixelsPerUnit;
    }

    static int FindSpan(IReadOnlyList<TextSpan> spans, int character)
    {
        int index = spans.Count - 1;
        while (index > 0 && spans[index].Start > character)
            index--;
        return index;
    }
}
