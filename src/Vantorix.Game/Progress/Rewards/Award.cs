using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>A bundle of gifts from the developers. Each set is a JSON text.</summary>
public class Award
{
    public string Title = "";
    public string ItemsJson = "";
    public string CardsJson = "";
    public string SkinsJson = "";

    public Award() { }

    public Award(string tit, string set1, string set2, string set3)
    {
        Title = tit;
        ItemsJson = set1;
        CardsJson = set2;
        SkinsJson = set3;
    }
}

/// <summary>Card ids in set 2, ship skin ids in set 3.</summary>
public class AwardCards
{
    [JsonPropertyName("Data")]
    public List<int> Ids = [];
}

/// <inheritdoc cref="AwardCards"/>
public class AwardSkins : AwardCards;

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
