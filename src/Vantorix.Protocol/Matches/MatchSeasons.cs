using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Reads the player's match points, and whether he can claim awards of a finished season.</summary>
public sealed class ReadSeasonStateRequest() : BaseRequest(GameRequestType.ReadSeasonState);

public sealed class ReadSeasonStateResponse : BaseResponse
{
    /// <summary>Null for a player who has never flown a match.</summary>
    [JsonPropertyName("mine")]
    public MatchPointsScore? OwnScore { get; set; }

    /// <summary>Whether the awards of a finished season can be claimed.</summary>
    [JsonPropertyName("claimable")]
    public bool HasUnclaimedSeason { get; set; }

    /// <summary>Number of the season whose awards can be claimed.</summary>
    [JsonPropertyName("endedSeason")]
    public int EndedSeason { get; set; }

    /// <summary>Final points of that season.</summary>
    [JsonPropertyName("endedPoint")]
    public int EndedSeasonPoints { get; set; }

    [JsonPropertyName("seasonId")]
    public int RunningSeason { get; set; }

    /// <summary>End of the season, in milliseconds since 1970.</summary>
    [JsonPropertyName("tillEndSeasonMs")]
    public long SeasonEndTime { get; set; }
}

/// <summary>Claims the awards of a finished season. The player begins the next one with fewer points.</summary>
public sealed class ClaimSeasonRequest() : BaseRequest(GameRequestType.ClaimSeason)
{
    /// <summary>
    /// Unique id of this claim. If the response is lost, the game repeats the request with the same id and gets the
    /// same response.
    /// </summary>
    [JsonPropertyName("mark")]
    public long ClaimId { get; set; }
}

public sealed class ClaimSeasonResponse : BaseResponse
{
    [JsonPropertyName("success")]
    public bool IsClaimed { get; set; }

    /// <summary>If several seasons can be claimed, the earliest comes first.</summary>
    [JsonPropertyName("season")]
    public int ClaimedSeason { get; set; }

    [JsonPropertyName("current")]
    public int RunningSeason { get; set; }

    /// <summary>Points at the end of the claimed season.</summary>
    [JsonPropertyName("oldPoint")]
    public int OldPoints { get; set; }

    /// <summary>New points minus old points.</summary>
    [JsonPropertyName("change")]
    public int PointChange { get; set; }

    /// <summary>Points at the start of the new season.</summary>
    [JsonPropertyName("newPoint")]
    public int NewPoints { get; set; }
}

public sealed class ReadSeasonHistoryRequest() : BaseRequest(GameRequestType.ReadSeasonHistory)
{
    /// <summary>Player whose seasons are read; empty for the requesting player.</summary>
    [JsonPropertyName("player")]
    public string PlayerId { get; set; } = "";
}

public sealed class ReadSeasonHistoryResponse : BaseResponse
{
    /// <summary>Final points of past seasons, latest first.</summary>
    [JsonPropertyName("point")]
    public int[] PointsBySeason { get; set; } = [];

    /// <summary>Number of each of these seasons.</summary>
    [JsonPropertyName("season")]
    public int[] Seasons { get; set; } = [];
}
