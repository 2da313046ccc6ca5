using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A glyph at its position. Positions are in UI units from the upper left corner of the text, y up.</summary>
/// <param name="Character">Index of the first character that the glyph represents.</param>
public readonly record struct PlacedGlyph(int Font, uint Id, Vector2 Position, float Size, int Character);

/// <summary>A line with the characters from Start up to End, which is not included.</summary>
public readonly record struct TextLine(int Start, int End, float Width, float Top, float Height);

/// <summary>
/// Lays out a text in three steps. PrepareGlyphs asks the fonts for the glyphs of all characters, which takes the
/// longest. Wrap splits the text into lines, and PlaceGlyphs puts the glyphs in their places. For another box or scale,
/// only the last two steps are repeated.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>Height of a line, relative to the font size.</summary>
    const float LineHeight = 1.26f;

    /// <summary>Distance from the top of a line to its baseline, relative to the font size.</summary>
    const float Baseline = 0.97f;

    /// <summary>A piece of text with the same direction, size and weight.</summary>
    struct GlyphRun
    {
        public int Start;
        public int End;

        /// <summary>Its glyphs are those from this index up to <see cref="EndGlyph"/>.</summary>
        public int FirstGlyph;
        public int EndGlyph;

        /// <summary>Its writing direction; see <see cref="TextDirection"/>.</summary>
        public byte Level;
        public float Size;
    }

    readonly List<Glyph> glyphs = [];
    readonly List<GlyphRun> runs = [];

    /// <summary>The writing direction of each character; see <see cref="TextDirection"/>.</summary>
    readonly List<byte> levels = [];
    readonly List<(int Start, int End, bool IsRightToLeft)> paragraphs = [];
    readonly List<TextLine> lines = [];
    readonly List<PlacedGlyph> placedGlyphs = [];

    /// <summary>Width of each character at a scale of 1.</summary>
    float[] characterWidths = [];

    /// <summary>Font size of each character.</summary>
    float[] fontSizes = [];

    /// <summary>Left edge of each character once it has been placed.</summary>
    float[] leftEdges = [];

    /// <summary>Position of the caret in an empty text.</summary>
    float emptyCaret;
    string text = "";

    public IReadOnlyList<TextLine> Lines => lines;
    public List<PlacedGlyph> PlacedGlyphs => placedGlyphs;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether a word was too long for its line.</summary>
    public bool BreaksWords { get; private set; }

    /// <summary>Left edge of the text, from the left side of the box.</summary>
    public float Left { get; private set; }

    /// <summary>The text without its tags.</summary>
    public string PlainText => text;

    /// <summary>Whether the text begins at the right, as in Arabic.</summary>
    public bool IsRightToLeft => paragraphs.Count > 0 && paragraphs[0].IsRightToLeft;

    public void PrepareGlyphs(RichText rich, IFontProvider fonts)
    {
        text = rich.PlainText;
        glyphs.Clear();
        runs.Clear();
        levels.Clear();
        paragraphs.Clear();
        ResetCharacterArrays();
        for (int start = 0; start <= text.Length; )
        {
            int lineFeed = text.IndexOf('\n', start);
            int end = lineFeed < 0 ? text.Length : lineFeed;
            bool isRightToLeft = TextDirection.AddLevels(text, start, end, levels);
            paragraphs.Add((start, end, isRightToLeft));
            // The line feed itself.
            levels.Add(0);
            AddRuns(rich.Spans, start, end, fonts);
            start = end + 1;
        }
    }

    void ResetCharacterArrays()
    {
        if (characterWidths.Length < text.Length)
        {
            // A little more, so that a text that grows letter by letter seldom needs new arrays.
            int capacity = text.Length + 16;
            characterWidths = new float[capacity];
            fontSizes = new float[capacity];
            leftEdges = new float[capacity];
        }
        // The widths are summed up later. All other values are replaced.
        Array.Clear(characterWidths, 0, text.Length);
    }

    /// <summary>Splits a paragraph into runs and adds their glyphs.</summary>
    void AddRuns(IReadOnlyList<TextSpan> spans, int start, int end, IFontProvider fonts)
    {
        int span = 0;
        for (int runStart = start; runStart < end; )
        {
            span = FindSpan(spans, span, runStart);
            float size = spans[span].Size;
            bool bold = spans[span].Bold;
            int runEnd = FindRunEnd(spans, span, runStart, end);
            int length = runEnd - runStart;
            GlyphRun run = new()
            {
                Start = runStart,
                End = runEnd,
                Level = levels[runStart],
                Size = size,
                FirstGlyph = glyphs.Count,
            };
            fonts.AddGlyphs(text, runStart, length, bold, TextDirection.IsRightToLeft(run.Level), glyphs);
            run.EndGlyph = glyphs.Count;
            for (int i = run.FirstGlyph; i < run.EndGlyph; i++)
                characterWidths[glyphs[i].CharacterIndex] += glyphs[i].Width * size;
            Array.Fill(fontSizes, size, runStart, length);
            runs.Add(run);
            runStart = runEnd;
        }
    }

    /// <summary>Returns the first character whose direction, size or weight differs from that at the start.</summary>
    /// <param name="span">The span that contains the start.</param>
    int FindRunEnd(IReadOnlyList<TextSpan> spans, int span, int start, int end)
    {
        float size = spans[span].Size;
        bool bold = spans[span].Bold;
        int index = start + 1;
        while (index < end && levels[index] == levels[start])
        {
            span = FindSpan(spans, span, index);
            if (spans[span].Size != size || spans[span].Bold != bold)
                break;
            index++;
        }
        return index;
    }

    /// <summary>Returns the index of the span that contains a character.</summary>
    /// <param name="firstSpan">Where to begin the search.</param>
    static int FindSpan(IReadOnlyList<TextSpan> spans, int firstSpan, int character)
    {
        int span = firstSpan;
        while (span + 1 < spans.Count && spans[span + 1].Start <= character)
            span++;
        return span;
    }
}
