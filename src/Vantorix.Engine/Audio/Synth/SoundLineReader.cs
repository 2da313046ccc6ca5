namespace Vantorix.Engine;

/// <summary>
/// Splits the lines of a sound or music file into words, skips comments after #, and reports errors with file and line.
/// </summary>
sealed class SoundLineReader(string file, List<string> errors)
{
    public int LineNumber { get; private set; }

    public void ReportError(string message) => errors.Add($"{file}:{LineNumber}: {message}");

    /// <summary>Returns the words of each line that has any. Names with spaces are in quotes.</summary>
    public IEnumerable<string[]> ReadLines(string text)
    {
        foreach (string line in text.Split('\n'))
        {
            LineNumber++;
            string[] words = [.. SplitWords(line)];
            if (words.Length > 0)
                yield return words;
        }
    }

    static IEnumerable<string> SplitWords(string line)
    {
        int position = 0;
        while (true)
        {
            while (position < line.Length && char.IsWhiteSpace(line[position]))
                position++;
            if (position == line.Length || IsCommentAt(line, position))
                yield break;
            bool isQuoted = line[position] == '"';
            int start = isQuoted ? position + 1 : position;
            int end = start;
            while (end < line.Length && !IsEndOfWord(line[end], isQuoted))
                end++;
            yield return line[start..end];
            position = isQuoted ? Math.Min(line.Length, end + 1) : end;
        }
    }

    static bool IsEndOfWord(char character, bool isQuoted) =>
        isQuoted ? character == '"' : char.IsWhiteSpace(character);

    /// <summary>Whether a comment begins there. Without a space after it, a # is part of a word.</summary>
    static bool IsCommentAt(string line, int position) =>
        line[position] == '#' && (position + 1 == line.Length || line[position + 1] == ' ');

    /// <summary>Reads a line that begins with a wave. Returns null for any other line.</summary>
    public SoundLayer? ReadLayer(string[] words)
    {
        if (!SoundLayerKeywords.Waveforms.TryGetValue(words[0], out Waveform wave))
            return null;
        SoundLayer layer = new(wave);
        int index = 1;
        while (index < words.Length && TryReadSetting(layer, words, ref index)) { }
        return layer;
    }

    /// <summary>Reads a keyword and its values, and moves the index past them. Reports mistakes.</summary>
    bool TryReadSetting(SoundLayer layer, string[] words, ref int index)
    {
        string keyword = words[index];
        if (!SoundLayerKeywords.All.TryGetValue(keyword, out (int ValueCount, SoundLayerKeywords.Setter Set) setting))
        {
            ReportError(
                $"unknown word \"{keyword}\"; expected one of {string.Join(", ", SoundLayerKeywords.All.Keys)}"
            );
            return false;
        }
        int valueCount = setting.ValueCount;
        string[] values = [.. words.Skip(index + 1).Take(valueCount)];
        if (values.Length < valueCount || !setting.Set(layer, values))
        {
            string expected = valueCount == 1 ? "a value" : $"{valueCount} values";
            ReportError($"\"{keyword}\" needs {expected}, not \"{string.Join(' ', values)}\"");
            return false;
        }
        index += 1 + valueCount;
        return true;
    }

    /// <summary>
    /// Reads a line of one word and as many numbers as <paramref name="count"/> says. Reports an error for any other
    /// line.
    /// </summary>
    public bool TryReadNumbers(string[] words, int count, out float[] numbers)
    {
        numbers = new float[count];
        bool isValid = words.Length == count + 1;
        for (int i = 0; i < count && isValid; i++)
            isValid = Numbers.TryParse(words[i + 1], out numbers[i]);
        if (!isValid)
            ReportError($"\"{words[0]}\" needs {count} number{(count == 1 ? "" : "s")}");
        return isValid;
    }
}
