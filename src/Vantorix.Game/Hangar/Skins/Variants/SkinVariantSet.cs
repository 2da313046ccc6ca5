using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// One variant of a skin: the palette for each part, by the part's sprite name, with a replacement sprite in front if
/// there is one. "*" stands for all parts that are not listed.
/// </summary>
public sealed partial class SkinVariantSet
{
    const string AllOtherParts = "*";

    readonly Dictionary<string, string> looksByPart;

    SkinVariantSet(Dictionary<string, string> parts) => this.looksByPart = parts;

    /// <summary>Matches a valid value: an optional replacement sprite, then the colours of its palette.</summary>
    [GeneratedRegex(@"^(ships/[\w-]+ ?)?([a-z]+=#[0-9a-f]{6}( |$))*$")]
    private static partial Regex ValidPalette();

    /// <summary>Parses a variant. Returns null for invalid text, since it comes from the server.</summary>
    public static SkinVariantSet? Parse(string text)
    {
        try
        {
            Dictionary<string, string>? parts = JsonSerializer.Deserialize<Dictionary<string, string>>(text);
            bool isValid = parts?.Values.All(static look => look is not null && ValidPalette().IsMatch(look)) == true;
            return isValid ? new(parts!) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Returns the sprite that this variant shows for a part.</summary>
    public Sprite SpriteOf(string part)
    {
        string look = looksByPart.GetValueOrDefault(part) ?? looksByPart.GetValueOrDefault(AllOtherParts) ?? "";
        if (!look.StartsWith("ships/", StringComparison.Ordinal))
            return Sprite.Load(part, look);
        string replacement = look.Split(' ')[0];
        string palette = look[replacement.Length..].TrimStart();
        return Sprite.Load(Sprite.Exists(replacement) ? replacement : part, palette);
    }
}
