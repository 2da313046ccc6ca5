/*
 * Turns the text of a sound or music file into words, layers and numbers. Lines hands out the
 * words of one line at a time and moves Line along as it goes, so Error names the line that the
 * caller is working on. ReadLayer and TryNumbers then interpret those words, and put what they
 * cannot read into the shared error list instead of throwing.
 */
namespace Vantorix.Engine;

/// <summary>
/// Splits the lines of a sound or music file into words, skips comments after #, and reports errors with file and line.
/// </summary>
sealed class SoundText(string file, List<string> errors)
{
    /// <summary>
    /// Counts from 1 and moves only while Lines is being enumerated. Collecting all lines before
    /// reading them would make every error name the last line.
    /// </summary>
    public int Line { get; private set; }

    public void Error(string what) => errors.Add($"{file}:{Line}: {what}");

    /// <summary>Returns the words of each line that has any. Names with spaces are in quotes.</summary>
    public IEnumerable<string[]> Lines(string text)
    {
        foreach (string line in text.Split('\n'))
        {
            Line++;
            string[] words = [.. Words(line)];
            if (words.Length > 0)
                yield return words;
        }
    }

    static IEnumerable<string> Words(string line)
    {
        int at = 0;
        while (true)
        {
            while (at < line.Length && char.IsWhiteSpace(line[at]))
                at++;
            // A # starts a comment only at the start of a word and before a space or the end of
            // the line, so "#a" and "c#" remain words.
            if (at == line.Length || (line[at] == '#' && (at + 1 == line.Length || line[at + 1] == ' ')))
                yield break;
            char end = line[at] == '"' ? '"' : ' ';
            int from = end == '"' ? ++at : at;
            while (at < line.Length && (end == '"' ? line[at] != '"' : !char.IsWhiteSpace(line[at])))
                at++;
            yield return line[from..at];
            // Steps over the closing quote. Without one, the word takes the rest of the line, and
            // the limit keps the position from passing its end.
            at = Math.Min(line.Length, end == '"' ? at + 1 : at);
        }
    }

    /// <summary>Reads a line that begins with a wave. Returns null for any other line.</summary>
    public Layer? ReadLayer(string[] words)
    {
        if (!LayerKeys.Waves.TryGetValue(words[0], out Wave wave))
            return null;
        Layer layer = new(wave);
        int at = 1;
        while (at < words.Length)
        {
            string key = words[at++];
            if (!LayerKeys.All.TryGetValue(key, out (int Values, LayerKeys.Setter Set) known))
            {
                Error($"unknown word \"{key}\"; expected one of {string.Join(", ", LayerKeys.All.Keys)}");
                return layer;
            }
            // The count is checked first, because AsSpan would throw if values were missing.
            if (at + known.Values > words.Length || !known.Set(layer, words.AsSpan(at, known.Values)))
            {
                Error(
                    $"\"{key}\" needs {(known.Values == 1 ? "a value" : $"{known.Values} values")}, not \"{string.Join(' ', words[at..Math.Min(words.Length, at + known.Values)])}\""
                );
                // The layer keeps the settings read before the mistake; only the error list shows
                // that it is incomplete.
                return layer;
            }
            at += known.Values;
        }
        return layer;
    }

    public bool TryNumbers(string[] words, int count, out float[] numbers)
    {
        numbers = new float[count];
        bool fits = words.Length == count + 1;
        for (int i = 0; i < count && fits; i++)
            fits = Numbers.TryParse(words[i + 1], out numbers[i]);
        if (!fits)
            Error($"\"{words[0]}\" needs {count} number{(count == 1 ? "" : "s")}");
        return fits;
    }
}
