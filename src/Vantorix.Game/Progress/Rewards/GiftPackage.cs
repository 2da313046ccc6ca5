using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A bundle of gifts from the developers, as a gift code brings it. <see cref="GiftPackageGranter"/> grants the
/// contents.
/// </summary>
public class GiftPackage
{
    public string Title = "";

    /// <summary>Amounts by name, such as <c>{"gold": 500}</c>. Read by <see cref="GiftPackageItems"/>.</summary>
    public string ItemsJson = "";

    /// <summary>Ids of talent cards, in the format of <see cref="GiftPackageIds"/>.</summary>
    public string CardsJson = "";

    /// <summary>Ids of ship skins, in the same format.</summary>
    public string SkinsJson = "";

    public GiftPackage() { }

    public GiftPackage(string title, string itemsJson, string cardsJson, string skinsJson)
    {
        Title = title;
        ItemsJson = itemsJson;
        CardsJson = cardsJson;
        SkinsJson = skinsJson;
    }
}

/// <summary>The JSON format for a list of ids, such as <c>{"Data": [3, 17]}</c>.</summary>
public class GiftPackageIds
{
    [JsonPropertyName("Data")]
    public List<int> Ids = [];
}

/// <summary>A reward as shown on the gift screen.</summary>
public class GiftScreenEntry
{
    public int RewardId;
    public int Amount;
}
