using System.Numerics;

namespace Vantorix.Engine;

// The third step of the layout: puts the glyphs of each line in their places. A text field then finds the places of its
// caret among them.
public sealed partial class TextLayout
{
    /// <summary>Indices of the runs of one line. The list is reused for each line, so that less is allocated.</summary>
    readonly List<int> runsOfLine = [];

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
            runsOfLine.Clear();
            for (int run = firstRun; run < runs.Count && runs[run].Start < line.End; run++)
                runsOfLine.Add(run);
            SortFromLeftToRight(runsOfLine);
            PlaceLine(line, runsOfLine, boxWidth, alignment, scale);
        }
    }

    /// <param name="lineRuns">From left to right.</param>
    void PlaceLine(in TextLine line, List<int> lineRuns, float boxWidth, float alignment, float scale)
    {
        float baseline = -line.Top - line.Height / LineHeight * Baseline;
        int lineStart = line.Start;
        bool isRightToLeft = paragraphs.Find(p => lineStart <= p.End).IsRightToLeft;
        float x = (boxWidth - line.Width) * (isRightToLeft ? 1 - alignment : alignment);
        Left = Math.Min(Left, x);
        if (lineRuns.Count > 0 && isRightToLeft)
            x -= MeasureTrailingSpace(line) * scale;
        foreach (int run in lineRuns)
            x = PlaceRun(runs[run], line, x, baseline, scale);
    }

    /// <summary>
    /// Returns the width of the spaces at the end of a line. In Arabic they are on the left, outside the box.
    /// </summary>
    float MeasureTrailingSpace(TextLine line)
    {
        float width = 0;
        for (int i = line.End - 1; i >= line.Start && char.IsWhiteSpace(text[i]); i--)
            width += characterWidths[i];
        return width;
    }

    /// <summary>
    /// Puts the runs of a line, which are in reading order, into the order in which they are seen. For each level of
    /// <see cref="TextDirection"/>, beginning with the highest, it reverses neighbouring runs of at least that level.
    /// </summary>
    void SortFromLeftToRight(List<int> lineRuns)
    {
        int highestLevel = 0;
        foreach (int i in lineRuns)
            highestLevel = Math.Max(highestLevel, runs[i].Level);
        for (int level = highestLevel; level > 0; level--)
        {
            for (int i = 0; i < lineRuns.Count; i++)
            {
                int first = i;
                while (i < lineRuns.Count && runs[lineRuns[i]].Level >= level)
                    i++;
                if (i - first > 1)
                    lineRuns.Reverse(first, i - first);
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
    public float GetCaretX(int character)
    {
        bool isAtEnd = character >= text.Length;
        int neighbour = Math.Min(character, text.Length - 1);
        // Marks have no width and belong to the character before them.
        while (neighbour > 0 && characterWidths[neighbour] == 0)
            neighbour--;
        if (neighbour < 0)
            return emptyCaret;
        float left = leftEdges[neighbour];
        float right = left + characterWidths[neighbour];
        (float before, float after) = TextDirection.IsRightToLeft(levels[neighbour]) ? (right, left) : (left, right);
        return isAtEnd ? after : before;
    }

    /// <summary>
    /// Returns the index of the character before which the caret is nearest to a position in the box.
    /// </summary>
    public int FindNearestCharacter(float x)
    {
        int nearest = 0;
        for (int i = 1; i <= text.Length; i++)
        {
            bool isInsideCharacter = i < text.Length && (UnicodeScript.IsMark(text[i]) || char.IsLowSurrogate(text[i]));
            if (!isInsideCharacter && MathF.Abs(GetCaretX(i) - x) < MathF.Abs(GetCaretX(nearest) - x))
                nearest = i;
        }
        return nearest;
    }
}
