using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A bundle of gifts from the developers. <see cref="GiftPackageGranter"/> grants the contents.
/// </summary>
/// <param name="ItemsJson">
/// Amounts by name, such as <c>{"gold": 500}</c>. Read by <see cref="GiftPackageItems"/>.
/// </param>
/// <param name="CardsJson">Ids of talent cards, in the format of <see cref="GiftPackageIds"/>.</param>
/// <param name="SkinsJson">Ids of ship skins, in the same format.</param>
public sealed record GiftPackage(string Title, string ItemsJson, string CardsJson, string SkinsJson);

/// <summary>The JSON format for a list of ids, such as <c>{"Data": [3, 17]}</c>.</summary>
public class GiftPackageIds
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    [JsonPropertyName("Data")]
    public List<int> Ids = [];

    /// <summary>Returns an empty list if the text is invalid.</summary>
    public static List<int> Parse(string? json)
    {
        try
        {
            string text = string.IsNullOrWhiteSpace(json) ? "{}" : json;
            return JsonSerializer.Deserialize<GiftPackageIds>(text, Options)?.Ids ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read the contents of a gift package: " + error.Message);
            return [];
        }
    }
}
