namespace Vantorix.Engine;

// The second step of the layout: splits the text into lines.
public sealed partial class TextLayout
{
    /// <summary>Splits the text into lines. If the width is 0, only line feeds end a line.</summary>
    /// <param name="scale">Factor for all font sizes.</param>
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
                    lineEnd = FindLineEnd(lineStart, end, width / scale);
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
            lineEnd < end && lineEnd == FindLastBreak(lineStart, end) && UnicodeScript.IsIdeograph(text[lineEnd]);
        if (!isLoneCharacterLeft)
            return lineEnd;
        int earlierEnd = FindLastBreak(lineStart, lineEnd);
        return earlierEnd > lineStart ? earlierEnd : lineEnd;
    }

    /// <summary>
    /// Returns the last place before <paramref name="end"/> where the line can be broken, or the start of the line.
    /// </summary>
    int FindLastBreak(int lineStart, int end)
    {
        int index = end - 1;
        while (index > lineStart && !LineBreaks.CanBreakBefore(text, index))
            index--;
        return index;
    }

    /// <summary>
    /// Returns the end of a line that begins at <paramref name="start"/>. This is the last good place for a line break
    /// before the text becomes too wide. A word is split only if there is no other place, which <see
    /// cref="BreaksWords"/> then reports.
    /// </summary>
    int FindLineEnd(int start, int end, float width)
    {
        const float Tolerance = 0.01f;
        float usedWidth = 0;
        int? markedBreak = null;
        int? wordBreak = null;
        int? characterBreak = null;
        for (int i = start; i < end; i++)
        {
            if (i > start)
            {
                // A zero-width space marks the best place for a line break in languages without spaces.
                if (text[i - 1] == '\u200B')
                    markedBreak = i;
                if (LineBreaks.CanBreakBefore(text, i))
                    wordBreak = i;
                if (LineBreaks.CanSplitWordBefore(text, i))
                    characterBreak = i;
            }
            usedWidth += characterWidths[i];
            bool stillFits = usedWidth <= width + Tolerance || char.IsWhiteSpace(text[i]);
            if (stillFits)
                continue;
            if ((markedBreak ?? wordBreak) is { } lineEnd)
                return lineEnd;
            BreaksWords |= i > start;
            return characterBreak ?? i + 1;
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
}
