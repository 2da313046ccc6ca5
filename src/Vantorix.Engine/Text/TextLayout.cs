using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A glyph at its position. Positions are in UI units from the upper left corner of the text, y up.</summary>
public readonly record struct PlacedGlyph(int Font, uint Id, Vector2 At, float Size, int Character);

public readonly record struct TextLine(int Start, int End, float Width, float Top, float Height);

/// <summary>Shapes a text once, then wraps and places it whenever its box or scale changes.</summary>
public sealed class TextLayout
{
    const float LineHeight = 1.26f;
    const float Baseline = 0.97f;

    struct Run
    {
        public int Start,
            End,
            FirstGlyph,
            EndGlyph;
        public byte Level;
        public float Size;
    }

    readonly List<Glyph> glyphs = [];
    readonly List<Run> runs = [];
    readonly List<byte> levels = [];
    readonly List<(int Start, int End, byte Level)> paragraphs = [];
    readonly List<TextLine> lines = [];
    readonly List<PlacedGlyph> placed = [];
    readonly List<int> order = [];
    float[] advances = [];
    float[] sizes = [];
    float[] lefts = [];
    float emptyCaret;
    string text = "";

    public IReadOnlyList<TextLine> Lines => lines;
    public List<PlacedGlyph> Glyphs => placed;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Whether a word was too long for its line.</summary>
    public bool BreaksWords { get; private set; }

    /// <summary>Left edge of the text, from the left side of the box.</summary>
    public float Left { get; private set; }
    public string Plain => text;

    /// <summary>Whether the text begins at the right, as in Arabic.</summary>
    public bool IsRightToLeft => paragraphs.Count > 0 && paragraphs[0].Level == 1;

    public void Shape(RichText rich, ITextBackend fonts)
    {
        text = rich.Plain;
        glyphs.Clear();
        runs.Clear();
        levels.Clear();
        paragraphs.Clear();
        if (advances.Length < text.Length)
        {
            advances = new float[text.Length + 16];
            sizes = new float[text.Length + 16];
            lefts = new float[text.Length + 16];
        }
        Array.Clear(advances, 0, text.Length);
        for (int start = 0; start <= text.Length; )
        {
            int end = text.IndexOf('\n', start);
            end = end < 0 ? text.Length : end;
            paragraphs.Add((start, end, TextDirection.Resolve(text, start, end, levels)));
            levels.Add(0);
            AddRuns(rich.Spans, start, end, fonts);
            start = end + 1;
        }
    }

    void AddRuns(IReadOnlyList<TextSpan> spans, int start, int end, ITextBackend fonts)
    {
        int span = 0;
        for (int at = start; at < end; )
        {
            while (span + 1 < spans.Count && spans[span + 1].Start <= at)
                span++;
            float size = spans[span].Size;
            bool bold = spans[span].Bold;
            int until = at + 1;
            int look = span;
            while (until < end && levels[until] == levels[at])
            {
                while (look + 1 < spans.Count && spans[look + 1].Start <= until)
                    look++;
                if (spans[look].Size != size || spans[look].Bold != bold)
                    break;
                until++;
            }
            Run run = new()
            {
                Start = at,
                End = until,
                Level = levels[at],
                Size = size,
                FirstGlyph = glyphs.Count,
            };
            fonts.Shape(text, at, until - at, bold, (run.Level & 1) == 1, glyphs);
            run.EndGlyph = glyphs.Count;
            for (int i = run.FirstGlyph; i < run.EndGlyph; i++)
                advances[glyphs[i].Cluster] += glyphs[i].Advance * size;
            Array.Fill(sizes, size, at, until - at);
            runs.Add(run);
            at = until;
        }
    }

    /// <summary>Splits the text into lines. If the width is 0, only line feeds end a line.</summary>
    public void Wrap(float width, float scale, float spacing, float emptySize)
    {
        lines.Clear();
        Width = Height = 0;
        BreaksWords = false;
        foreach ((int start, int end, _) in paragraphs)
        {
            int from = start;
            do
            {
                int to = width > 0 ? AvoidLoneCharacter(from, LineEnd(from, end, width / scale), end) : end;
                AddLine(from, to, scale, spacing, emptySize);
                from = to;
                while (from < end && text[from] == ' ')
                    from++;
            } while (from < end);
        }
    }

    /// <summary>
    /// Chinese and Japanese lines can be broken after nearly any character, which would often leave a single one for
    /// the last line. This moves another one there.
    /// </summary>
    int AvoidLoneCharacter(int from, int to, int end)
    {
        int before = BreakBefore(end);
        if (to >= end || to != before || !Script.IsIdeograph(text[to]))
            return to;
        before = BreakBefore(to);
        return before > from ? before : to;

        int BreakBefore(int at)
        {
            do at--;
            while (at > from && !LineBreaks.CanBreakBefore(text, at));
            return at;
        }
    }

    int LineEnd(int from, int end, float width)
    {
        float used = 0;
        int good = -1;
        int whole = -1;
        int marked = -1;
        for (int i = from; i < end; i++)
        {
            // A zero-width space marks the best place for a line break in languages without spaces.
            if (i > from && text[i - 1] == '\u200B')
                marked = i;
            if (i > from && LineBreaks.CanBreakBefore(text, i))
                good = i;
            if (i > from && LineBreaks.CanSplitWordBefore(text, i))
                whole = i;
            used += advances[i];
            if (used <= width + 0.01f || char.IsWhiteSpace(text[i]))
                continue;
            if (marked > 0)
                return marked;
            if (good > 0)
                return good;
            BreaksWords |= i > from;
            return whole > 0 ? whole : i + 1;
        }
        return end;
    }

    void AddLine(int from, int to, float scale, float spacing, float emptySize)
    {
        int last = to;
        while (last > from && char.IsWhiteSpace(text[last - 1]))
            last--;
        float width = 0;
        float size = 0;
        for (int i = from; i < to; i++)
        {
            size = Math.Max(size, sizes[i]);
            if (i < last)
                width += advances[i];
        }
        float height = (size > 0 ? size : emptySize) * scale * LineHeight;
        float top = lines.Count == 0 ? 0 : Height + height * (spacing - 1);
        lines.Add(new TextLine(from, to, width * scale, top, height));
        Width = Math.Max(Width, width * scale);
        Height = top + height;
    }

    /// <summary>
    /// Places the glyphs in a box. An alignment of 0 is the side where lines begin, 0.5 the middle, and 1 the side
    /// where they end.
    /// </summary>
    public void Place(float boxWidth, float alignment, float scale)
    {
        placed.Clear();
        emptyCaret = Left = boxWidth * alignment;
        int run = 0;
        foreach (TextLine line in lines)
        {
            while (run < runs.Count && runs[run].End <= line.Start)
                run++;
            order.Clear();
            for (int i = run; i < runs.Count && runs[i].Start < line.End; i++)
                order.Add(i);
            Reorder();
            float baseline = -line.Top - line.Height / LineHeight * Baseline;
            bool isToLeft = ParagraphLevel(line.Start) == 1;
            float pen = (boxWidth - line.Width) * (isToLeft ? 1 - alignment : alignment);
            Left = Math.Min(Left, pen);
            if (order.Count > 0 && isToLeft)
                pen -= TrailingBlanks(line) * scale;
            foreach (int i in order)
                pen = PlaceRun(runs[i], line, pen, baseline, scale);
        }
    }

    byte ParagraphLevel(int at) => paragraphs.Find(p => at <= p.End).Level;

    /// <summary>
    /// Returns the width of the spaces at the end of a line. In Arabic they are on the left, outside the box.
    /// </summary>
    float TrailingBlanks(TextLine line)
    {
        float width = 0;
        for (int i = line.End - 1; i >= line.Start && char.IsWhiteSpace(text[i]); i--)
            width += advances[i];
        return width;
    }

    /// <summary>
    /// Puts the runs into visual order: from the highest level down, reverses neighbouring runs of at least that level.
    /// </summary>
    void Reorder()
    {
        int deepest = 0;
        foreach (int i in order)
            deepest = Math.Max(deepest, runs[i].Level);
        for (int level = deepest; level > 0; level--)
        {
            for (int i = 0; i < order.Count; i++)
            {
                int from = i;
                while (i < order.Count && runs[order[i]].Level >= level)
                    i++;
                if (i - from > 1)
                    order.Reverse(from, i - from);
            }
        }
    }

    float PlaceRun(in Run run, in TextLine line, float pen, float baseline, float scale)
    {
        float size = run.Size * scale;
        for (int i = run.FirstGlyph; i < run.EndGlyph; i++)
        {
            Glyph glyph = glyphs[i];
            if (glyph.Cluster < line.Start || glyph.Cluster >= line.End)
                continue;
            if (i == run.FirstGlyph || glyphs[i - 1].Cluster != glyph.Cluster)
                lefts[glyph.Cluster] = pen;
            placed.Add(
                new PlacedGlyph(
                    glyph.Font,
                    glyph.Id,
                    new Vector2(pen, baseline) + glyph.Offset * size,
                    size,
                    glyph.Cluster
                )
            );
            pen += glyph.Advance * size;
        }
        return pen;
    }

    /// <summary>
    /// Returns the position of the caret before a character, from the left side of the box. Only for texts of one line.
    /// </summary>
    public float CaretAt(int character)
    {
        bool atEnd = character >= text.Length;
        int at = Math.Min(character, text.Length - 1);
        while (at > 0 && advances[at] == 0)
            at--;
        if (at < 0)
            return emptyCaret;
        bool leftSide = atEnd == ((levels[at] & 1) == 1);
        return lefts[at] + (leftSide ? 0 : advances[at]);
    }

    /// <summary>
    /// Returns the index of the character before which the caret is nearest to a position in the box.
    /// </summary>
    public int CharacterAt(float place)
    {
        int best = 0;
        for (int i = 1; i <= text.Length; i++)
        {
            if (
                (i == text.Length || !(Script.IsMark(text[i]) || char.IsLowSurrogate(text[i])))
                && MathF.Abs(CaretAt(i) - place) < MathF.Abs(CaretAt(best) - place)
            )
                best = i;
        }
        return best;
    }
}
