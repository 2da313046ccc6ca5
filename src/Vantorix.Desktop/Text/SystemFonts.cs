using System.Numerics;
using SkiaSharp;

namespace Vantorix.Desktop;

/// <summary>Shapes texts with the system's fonts, and caches every glyph drawn in the texture atlas.</summary>
public sealed class SystemFonts : IFontProvider
{
    /// <summary>
    /// Frames for which the scale must stay the same before glyphs are redrawn, so that a window being resized settles
    /// first.
    /// </summary>
    const int SettleFrames = 20;

    /// <summary>
    /// A glyph as it is drawn. Its measures are rounded, so that texts of nearly the same size share their images.
    /// </summary>
    readonly record struct ImageKey(
        int Font,
        uint Glyph,
        int SizeHalves,
        int OutlineQuarters,
        int BlurQuarters,
        int ShiftQuarters
    )
    {
        // The same measures in pixels.
        public float Size => SizeHalves / 2f;
        public float Outline => OutlineQuarters / 4f;
        public float Blur => BlurQuarters / 4f;

        /// <summary>How far the glyph begins to the right of a whole pixel.</summary>
        public float Shift => ShiftQuarters / 4f;
    }

    readonly FontFinder fontFinder = new();
    readonly HarfBuzzSharp.Buffer buffer = new();
    readonly Dictionary<ImageKey, GlyphImage> images = [];

    /// <summary>The pieces of the current text, each in one font. Reused, so that texts allocate less.</summary>
    readonly List<(int Start, int Length, int Font)> pieces = [];

    readonly Func<Pixels, TextureRegion> addToAtlas;
    float wantedScale = 1;

    /// <summary>Frames since the wanted scale changed.</summary>
    int settledFrames;

    public SystemFonts(Func<Pixels, TextureRegion> addToAtlas)
    {
        this.addToAtlas = addToAtlas;
        ThaiWords.Register();
    }

    /// <summary>
    /// Loads the system's fonts in the background while the window opens, because the first search takes longest.
    /// </summary>
    public static void LoadInBackground() =>
        _ = Task.Run(static () =>
        {
            List<Glyph> glyphs = [];
            SystemFonts fonts = new(static _ => default);
            fonts.AddGlyphs("A", start: 0, length: 1, bold: false, rightToLeft: false, glyphs);
            fonts.AddGlyphs("A", start: 0, length: 1, bold: true, rightToLeft: false, glyphs);
            fonts.RenderGlyph(glyphs[0].Font, glyphs[0].Id, size: 20, outline: 1, blur: 0, shiftQuarters: 0);
        });

    public float PixelScale { get; private set; } = 1;

    /// <summary>
    /// Must be called before each frame. Letters are sharp only when drawn at exactly the size in use.
    /// </summary>
    public void SetScale(float scale)
    {
        settledFrames = scale == wantedScale ? settledFrames + 1 : 0;
        wantedScale = scale;
        bool mustWait = settledFrames < SettleFrames && images.Count > 0;
        if (scale == PixelScale || mustWait)
            return;
        PixelScale = scale;
        ClearImages();
    }

    public void ClearImages() => images.Clear();

    public void AddGlyphs(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> glyphs)
    {
        SplitByFont(text, start, start + length, bold);
        if (rightToLeft)
            pieces.Reverse();
        foreach ((int pieceStart, int pieceLength, int font) in pieces)
        {
            if (font is CoinSymbol.Font or FontFinder.None)
                glyphs.Add(CreateGlyphWithoutFont(font, pieceStart));
            else
                ShapePiece(text, pieceStart, pieceLength, font, rightToLeft, glyphs);
        }
    }

    /// <summary>Returns the glyph for a coin, or an empty one for characters that no font has.</summary>
    static Glyph CreateGlyphWithoutFont(int font, int character) =>
        new()
        {
            Font = font,
            CharacterIndex = character,
            Width = font == CoinSymbol.Font ? CoinSymbol.Width : 0,
        };

    void ShapePiece(string text, int start, int length, int font, bool rightToLeft, List<Glyph> glyphs)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = rightToLeft ? HarfBuzzSharp.Direction.RightToLeft : HarfBuzzSharp.Direction.LeftToRight;
        float unit = fontFinder[font].ConvertToGlyphs(buffer);
        ReadOnlySpan<HarfBuzzSharp.GlyphInfo> infos = buffer.GetGlyphInfoSpan();
        ReadOnlySpan<HarfBuzzSharp.GlyphPosition> positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            glyphs.Add(
                new Glyph
                {
                    Font = font,
                    Id = infos[i].Codepoint,
                    CharacterIndex = (int)infos[i].Cluster,
                    Width = positions[i].XAdvance * unit,
                    Offset = new Vector2(positions[i].XOffset, positions[i].YOffset) * unit,
                }
            );
        }
    }

    /// <summary>Splits a text into pieces of one font each. Each coin is a piece of its own.</summary>
    void SplitByFont(string text, int start, int end, bool bold)
    {
        const char FirstKana = '\u3041';
        const char LastKana = '\u30FF';
        pieces.Clear();
        bool isJapanese = text.AsSpan().ContainsAnyInRange(FirstKana, LastKana);
        for (int i = start; i < end; )
        {
            int codepoint = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
            int length = codepoint > char.MaxValue ? 2 : 1;
            int previousFont = pieces.Count > 0 ? pieces[^1].Font : FontFinder.None;
            bool canStayInFont = UnicodeScript.IsMark(text[i]) || text[i] == ' ';
            int font =
                canStayInFont && HasGlyph(previousFont, codepoint)
                    ? previousFont
                    : FindFont(codepoint, bold, isJapanese);
            if (pieces.Count > 0 && font == previousFont && font != CoinSymbol.Font)
                pieces[^1] = pieces[^1] with { Length = pieces[^1].Length + length };
            else
                pieces.Add((i, length, font));
            i += length;
        }
    }

    bool HasGlyph(int font, int codepoint) =>
        font is not (CoinSymbol.Font or FontFinder.None) && fontFinder[font].Has(codepoint);

    int FindFont(int codepoint, bool bold, bool isJapanese) =>
        codepoint == CoinSymbol.Character ? CoinSymbol.Font : fontFinder.Find(codepoint, bold, isJapanese);

    public GlyphImage RenderGlyph(int font, uint glyph, float size, float outline, float blur, int shiftQuarters)
    {
        ImageKey key = new(
            font,
            glyph,
            SizeHalves: Math.Max(2, (int)MathF.Round(size * PixelScale * 2)),
            OutlineQuarters: (int)MathF.Round(outline * PixelScale * 4),
            BlurQuarters: (int)MathF.Round(blur * PixelScale * 4),
            shiftQuarters
        );
        if (images.TryGetValue(key, out GlyphImage cached))
            return cached;
        GlyphImage image = Draw(key);
        images[key] = image;
        return image;
    }

    GlyphImage Draw(ImageKey key)
    {
        if (key.Font == CoinSymbol.Font)
            return DrawCoin(key);
        if (key.Font == FontFinder.None)
            return default;
        using SKFont font = new(fontFinder[key.Font].Typeface, key.Size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.Slight,
        };
        font.GetGlyphWidths([(ushort)key.Glyph], out SKRect[] bounds);
        using SKTextBlobBuilder builder = new();
        builder.AddPositionedRun([(ushort)key.Glyph], font, [SKPoint.Empty]);
        using SKTextBlob? blob = builder.Build();
        return blob == null ? default : Paint(key, bounds[0], (canvas, paint) => canvas.DrawText(blob, 0, 0, paint));
    }

    GlyphImage DrawCoin(ImageKey key)
    {
        using SKPath path = CoinSymbol.Draw(key.Size);
        return Paint(key, path.Bounds, (canvas, paint) => canvas.DrawPath(path, paint));
    }

    /// <summary>Draws a glyph with its outline or blur, and adds the picture to the atlas.</summary>
    /// <param name="box">The area that the glyph itself covers, in pixels.</param>
    GlyphImage Paint(ImageKey key, SKRect box, Action<SKCanvas, SKPaint> draw)
    {
        if (box.IsEmpty)
            return default;
        float margin = key.Outline + key.Blur * 2;
        // One pixel more on each side for soft edges, and another one on the right for the shift.
        int left = (int)MathF.Floor(box.Left - margin) - 1;
        int top = (int)MathF.Floor(box.Top - margin) - 1;
        int width = (int)MathF.Ceiling(box.Right + margin) + 2 - left;
        int height = (int)MathF.Ceiling(box.Bottom + margin) + 1 - top;
        using SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(bitmap);
        canvas.Clear();
        using SKPaint paint = new() { Color = SKColors.White, IsAntialias = true };
        if (key.Outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = key.Outline * 2;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        using SKMaskFilter? blurFilter = key.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, key.Blur) : null;
        paint.MaskFilter = blurFilter;
        canvas.Translate(-left + key.Shift, -top);
        draw(canvas, paint);
        canvas.Flush();
        TextureRegion region = addToAtlas(new Pixels(width, height, bitmap.Bytes));
        return new GlyphImage(
            region,
            new Vector2(left, -top - height) / PixelScale,
            new Vector2(width, height) / PixelScale
        );
    }
}
