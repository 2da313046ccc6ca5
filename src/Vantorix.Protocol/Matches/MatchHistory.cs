using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A participant of a past match, as he was then.</summary>
public sealed class MatchParticipant
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("face")]
    public int Avatar { get; set; }

    [JsonPropertyName("country")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("userLevel")]
    public int PlayerLevel { get; set; }

    [JsonPropertyName("power")]
    public int CombatPower { get; set; }

    [JsonPropertyName("ship")]
    public int Ship { get; set; }

    [JsonPropertyName("skin")]
    public int Skin { get; set; }

    /// <summary>Number of the player's team.</summary>
    [JsonPropertyName("side")]
    public int Team { get; set; }

    /// <summary>The last wave that the player reached.</summary>
    [JsonPropertyName("wave")]
    public int LastWave { get; set; }

    [JsonPropertyName("second")]
    public int SecondsInLastWave { get; set; }

    /// <summary>Whether the player's team has won.</summary>
    [JsonPropertyName("hasWon")]
    public bool HasWon { get; set; }
}

/// <summary>A match in a player's history. Written by the server, which has refereed it.</summary>
public sealed class MatchHistoryEntry
{
    [JsonPropertyName("pvpId")]
    public string MatchId { get; set; } = "";

    [JsonPropertyName("pvpType")]
    public MatchKind Kind { get; set; }

    [JsonPropertyName("bet")]
    public int Stake { get; set; }

    [JsonPropertyName("betType")]
    public StakeCurrency StakeCurrency { get; set; }

    [JsonPropertyName("playTime")]
    public int PlayedSeconds { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    [JsonPropertyName("timestamp")]
    public long Timestamp { get; set; }

    /// <summary>Result for the player whose history this is.</summary>
    [JsonPropertyName("outcome")]
    public MatchOutcome Outcome { get; set; }

    /// <summary>Match points won or lost, as reported by the player's game.</summary>
    [JsonPropertyName("change")]
    public int PointChange { get; set; }

    /// <summary>In the arena, the wins of the run, including this match.</summary>
    [JsonPropertyName("wins")]
    public int ArenaWins { get; set; }

    /// <summary>Final place in a survival race; 0 for all other matches.</summary>
    [JsonPropertyName("place")]
    public int RacePlace { get; set; }

    /// <summary>All participants, best first.</summary>
    [JsonPropertyName("flyers")]
    public List<MatchParticipant> Participants { get; set; } = [];

    /// <summary>
    /// Account summary that the game sent along with the change of points. Only returned to the player himself.
    /// </summary>
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

public sealed class ReadPlayedMatchesRequest() : BaseRequest(GameRequestType.ReadPlayedMatches)
{
    /// <summary>Player whose history is read; empty for the requesting player.</summary>
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("skip")]
    public int SkippedCount { get; set; }

    [JsonPropertyName("limit")]
    public int MaxCount { get; set; }
}

public sealed class ReadPlayedMatchesResponse : BaseResponse
{
    /// <summary>Latest first.</summary>
    [JsonPropertyName("records")]
    public List<MatchHistoryEntry> Matches { get; set; } = [];

    [JsonPropertyName("total")]
    public int TotalCount { get; set; }
}
