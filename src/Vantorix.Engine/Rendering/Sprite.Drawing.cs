using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Vantorix.Engine;

// Reads the SVG files of the drawings.
public sealed partial class Sprite
{
    public static bool Exists(string name) => File.Exists(GetPath(name));

    public static string GetPath(string name) => Path.Combine(Assets.DataFolder, "Sprites", name + ".svg");

    /// <summary>Matches an element that embeds another drawing, with its name and all further attributes.</summary>
    [GeneratedRegex("<use file=\"(?<name>[^\"]+)\"(?<attributes>[^>]*)/>")]
    private static partial Regex EmbeddedPattern();

    /// <summary>
    /// Returns the text of a drawing. It may embed other drawings, as in
    /// &lt;use file="bosses/war-machine-core" transform="scale(0.9)"/&gt;. Their text replaces these elements.
    /// </summary>
    public static string ReadDrawing(string name)
    {
        return EmbeddedPattern().Replace(File.ReadAllText(GetPath(name)), Embed);

        static string Embed(Match match)
        {
            string embedded = File.ReadAllText(GetPath(match.Groups["name"].Value));
            return $"<g{match.Groups["attributes"].Value}>{ExtractInnerSvg(embedded)}</g>";
        }
    }

    /// <summary>Returns what lies between the outermost tags of a drawing.</summary>
    static string ExtractInnerSvg(string drawing)
    {
        int tag = drawing.IndexOf("<svg", StringComparison.Ordinal);
        int start = drawing.IndexOf('>', tag) + 1;
        int end = drawing.LastIndexOf("</svg>", StringComparison.Ordinal);
        return drawing[start..end];
    }

    /// <summary>
    /// Reads the size, the pivot and the borders of a drawing. They are attributes of its svg tag, so the rest of the
    /// file is not needed here.
    /// </summary>
    static Sprite ReadProperties(string name, string palette)
    {
        string svgTag = ReadSvgTag(name);
        Vector2 size = new(ReadNumber(svgTag, "width"), ReadNumber(svgTag, "height"));
        if (size.X <= 0 || size.Y <= 0)
        {
            Log.Error($"The sprite \"{name}\" has no width or no height");
            size = new Vector2(100);
        }
        float[] pivot = ReadNumbers(svgTag, "data-pivot");
        float[] border = ReadNumbers(svgTag, "data-border");
        return new Sprite(
            name,
            palette,
            size / Camera.PixelsPerUnit,
            pivot.Length == 2 ? new Vector2(pivot[0], pivot[1]) : new Vector2(0.5f),
            border.Length switch
            {
                1 => new Vector4(border[0]) / Camera.PixelsPerUnit,
                4 => new Vector4(border[0], border[1], border[2], border[3]) / Camera.PixelsPerUnit,
                _ => default,
            }
        )
        {
            IsSoft = ReadNumber(svgTag, "data-soft") > 0,
        };
    }

    static string ReadSvgTag(string name)
    {
        const int MaxLength = 2000;
        using StreamReader reader = new(GetPath(name));
        char[] buffer = new char[MaxLength];
        string text = new(buffer, 0, reader.ReadBlock(buffer));
        int start = Math.Max(0, text.IndexOf("<svg", StringComparison.Ordinal));
        return text[..(text.IndexOf('>', start) + 1)];
    }

    static float ReadNumber(string tag, string attribute) =>
        ReadNumbers(tag, attribute) is [var number, ..] ? number : 0;

    /// <summary>
    /// Returns the numbers in an attribute. Avoids regular expressions for speed: hundreds of drawings are read while
    /// the player waits.
    /// </summary>
    static float[] ReadNumbers(string tag, string attribute)
    {
        string opening = attribute + "=\"";
        int index = tag.IndexOf(opening, StringComparison.Ordinal);
        // Skip longer attributes that end in the same way, such as stroke-width.
        while (index > 0 && !char.IsWhiteSpace(tag[index - 1]))
            index = tag.IndexOf(opening, index + 1, StringComparison.Ordinal);
        if (index <= 0)
            return [];
        int start = index + opening.Length;
        int end = tag.IndexOf('"', start);
        if (end < 0)
            return [];
        string[] numbers = tag[start..end].Replace("px", "").Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        return [.. numbers.Select(static n => float.Parse(n, CultureInfo.InvariantCulture))];
    }
}
