using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Sends the player's card. The world leaderboard takes his score from it.</summary>
public sealed class UpdatePlayerCardRequest() : BaseRequest(GameRequestType.UpdatePlayerCard)
{
    [JsonPropertyName("score")]
    public PlayerCard? Card { get; set; }
}

public sealed class UpdatePlayerCardResponse : BaseResponse;

/// <summary>Reads the leaderboard of the world or of a country.</summary>
public sealed class ReadLeaderboardRequest() : BaseRequest(GameRequestType.ReadLeaderboard)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    /// <summary>Whether to list players of all countries instead of only those of <see cref="CountryCode"/>.</summary>
    [JsonPropertyName("global")]
    public bool IsForAllCountries { get; set; }

    [JsonPropertyName("idCountry")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

/// <summary>Reads a leaderboard of the player and his friends.</summary>
public sealed class ReadFriendLeaderboardRequest() : BaseRequest(GameRequestType.ReadFriendLeaderboard)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("fId")]
    public List<string> FriendIds { get; set; } = [];
}

public class ReadLeaderboardResponse : BaseResponse
{
    /// <summary>Best first.</summary>
    [JsonPropertyName("records")]
    public List<PlayerCard> Rows { get; set; } = [];

    /// <summary>The player's place, from 1; empty if he is not on the leaderboard.</summary>
    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";

    [JsonPropertyName("mine")]
    public PlayerCard? OwnCard { get; set; }
}

/// <summary>Reads the card of any player.</summary>
public sealed class ReadPlayerCardRequest() : BaseRequest(GameRequestType.ReadPlayerCard)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("myId")]
    public string OwnId { get; set; } = "";
}

public sealed class ReadPlayerCardResponse : BaseResponse
{
    [JsonPropertyName("user")]
    public PlayerCard? Card { get; set; }

    // Places on the leaderboards, from 1; empty if the player is not on them.
    [JsonPropertyName("rankGlobal")]
    public string WorldPlace { get; set; } = "";

    [JsonPropertyName("rankCountry")]
    public string CountryPlace { get; set; } = "";
}

/// <summary>Reports the player's progress in endless mode, and reads its leaderboard.</summary>
public sealed class ReadEndlessLeaderboardRequest() : BaseRequest(GameRequestType.ReadEndlessLeaderboard)
{
    [JsonPropertyName("points")]
    public int Points { get; set; }

    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

public sealed class ReadEndlessLeaderboardResponse : BaseResponse
{
    /// <summary>Number of all players on the leaderboard.</summary>
    [JsonPropertyName("players")]
    public int PlayerCount { get; set; }

    [JsonPropertyName("records")]
    public List<PointTotal> Rows { get; set; } = [];

    /// <summary>The player's place, from 1; empty if he is not on the leaderboard.</summary>
    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";
}

/// <summary>
/// Reads the percentage of players who have not yet passed a campaign level, or have fewer match points in this season.
/// </summary>
public sealed class ReadBeatenPercentRequest() : BaseRequest(GameRequestType.ReadBeatenPercent)
{
    [JsonPropertyName("level")]
    public int CampaignLevel { get; set; }

    /// <summary>If above 0, match points are compared instead of levels.</summary>
    [JsonPropertyName("points")]
    public int MatchPoints { get; set; }
}

public sealed class ReadBeatenPercentResponse : BaseResponse
{
    [JsonPropertyName("beaten")]
    public int BeatenPercent { get; set; }
}
