namespace Vantorix.Game;

/// <summary>
/// Reads text tables: one row per line, columns separated by spaces, comments after "#". An error names the file and
/// the line.
/// </summary>
static class DataTable
{
    public static void Read(string name, Action<string[]> take)
    {
        string text = Assets.Text(name) ?? throw new FileNotFoundException($"data/{name}.txt is missing");
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            string[] words = line.Split('#')[0]
                .Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            try
            {
                if (words.Length > 0)
                    take(words);
            }
            catch (Exception error)
            {
                throw new FormatException(
                    $"{name}.txt:{number}: {(error is IndexOutOfRangeException ? "a column is missing" : error.Message)}"
                );
            }
        }
    }

    public static List<T> Read<T>(string name, Func<string[], T> read)
    {
        List<T> rows = [];
        Read(name, words => rows.Add(read(words)));
        return rows;
    }
}
