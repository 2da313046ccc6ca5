using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Leagues of players with about as many match points. Each comprises several levels.</summary>
public enum MatchLeague
{
    None,
    Bronze,
    Silver,
    Gold,
    Platinum,
    Diamond,
}

/// <summary>
/// Players win and lose match points in matches. With enough of them they reach the next level, and with every third
/// level the next league.
/// </summary>
public static class MatchPointLevels
{
    static readonly int[] PointsByLevel =
    [
        0,
        50,
        100,
        200,
        400,
        800,
        1500,
        2500,
        4000,
        6000,
        8500,
        11500,
        15000,
        19000,
        24000,
        30000,
    ];

    public const int LevelsPerLeague = 3;

    /// <summary>Returns the level for that many points, 0 to 15.</summary>
    public static int GetLevel(int points) => FindLevel(PointsByLevel, points);

    /// <summary>Returns the level for that many points in any table of levels.</summary>
    /// <param name="pointsByLevel">Points at which each level begins. Everybody has the first one.</param>
    public static int FindLevel(int[] pointsByLevel, int points) =>
        pointsByLevel.Skip(1).Count(neededPoints => points >= neededPoints);

    /// <summary>Returns the points needed for a level, or for the highest one if there is no such level.</summary>
    public static int GetRequiredPoints(int level) => PointsByLevel[Math.Clamp(level, 0, PointsByLevel.Length - 1)];

    /// <summary>Returns the league for that many points. Players at level 0 are in the first one, too.</summary>
    public static MatchLeague GetLeague(int points)
    {
        int level = Math.Max(1, GetLevel(points));
        int higherLeagues = (level - 1) / LevelsPerLeague;
        return MatchLeague.Bronze + higherLeagues;
    }

    /// <summary>
    /// Returns the points at which the present level and the next one begin. Both are the same at the highest level.
    /// </summary>
    public static (int From, int To) GetPointRange(int points)
    {
        int level = GetLevel(points);
        return (GetRequiredPoints(level), GetRequiredPoints(level + 1));
    }
}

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
