using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// The looks that make up one variant of a skin, one for each part of the ship. A look is a palette, such as
/// "hull=#ff0000 wing=#00ff00". If it begins with the name of a sprite, such as "ships/ship-01", the part also gets
/// that sprite.
/// </summary>
public sealed partial class SkinVariantSet
{
    /// <summary>Stands for all parts that are not listed.</summary>
    const string AllOtherParts = "*";

    /// <summary>The looks by part. Parts go by the names of their usual sprites.</summary>
    readonly Dictionary<string, string> looksByPart;

    SkinVariantSet(Dictionary<string, string> looksByPart) => this.looksByPart = looksByPart;

    /// <summary>
    /// Matches a valid look: first the name of a sprite, which can be missing, and then any number of colours.
    /// </summary>
    [GeneratedRegex(@"^(ships/[\w-]+ ?)?([a-z]+=#[0-9a-f]{6}( |$))*$")]
    private static partial Regex ValidLookRegex();

    /// <summary>
    /// Parses a variant. The text comes from the server, so it may be invalid. Then this returns null.
    /// </summary>
    public static SkinVariantSet? Parse(string text)
    {
        try
        {
            Dictionary<string, string>? looks = JsonSerializer.Deserialize<Dictionary<string, string>>(text);
            bool isValid = looks?.Values.All(static look => look is not null && ValidLookRegex().IsMatch(look)) == true;
            return isValid ? new(looks!) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Returns the sprite that this variant shows for a part.</summary>
    public Sprite LoadSprite(string part)
    {
        string look = looksByPart.GetValueOrDefault(part) ?? looksByPart.GetValueOrDefault(AllOtherParts) ?? "";
        bool hasOtherSprite = look.StartsWith("ships/", StringComparison.Ordinal);
        if (!hasOtherSprite)
            return Sprite.Load(part, palette: look);
        string[] words = look.Split(' ', 2);
        string otherSprite = words[0];
        string palette = words.Length > 1 ? words[1] : "";
        return Sprite.Load(Sprite.Exists(otherSprite) ? otherSprite : part, palette);
    }
}
