using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>What the parts of a skin wear in one of its variants: by the drawing of a part its colours, after another drawing if it has one. "*" is for all that are not named.</summary>
public sealed partial class SkinSet
{
    const string Others = "*";

    readonly Dictionary<string, string> parts;

    SkinSet(Dictionary<string, string> parts) => this.parts = parts;

    [GeneratedRegex(@"^(ships/[\w-]+ ?)?([a-z]+=#[0-9a-f]{6}( |$))*$")]
    private static partial Regex Sound();

    /// <summary>It comes from outside: none if it is anything else.</summary>
    public static SkinSet? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(text) is { } parts && parts.Values.All(static worn => worn is not null && Sound().IsMatch(worn)) ? new(parts) : null;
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
