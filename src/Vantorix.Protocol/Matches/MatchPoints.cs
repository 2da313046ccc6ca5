using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A player on the match leaderboards.</summary>
public sealed class MatchPointsScore
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("nickname")]
    public string Name { get; set; } = "";

    [JsonPropertyName("idCountry")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    [JsonPropertyName("userLv")]
    public int PlayerLevel { get; set; }

    [JsonPropertyName("pvpPoint")]
    public int Points { get; set; }

    [JsonPropertyName("badge")]
    public MatchLeague League { get; set; }

    [JsonPropertyName("clanName")]
    public string ClanName { get; set; } = "";

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem { get; set; } = -1;

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    /// <summary>Points won today.</summary>
    [JsonPropertyName("pvpD")]
    public int PointsToday { get; set; }
}

/// <summary>Reports the player's match points, usually after a match that has changed them.</summary>
public sealed class ReportMatchPointsRequest() : BaseRequest(GameRequestType.ReportMatchPoints), IHasAccountSummary
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }

    [JsonPropertyName("score")]
    public MatchPointsScore? Score { get; set; }

    /// <summary>Match that has changed the points; empty if none has.</summary>
    [JsonPropertyName("match")]
    public string MatchId { get; set; } = "";

    /// <summary>Points won or lost in that match.</summary>
    [JsonPropertyName("change")]
    public int PointChange { get; set; }

    /// <summary>
    /// Season that the game believes to be running. If another one has begun, only the change of this match counts.
    /// </summary>
    [JsonPropertyName("season")]
    public int Season { get; set; }

    /// <summary>Local date of the player, in days since the year 1. Midnight depends on the time zone.</summary>
    [JsonPropertyName("day")]
    public int LocalDay { get; set; }
}

public sealed class ReportMatchPointsResponse : BaseResponse;

/// <summary>Reads the player's place on today's leaderboard.</summary>
public sealed class ReadDailyPlaceRequest() : BaseRequest(GameRequestType.ReadDailyPlace)
{
    [JsonPropertyName("day")]
    public int LocalDay { get; set; }
}

public sealed class ReadDailyPlaceResponse : BaseResponse
{
    /// <summary>0 for a player without points today.</summary>
    [JsonPropertyName("rankD")]
    public int PlaceToday { get; set; }

    [JsonPropertyName("pvpD")]
    public int PointsToday { get; set; }

    /// <summary>Name of the player one place above; empty for the first place.</summary>
    [JsonPropertyName("ahead")]
    public string NameAhead { get; set; } = "";

    /// <summary>Points of that player today.</summary>
    [JsonPropertyName("aheadD")]
    public int PointsOfPlayerAhead { get; set; }
}

/// <summary>Reads the leaderboard of the season or of a day.</summary>
public sealed class ReadMatchLeaderboardRequest() : BaseRequest(GameRequestType.ReadMatchLeaderboard)
{
    /// <summary>Whether to list all players instead of only those in the <see cref="League"/>.</summary>
    [JsonPropertyName("global")]
    public bool IsForAllLeagues { get; set; }

    [JsonPropertyName("badge")]
    public MatchLeague League { get; set; }

    [JsonPropertyName("size")]
    public int RowCount { get; set; }

    /// <summary>Date of the daily leaderboard to read, in days since the year 1; 0 for the season.</summary>
    [JsonPropertyName("day")]
    public int DailyBoardDay { get; set; }
}

public sealed class ReadMatchLeaderboardResponse : BaseResponse
{
    [JsonPropertyName("records")]
    public List<MatchPointsScore> Rows { get; set; } = [];

    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";

    [JsonPropertyName("mine")]
    public MatchPointsScore? OwnScore { get; set; }
}
