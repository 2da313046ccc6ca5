using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>A bundle of gifts from the developers.</summary>
public class Award
{
    public string Title = "";

    /// <summary>For <see cref="AwardItems"/>.</summary>
    public string ItemsJson = "";

    /// <summary>For <see cref="AwardCards"/>.</summary>
    public string CardsJson = "";

    /// <summary>For <see cref="AwardCards"/>, but with the ids of ship skins.</summary>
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

/// <summary>The JSON format for the ids of cards and ship skins.</summary>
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
