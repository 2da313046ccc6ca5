using System.Text.RegularExpressions;

namespace Vantorix.Desktop;

/// <summary>
/// Colours by name: a drawing says fill="var(--main, #3b7cff)", a palette in data/Palettes.txt says "skin-1 main=#c03a5b …".
/// What a palette does not name keeps the drawing's own colour.
/// </summary>
public static partial class Palettes
{
    static Dictionary<string, Dictionary<string, string>>? palettes;

    [GeneratedRegex(@"var\(\s*--([\w-]+)\s*,\s*([^)]+)\)")]
    private static partial Regex Named();

    /// <param name="palette">Its name, or the colours themselves: "main=#c03a5b glow=#ffffff".</param>
    public static string Apply(string drawing, string palette)
    {
        Dictionary<string, string>? colors = null;
        if (palette.Contains('='))
            colors = Read("own " + palette)["own"];
        else if (palette != "" && !(palettes ??= Read(Assets.Text("Palettes") ?? "")).TryGetValue(palette, out colors))
            Log.Error($"There is no palette \"{palette}\"");
        return Named().Replace(drawing, match => colors?.GetValueOrDefault(match.Groups[1].Value) ?? match.Groups[2].Value.Trim());
    }

    public static Dictionary<string, Dictionary<string, string>> Read(string text) => text.Split('\n')
        .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        .Where(words => words.Length > 1 && words[0] != "#")
        .ToDictionary(words => words[0], words => words[1..].Select(w => w.Split('=')).Where(w => w.Length == 2).ToDictionary(w => w[0], w => w[1]));
}
