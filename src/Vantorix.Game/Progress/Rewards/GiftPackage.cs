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
    [JsonPropertyName("Data")]
    public List<int> Ids = [];
}
