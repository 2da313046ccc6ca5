using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>
/// Named colours of sprites. A drawing says fill="var(--main, #3b7cff)", a palette in data/Palettes.txt says "skin-1
/// main=#c03a5b …". A colour that the palette does not name keeps the drawing's default.
/// </summary>
public static partial class Palettes
{
    static readonly Dictionary<Sprite, Color> MainColors = [];
    static Dictionary<string, Dictionary<string, string>>? palettes;

    static Dictionary<string, Dictionary<string, string>> All => palettes ??= Read(Assets.ReadText("Palettes") ?? "");

    [GeneratedRegex(@"var\(\s*--([\w-]+)\s*,\s*([^)]+)\)")]
    private static partial Regex VariablePattern();

    /// <param name="palette">Name of the palette, or the colours themselves: "main=#c03a5b glow=#ffffff".</param>
    public static string Apply(string drawing, string palette)
    {
        Dictionary<string, string>? colors = null;
        if (palette.Contains('='))
            colors = Read("own " + palette)["own"];
        else if (palette != "" && !All.TryGetValue(palette, out colors))
            Log.Error($"There is no palette \"{palette}\"");
        return VariablePattern()
            .Replace(
                drawing,
                match => colors?.GetValueOrDefault(match.Groups[1].Value) ?? match.Groups[2].Value.Trim()
            );
    }

    /// <summary>Returns the drawing's colour named "main", or white if it has none.</summary>
    public static Color MainColorOf(Sprite sprite)
    {
        if (MainColors.TryGetValue(sprite, out Color known))
            return known;
        string drawing = Sprite.Exists(sprite.Name) ? Sprite.TextOf(sprite.Name) : "";
        Match? main = VariablePattern()
            .Matches(drawing)
            .FirstOrDefault(static match => match.Groups[1].Value == "main");
        string hex = Apply(main?.Value ?? "", sprite.Palette);
        Color color = Color.FromHex(hex);
        MainColors[sprite] = color;
        return color;
    }

    /// <summary>Returns the colours of each palette by their names. Each line contains one palette.</summary>
    public static Dictionary<string, Dictionary<string, string>> Read(string text)
    {
        Dictionary<string, Dictionary<string, string>> colorsByPalette = [];
        foreach (string line in text.Split('\n'))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length < 2 || words[0] == "#")
                continue;
            IEnumerable<string[]> colors = words.Skip(1).Select(w => w.Split('=')).Where(w => w.Length == 2);
            colorsByPalette.Add(words[0], colors.ToDictionary(c => c[0], c => c[1]));
        }
        return colorsByPalette;
    }
}
