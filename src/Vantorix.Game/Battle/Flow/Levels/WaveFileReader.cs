namespace Vantorix.Game;

/// <summary>Reads files of waves under headings: a line "wave …" belongs to the heading above it.</summary>
public static class WaveFileReader
{
    static readonly Dictionary<string, Dictionary<string, string[]>> Cache = [];

    /// <summary>Returns the waves by heading, without the word "wave".</summary>
    public static IReadOnlyDictionary<string, string[]> Read(string file)
    {
        if (Cache.TryGetValue(file, out Dictionary<string, string[]>? book))
            return book;
        Dictionary<string, List<string>> parts = [];
        List<string> part = [];
        foreach (string line in (Assets.Text(file) ?? "").Split('\n').Select(static line => line.Split('#')[0].Trim()))
        {
            if (line.StartsWith("wave ", StringComparison.Ordinal))
                part.Add(line[5..]);
            else if (line != "")
                parts[line] = part = [];
        }
        return Cache[file] = parts.ToDictionary(static pair => pair.Key, static pair => pair.Value.ToArray());
    }

    /// <summary>Returns the errors in a file, for the data check.</summary>
    public static IEnumerable<string> FindErrors(string file)
    {
        foreach ((string heading, string[] waves) in Read(file))
        {
            for (int wave = 1; wave <= waves.Length; wave++)
            {
                string? wrong = null;
                try
                {
                    if (
                        Array.Find(
                            WavePlan.Read(waves[wave - 1]).Formations,
                            static name => !LevelLibrary.Formations.ContainsKey(name)
                        ) is
                        { } unknown
                    )
                        wrong = $"there is no formation \"{unknown}\"";
                }
                catch (FormatException error)
                {
                    wrong = error.Message;
                }
                if (wrong != null)
                    yield return $"{file}.txt: {heading}, wave {wave}: {wrong}";
            }
        }
    }
}
