namespace Vantorix.Game;

/// <summary>
/// Reads files that list waves under headings. <see cref="WavePlan"/> explains the options of a wave. An example:
///   # Enemies fall across the whole width.
///   Rain
///     wave rain8 kind=0 fire=10
///     wave rain14 kind=2 fire=12
/// </summary>
public static class WaveFileReader
{
    const string WaveKeyword = "wave ";

    static readonly Dictionary<string, Dictionary<string, string[]>> Cache = [];

    /// <summary>Returns the waves under each heading, without the word "wave".</summary>
    public static IReadOnlyDictionary<string, string[]> Read(string file)
    {
        if (Cache.TryGetValue(file, out Dictionary<string, string[]>? cached))
            return cached;
        Dictionary<string, List<string>> wavesByHeading = [];
        List<string> waves = [];
        foreach (string rawLine in (Assets.ReadText(file) ?? "").Split('\n'))
        {
            string line = rawLine.Split('#')[0].Trim();
            if (line.StartsWith(WaveKeyword, StringComparison.Ordinal))
                waves.Add(line[WaveKeyword.Length..]);
            else if (line != "")
            {
                waves = [];
                wavesByHeading[line] = waves;
            }
        }
        Dictionary<string, string[]> result = wavesByHeading.ToDictionary(
            static pair => pair.Key,
            static pair => pair.Value.ToArray()
        );
        Cache[file] = result;
        return result;
    }

    /// <summary>Returns the errors in a file, for the data check.</summary>
    /// <param name="campaignOptions">Options that have an effect in the campaign, but not in this file.</param>
    public static IEnumerable<string> FindErrors(string file, params string[] campaignOptions)
    {
        foreach ((string heading, string[] waves) in Read(file))
        {
            for (int i = 0; i < waves.Length; i++)
            {
                if (FindError(waves[i], campaignOptions) is { } error)
                    yield return $"{file}.txt: {heading}, wave {i + 1}: {error}";
            }
        }
    }

    static string? FindError(string wave, string[] campaignOptions)
    {
        string? unusedOption = Array.Find(
            campaignOptions,
            option => wave.Contains($" {option}=", StringComparison.Ordinal)
        );
        if (unusedOption != null)
            return $"the option \"{unusedOption}\" only has an effect in the campaign";
        try
        {
            string[] formations = WavePlan.Read(wave).Formations;
            string? unknown = Array.Find(formations, static name => !LevelLibrary.Formations.ContainsKey(name));
            return unknown == null ? null : $"there is no formation \"{unknown}\"";
        }
        catch (FormatException error)
        {
            return error.Message;
        }
    }
}
