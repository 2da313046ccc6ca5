using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>
/// Colours for sprites. A drawing names a colour and its default, as in fill="var(--main, #3b7cff)". A line of
/// data/Palettes.txt contains the name of a palette and other colours for these names, as in "skin-1 main=#c03a5b". A
/// colour that the palette does not contain keeps its default.
/// </summary>
public static partial class Palettes
{
    static readonly Dictionary<Sprite, Color> MainColors = [];
    static Dictionary<string, Dictionary<string, string>>? colorsByPalette;

    /// <summary>The colours of each palette by their names.</summary>
    static Dictionary<string, Dictionary<string, string>> ColorsByPalette =>
        colorsByPalette ??= Read(Assets.ReadText("Palettes") ?? "");

    /// <summary>Matches a named colour with its default, such as "var(--main, #3b7cff)".</summary>
    [GeneratedRegex(@"var\(\s*--(?<name>[\w-]+)\s*,\s*(?<default>[^)]+)\)")]
    private static partial Regex VariablePattern();

    /// <param name="palette">Name of the palette, or the colours themselves.</param>
    public static bool Exists(string palette) =>
        palette == "" || palette.Contains('=') || ColorsByPalette.ContainsKey(palette);

    /// <summary>Replaces the named colours in the text of a drawing.</summary>
    /// <param name="palette">Name of the palette, or the colours themselves: "main=#c03a5b glow=#ffffff".</param>
    public static string Apply(string drawing, string palette)
    {
        Dictionary<string, string>? colors = null;
        if (palette.Contains('='))
            colors = ReadColors(SplitWords(palette));
        else if (palette != "" && !ColorsByPalette.TryGetValue(palette, out colors))
            Log.Error($"There is no palette \"{palette}\"");
        return VariablePattern()
            .Replace(
                drawing,
                match => colors?.GetValueOrDefault(match.Groups["name"].Value) ?? match.Groups["default"].Value.Trim()
            );
    }

    /// <summary>Returns the drawing's colour named "main", or white if it has none.</summary>
    public static Color GetMainColor(Sprite sprite)
    {
        if (MainColors.TryGetValue(sprite, out Color cached))
            return cached;
        string drawing = Sprite.Exists(sprite.Name) ? Sprite.ReadDrawing(sprite.Name) : "";
        Match? mainVariable = VariablePattern()
            .Matches(drawing)
            .FirstOrDefault(static match => match.Groups["name"].Value == "main");
        // Applying the palette to the variable alone leaves nothing but the colour.
        string hex = Apply(mainVariable?.Value ?? "", sprite.Palette);
        Color color = Color.FromHex(hex);
        MainColors[sprite] = color;
        return color;
    }

    /// <summary>Returns the colours of each palette by their names. Each line contains one palette.</summary>
    public static Dictionary<string, Dictionary<string, string>> Read(string text)
    {
        Dictionary<string, Dictionary<string, string>> palettes = [];
        foreach (string line in text.Split('\n'))
        {
            string[] words = SplitWords(line);
            bool isComment = words.Length > 0 && words[0] == "#";
            if (words.Length >= 2 && !isComment)
                palettes.Add(words[0], ReadColors(words.Skip(1)));
        }
        return palettes;
    }

    static string[] SplitWords(string line) =>
        line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Reads words such as "main=#c03a5b". Any others are ignored.</summary>
    static Dictionary<string, string> ReadColors(IEnumerable<string> words) =>
        words
            .Select(static word => word.Split('='))
            .Where(static parts => parts.Length == 2)
            .ToDictionary(static parts => parts[0], static parts => parts[1]);
}
