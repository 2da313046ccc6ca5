using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Turns laid out letters into quads.</summary>
readonly ref struct TextPainter
{
    readonly UIPen pen;
    readonly Matrix3x2 matrix;
    readonly TextBlock block;
    readonly ITextBackend fonts;
    readonly float pixels;

    public TextPainter(in UIPen pen, Matrix3x2 world, Vector2 corner, TextBlock block, ITextBackend fonts)
    {
        (this.pen, this.block, this.fonts) = (pen, block, fonts);
        Matrix3x2 all = world * pen.View;
        matrix = Matrix3x2.CreateTranslation(corner) * all;
        // Letters that stand upright at their drawn size are sharpest on whole pixels.
        if (all.M12 == 0 && MathF.Abs(all.M11 - 0.01f) < 1e-6f)
        {
            pixels = fonts.PixelScale * Camera.PixelsPerUnit;
            matrix.Translation = new Vector2(MathF.Round(matrix.M31 * pixels), MathF.Round(matrix.M32 * pixels)) / pixels;
        }
    }

    public void Draw(float outline, Color color, Vector2 shift, bool colored)
    {
        IReadOnlyList<TextSpan> spans = block.Spans;
        uint plain = color.Packed, tint = plain;
        int span = -1;
        SpriteEffects effects = pen.Effects;
        foreach (PlacedGlyph glyph in block.Layout.Glyphs)
        {
            Vector2 at = glyph.At + shift;
            int quarter = 0;
            if (pixels > 0)
                at = OnPixels(at, out quarter);
            GlyphImage image = fonts.Image(glyph.Font, glyph.Id, glyph.Size, outline, quarter);
            if (!image.Region.IsReady)
                continue;
            if (colored && spans.Count > 1 && (span < 0 || glyph.Character < spans[span].Start || (span + 1 < spans.Count && spans[span + 1].Start <= glyph.Character)))
            {
                span = SpanOf(spans, glyph.Character);
                tint = spans[span].Color is { } own ? (own with { A = own.A * color.A }).Packed : plain;
            }
            Vector2 half = image.Size / 2;
            ref Quad quad = ref pen.List.Add(pen.Key, image.Region.Page);
            quad.Center = Vector2.Transform(at + image.Low + half, matrix);
            quad.AxisX = new Vector2(matrix.M11, matrix.M12) * half.X;
            quad.AxisY = new Vector2(matrix.M21, matrix.M22) * half.Y;
            quad.Texture = image.Region.Texture;
            quad.Tint = tint;
            effects.Apply(ref quad);
        }
    }

    Vector2 OnPixels(Vector2 at, out int quarter)
    {
        float perUnit = fonts.PixelScale, x = at.X * perUnit, whole = MathF.Floor(x + 0.125f);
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
