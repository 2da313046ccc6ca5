using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A bundle of gifts from the developers, as a gift code brings it. <see cref="AwardGranter"/> grants the contents.
/// </summary>
public class Award
{
    public string Title = "";

    /// <summary>Amounts by name, such as <c>{"gold": 500}</c>. Read by <see cref="AwardItems"/>.</summary>
    public string ItemsJson = "";

    /// <summary>Ids of talent cards, in the format of <see cref="AwardCards"/>.</summary>
    public string CardsJson = "";

    /// <summary>Ids of ship skins, in the same format.</summary>
    public string SkinsJson = "";

    public Award() { }

    public Award(string title, string itemsJson, string cardsJson, string skinsJson)
    {
        Title = title;
        ItemsJson = itemsJson;
        CardsJson = cardsJson;
        SkinsJson = skinsJson;
    }
}

/// <summary>The JSON format for a list of ids, such as <c>{"Data": [3, 17]}</c>.</summary>
public class AwardCards
{
    [JsonPropertyName("Data")]
    public List<int> Ids = [];
}

/// <summary>A reward as shown on the gift screen.</summary>
public class AwardEntry
{
    public int RewardId;
    public int Amount;
}

public partial class GameState
{
    /// <summary>The award being granted.</summary>
    public static Award PendingAward = new();
}
