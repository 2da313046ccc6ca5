using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// One variant of a skin: the palette for each part, by the part's sprite name, with a replacement sprite in front if
/// there is one. "*" stands for all parts that are not listed.
/// </summary>
public sealed partial class SkinSet
{
    const string Others = "*";

    readonly Dictionary<string, string> parts;

    SkinSet(Dictionary<string, string> parts) => this.parts = parts;

    [GeneratedRegex(@"^(ships/[\w-]+ ?)?([a-z]+=#[0-9a-f]{6}( |$))*$")]
    private static partial Regex Sound();

    /// <summary>Parses a variant. Returns null for invalid text, since it comes from the server.</summary>
    public static SkinSet? Read(string text)
    {
        try
        {
            return
                JsonSerializer.Deserialize<Dictionary<string, string>>(text) is { } parts
                && parts.Values.All(static worn => worn is not null && Sound().IsMatch(worn))
                ? new(parts)
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public Sprite Of(string drawing)
    {
        string worn = parts.GetValueOrDefault(drawing) ?? parts.GetValueOrDefault(Others) ?? "";
        if (!worn.StartsWith("ships/", StringComparison.Ordinal))
            return Sprite.Load(drawing, worn);
        string other = worn.Split(' ')[0];
        return Sprite.Load(Sprite.Exists(other) ? other : drawing, worn[other.Length..].TrimStart());
    }
}
