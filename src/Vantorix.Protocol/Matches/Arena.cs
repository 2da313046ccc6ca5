using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>An arena run is a series of matches. Each defeat costs a heart.</summary>
public static class ArenaRules
{
    /// <summary>A run ends with this many wins.</summary>
    public const int MaxWins = 12;

    /// <summary>A run ends when all of these are lost.</summary>
    public const int HeartCount = 3;
}

/// <summary>A player's best arena run of this season.</summary>
public sealed class ArenaRunScore
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("nickname")]
    public string Name { get; set; } = "";

    [JsonPropertyName("countryCode")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("clanName")]
    public string ClanName { get; set; } = "";

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem { get; set; } = -1;

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    [JsonPropertyName("userLv")]
    public int PlayerLevel { get; set; }

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    [JsonPropertyName("win")]
    public int Wins { get; set; }

    /// <summary>Hearts that were left at the end of the run.</summary>
    [JsonPropertyName("lose")]
    public int HeartsLeft { get; set; }
}

/// <summary>Reports the result of a run. The server only accepts wins that it has refereed.</summary>
public sealed class ReportArenaRunRequest() : BaseRequest(GameRequestType.ReportArenaRun)
{
    [JsonPropertyName("win")]
    public int Wins { get; set; }

    [JsonPropertyName("lose")]
    public int HeartsLeft { get; set; }
}

public sealed class ReportArenaRunResponse : BaseResponse;

public sealed class ReadArenaLeaderboardRequest() : BaseRequest(GameRequestType.ReadArenaLeaderboard)
{
    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

public sealed class ReadArenaLeaderboardResponse : BaseResponse
{
    [JsonPropertyName("records")]
    public List<ArenaRunScore> Rows { get; set; } = [];

    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";

    /// <summary>The player's own best run; null before the first win.</summary>
    [JsonPropertyName("mine")]
    public ArenaRunScore? OwnBestRun { get; set; }
}
