using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A glyph at its position. Positions are in UI units from the upper left corner of the text, y up.</summary>
/// <param name="Character">Index of the first character that the glyph represents.</param>
public readonly record struct PlacedGlyph(int Font, uint Id, Vector2 Position, float Size, int Character);

/// <summary>A line with the characters from Start up to End, which is not included.</summary>
public readonly record struct TextLine(int Start, int End, float Width, float Top, float Height);

/// <summary>Shapes a text once, then wraps and places it whenever its box or scale changes.</summary>
public sealed class TextLayout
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

        /// <summary>Writing direction, see <see cref="TextDirection"/>.</summary>
        public byte Level;
        public float Size;
    }

    readonly List<Glyph> glyphs = [];
    readonly List<GlyphRun> runs = [];

    /// <summary>Writing direction of each character, see <see cref="TextDirection"/>.</summary>
    readonly List<byte> levels = [];
    readonly List<(int Start, int End, byte Level)> paragraphs = [];
    readonly List<TextLine> lines = [];
    readonly List<PlacedGlyph> placedGlyphs = [];

    /// <summary>Indices of the runs of one line, from left to right.</summary>
    readonly List<int> order = [];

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
    public List<PlacedGlyph> Glyphs => placedGlyphs;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether a word was too long for its line.</summary>
    public bool BreaksWords { get; private set; }

    /// <summary>Left edge of the text, from the left side of the box.</summary>
    public float Left { get; private set; }

    /// <summary>The text without its tags.</summary>
    public string Plain => text;

    /// <summary>Whether the text begins at the right, as in Arabic.</summary>
    public bool IsRightToLeft => paragraphs.Count > 0 && paragraphs[0].Level == 1;

    /// <summary>Shapes a text. Must be followed by <see cref="Wrap"/> and <see cref="PlaceGlyphs"/>.</summary>
    public void PrepareGlyphs(RichText rich, IFontProvider fonts)
    {
        text = rich.Plain;
        glyphs.Clear();
        runs.Clear();
        levels.Clear();
        paragraphs.Clear();
        if (characterWidths.Length < text.Length)
        {
            // A little more, so that a text that grows letter by letter seldom needs new arrays.
            int capacity = text.Length + 16;
            characterWidths = new float[capacity];
            fontSizes = new float[capacity];
            leftEdges = new float[capacity];
        }
        Array.Clear(characterWidths, 0, text.Length);
        for (int start = 0; start <= text.Length; )
        {
            int lineFeed = text.IndexOf('\n', start);
            int end = lineFeed < 0 ? text.Length : lineFeed;
            byte level = TextDirection.AddLevels(text, start, end, levels);
            paragraphs.Add((start, end, level));
            // The line feed itself.
            levels.Add(0);
            AddRuns(rich.Spans, start, end, fonts);
            start = end + 1;
        }
    }

    /// <summary>Splits a paragraph into runs and adds their glyphs.</summary>
    void AddRuns(IReadOnlyList<TextSpan> spans, int start, int end, IFontProvider fonts)
    {
        int span = 0;
        for (int runStart = start; runStart < end; )
        {
            while (span + 1 < spans.Count && spans[span + 1].Start <= runStart)
                span++;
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
            fonts.AddGlyphs(text, runStart, length, bold, rightToLeft: (run.Level & 1) == 1, glyphs);
            run.EndGlyph = glyphs.Count;
            for (int i = run.FirstGlyph; i < run.EndGlyph; i++)
                characterWidths[glyphs[i].CharacterIndex] += glyphs[i].Width * size;
            Array.Fill(fontSizes, size, runStart, length);
            runs.Add(run);
            runStart = runEnd;
        }
    }

    /// <summary>Returns the first character whose direction, size or weight differs from that at the start.</summary>
    /// <param name="span">Index of the span that contains the start.</param>
    int FindRunEnd(IReadOnlyList<TextSpan> spans, int span, int start, int end)
    {
        float size = spans[span].Size;
        bool bold = spans[span].Bold;
        int index = start + 1;
        while (index < end && levels[index] == levels[start])
        {
            while (span + 1 < spans.Count && spans[span + 1].Start <= index)
                span++;
            if (spans[span].Size != size || spans[span].Bold != bold)
                break;
            index++;
        }
        return index;
    }

    /// <summary>Splits the text into lines. If the width is 0, only line feeds end a line.</summary>
    /// <param name="spacing">Factor for the distance between the lines.</param>
    /// <param name="emptySize">The font size that determines the height of lines without text.</param>
    public void Wrap(float width, float scale, float spacing, float emptySize)
    {
        lines.Clear();
        Width = Height = 0;
        BreaksWords = false;
        foreach ((int start, int end, _) in paragraphs)
        {
            int lineStart = start;
            do
            {
                int lineEnd = end;
                if (width > 0)
                {
                    lineEnd = LineEnd(lineStart, end, width / scale);
                    lineEnd = AvoidLoneCharacter(lineStart, lineEnd, end);
                }
                AddLine(lineStart, lineEnd, scale, spacing, emptySize);
                lineStart = lineEnd;
                while (lineStart < end && text[lineStart] == ' ')
                    lineStart++;
            } while (lineStart < end);
        }
    }

    /// <summary>
    /// Chinese and Japanese lines can be broken after nearly any character, which would often leave a single one for
    /// the last line. In that case, returns an earlier end for the line, so that another character moves there.
    /// </summary>
    int AvoidLoneCharacter(int lineStart, int lineEnd, int end)
    {
        bool isLoneCharacterLeft =
            LastBreakBefore(end) == lineEnd && lineEnd < end && UnicodeScript.IsIdeograph(text[lineEnd]);
        if (!isLoneCharacterLeft)
            return lineEnd;
        int earlierEnd = LastBreakBefore(lineEnd);
        return earlierEnd > lineStart ? earlierEnd : lineEnd;

        int LastBreakBefore(int index)
        {
            index--;
            while (index > lineStart && !LineBreaks.CanBreakBefore(text, index))
                index--;
            return index;
        }
    }

    /// <summary>
    /// Returns the end of a line that begins at <paramref name="start"/>: the last place before the width is exceeded
    /// where it can be broken.
    /// </summary>
    int LineEnd(int start, int end, float width)
    {
        const float Tolerance = 0.01f;
        float usedWidth = 0;
        int markedBreak = -1;
        int wordBreak = -1;
        int characterBreak = -1;
        for (int i = start; i < end; i++)
        {
            // A zero-width space marks the best place for a line break in languages without spaces.
            if (i > start && text[i - 1] == '\u200B')
                markedBreak = i;
            if (i > start && LineBreaks.CanBreakBefore(text, i))
                wordBreak = i;
            if (i > start && LineBreaks.CanSplitWordBefore(text, i))
                characterBreak = i;
            usedWidth += characterWidths[i];
            bool stillFits = usedWidth <= width + Tolerance || char.IsWhiteSpace(text[i]);
            if (stillFits)
                continue;
            if (markedBreak > 0)
                return markedBreak;
            if (wordBreak > 0)
                return wordBreak;
            BreaksWords |= i > start;
            return characterBreak > 0 ? characterBreak : i + 1;
        }
        return end;
    }

    void AddLine(int start, int end, float scale, float spacing, float emptySize)
    {
        int visibleEnd = end;
        while (visibleEnd > start && char.IsWhiteSpace(text[visibleEnd - 1]))
            visibleEnd--;
        float width = 0;
        float size = 0;
        for (int i = start; i < end; i++)
        {
            size = Math.Max(size, fontSizes[i]);
            if (i < visibleEnd)
                width += characterWidths[i];
        }
        float height = (size > 0 ? size : emptySize) * scale * LineHeight;
        float top = lines.Count == 0 ? 0 : Height + height * (spacing - 1);
        lines.Add(new TextLine(start, end, width * scale, top, height));
        Width = Math.Max(Width, width * scale);
        Height = top + height;
    }

    /// <summary>
    /// Places the glyphs in a box. An alignment of 0 is the side where lines begin, 0.5 the middle, and 1 the side
    /// where they end.
    /// </summary>
    public void PlaceGlyphs(float boxWidth, float alignment, float scale)
    {
        placedGlyphs.Clear();
        emptyCaret = Left = boxWidth * alignment;
        int firstRun = 0;
        foreach (TextLine line in lines)
        {
            while (firstRun < runs.Count && runs[firstRun].End <= line.Start)
                firstRun++;
            order.Clear();
            for (int run = firstRun; run < runs.Count && runs[run].Start < line.End; run++)
                order.Add(run);
            Reorder();
            float baseline = -line.Top - line.Height / LineHeight * Baseline;
            bool isRightToLeft = ParagraphLevel(line.Start) == 1;
            float x = (boxWidth - line.Width) * (isRightToLeft ? 1 - alignment : alignment);
            Left = Math.Min(Left, x);
            if (order.Count > 0 && isRightToLeft)
                x -= TrailingSpaceWidth(line) * scale;
            foreach (int run in order)
                x = PlaceRun(runs[run], line, x, baseline, scale);
        }
    }

    byte ParagraphLevel(int character) => paragraphs.Find(p => character <= p.End).Level;

    /// <summary>
    /// Returns the width of the spaces at the end of a line. In Arabic they are on the left, outside the box.
    /// </summary>
    float TrailingSpaceWidth(TextLine line)
    {
        float width = 0;
        for (int i = line.End - 1; i >= line.Start && char.IsWhiteSpace(text[i]); i--)
            width += characterWidths[i];
        return width;
    }

    /// <summary>
    /// Puts the runs into visual order: from the highest level down, reverses neighbouring runs of at least that level.
    /// </summary>
    void Reorder()
    {
        int highestLevel = 0;
        foreach (int i in order)
            highestLevel = Math.Max(highestLevel, runs[i].Level);
        for (int level = highestLevel; level > 0; level--)
        {
            for (int i = 0; i < order.Count; i++)
            {
                int first = i;
                while (i < order.Count && runs[order[i]].Level >= level)
                    i++;
                if (i - first > 1)
                    order.Reverse(first, i - first);
            }
        }
    }

    /// <summary>Places the part of a run that is on this line, beginning at x. Returns where it ends.</summary>
    float PlaceRun(in GlyphRun run, in TextLine line, float x, float baseline, float scale)
    {
        float size = run.Size * scale;
        for (int i = run.FirstGlyph; i < run.EndGlyph; i++)
        {
            Glyph glyph = glyphs[i];
            if (glyph.CharacterIndex < line.Start || glyph.CharacterIndex >= line.End)
                continue;
            bool isFirstOfCharacter = i == run.FirstGlyph || glyphs[i - 1].CharacterIndex != glyph.CharacterIndex;
            if (isFirstOfCharacter)
                leftEdges[glyph.CharacterIndex] = x;
            Vector2 position = new Vector2(x, baseline) + glyph.Offset * size;
            placedGlyphs.Add(new PlacedGlyph(glyph.Font, glyph.Id, position, size, glyph.CharacterIndex));
            x += glyph.Width * size;
        }
        return x;
    }

    /// <summary>
    /// Returns the position of the caret before a character, from the left side of the box. Only for texts of one line.
    /// </summary>
    public float CaretAt(int character)
    {
        bool isAtEnd = character >= text.Length;
        int neighbour = Math.Min(character, text.Length - 1);
        // Marks have no width and belong to the character before them.
        while (neighbour > 0 && characterWidths[neighbour] == 0)
            neighbour--;
        if (neighbour < 0)
            return emptyCaret;
        // The caret stands before the character, or after the last one. In Arabic, "before" is on the right.
        bool isRightToLeft = (levels[neighbour] & 1) == 1;
        bool isOnLeftSide = isAtEnd == isRightToLeft;
        return leftEdges[neighbour] + (isOnLeftSide ? 0 : characterWidths[neighbour]);
    }

    /// <summary>
    /// Returns the index of the character before which the caret is nearest to a position in the box.
    /// </summary>
    public int CharacterAt(float x)
    {
        int nearest = 0;
        for (int i = 1; i <= text.Length; i++)
        {
            bool isInsideCharacter = i < text.Length && (UnicodeScript.IsMark(text[i]) || char.IsLowSurrogate(text[i]));
            if (!isInsideCharacter && MathF.Abs(CaretAt(i) - x) < MathF.Abs(CaretAt(nearest) - x))
                nearest = i;
        }
        return nearest;
    }
}
