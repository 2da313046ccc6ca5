namespace Vantorix.Game;

/// <summary>
/// Reads text tables: one row per line, columns separated by spaces, comments after "#". An error names the file and
/// the line.
/// </summary>
static class DataTable
{
    public static void Read(string name, Action<string[]> readRow)
    {
        string text = Assets.ReadText(name) ?? throw new FileNotFoundException($"data/{name}.txt is missing");
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            string[] words = line.Split('#')[0]
                .Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            try
            {
                if (words.Length > 0)
                    readRow(words);
            }
            catch (Exception error)
            {
                string problem = error is IndexOutOfRangeException ? "a column is missing" : error.Message;
                throw new FormatException($"{name}.txt:{number}: {problem}");
            }
        }
    }

    public static List<T> Read<T>(string name, Func<string[], T> readRow)
    {
        List<T> rows = [];
        Read(name, words => rows.Add(readRow(words)));
        return rows;
    }
}
