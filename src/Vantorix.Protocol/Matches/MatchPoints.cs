namespace Vantorix.Protocol;

/// <summary>Badges for match points, each covering three levels.</summary>
public enum PvPBadge
{
    None,
    Bronze,
    Silver,
    Gold,
    Platinum,
    Diamond,
}

public static class MatchLevels
{
    static readonly int[] Starts =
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

    /// <summary>Returns the level for that many points, 0 to 15.</summary>
    public static int Of(int points) => LevelOn(Starts, points);

    /// <summary>Returns the points needed for a level.</summary>
    public static int StartOf(int level) => Starts[Math.Clamp(level, 0, Starts.Length - 1)];

    public static int LevelOn(int[] starts, int points) => starts.Skip(1).Count(start => points >= start);

    /// <summary>Number of levels per badge.</summary>
    public const int StarsEach = 3;

    /// <summary>Returns the badge for that many points. Players at level 0 have the first one, too.</summary>
    public static PvPBadge BadgeOf(int points) => (PvPBadge)((Math.Max(1, Of(points)) - 1) / StarsEach + 1);

    /// <summary>
    /// Returns the points at which the present level and the next one begin. Both are the same at the highest level.
    /// </summary>
    public static (int From, int To) StretchOf(int points) =>
        (Starts[Of(points)], Starts[Math.Min(Of(points) + 1, Starts.Length - 1)]);
}

/// <summary>A player on the match leaderboards.</summary>
public sealed class PvPUserScore
{
    public string id { get; set; } = "";
    public string nickname { get; set; } = "";
    public string idCountry { get; set; } = "";
    public int avaOff { get; set; }
    public int userLv { get; set; }
    public int pvpPoint { get; set; }
    public PvPBadge badge { get; set; }
    public string clanName { get; set; } = "";

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    public int clanAvatar { get; set; } = -1;
    public int vip { get; set; }

    /// <summary>Points won today.</summary>
    public int pvpD { get; set; }
}

public sealed class UpdatePvPLeaderboardRequest() : BaseRequest(KorvoRequestType.UPDATE_PVP_LEADERBOARD), IWithFootprint
{
    public UserFootprint? uf { get; set; }
    public PvPUserScore? score { get; set; }

    /// <summary>Id of the match that has changed the points, and by how much; empty if none has.</summary>
    public string match { get; set; } = "";
    public int change { get; set; }

    /// <summary>
    /// Season that the game believes to be running. If it is outdated, only the change of this match counts.
    /// </summary>
    public int season { get; set; }

    /// <summary>Local date of the player, in days since the year 1. Midnight depends on the time zone.</summary>
    public int day { get; set; }
}

public sealed class UpdatePvPLeaderboardResponse : BaseResponse;

/// <summary>Reads the player's place on today's leaderboard.</summary>
public sealed class ReadPvPDailyRankingRequest() : BaseRequest(KorvoRequestType.READ_PVP_DAILY_RANKING)
{
    public int day { get; set; }
}

public sealed class ReadPvPDailyRankingResponse : BaseResponse
{
    /// <summary>0 for a player without points today.</summary>
    public int rankD { get; set; }
    public int pvpD { get; set; }

    /// <summary>Name and points of the player one place above; empty for the first place.</summary>
    public string ahead { get; set; } = "";
    public int aheadD { get; set; }
}

public sealed class QueryPvPLeaderboardRequest() : BaseRequest(KorvoRequestType.QUERY_PVP_LEADERBOARD)
{
    /// <summary>Whether to list all players, or only those with that badge.</summary>
    public bool global { get; set; }
    public PvPBadge badge { get; set; }
    public int size { get; set; }

    /// <summary>Date of the daily leaderboard to read, in days since the year 1; 0 for the season.</summary>
    public int day { get; set; }
}

public sealed class QueryPvPLeaderboardResponse : BaseResponse
{
    public List<PvPUserScore> records { get; set; } = [];
    public string rank { get; set; } = "";
    public PvPUserScore? mine { get; set; }
}

public sealed class ReadPvPUserScoreRequest() : BaseRequest(KorvoRequestType.READ_PVP_USER_SCORE);

public sealed class ReadPvPUserScoreResponse : BaseResponse
{
    /// <summary>Null for a player who has never flown a match.</summary>
    public PvPUserScore? mine { get; set; }

    /// <summary>
    /// Whether the awards of a finished season can be claimed, and the number and final points of that season.
    /// </summary>
    public bool claimable { get; set; }
    public int endedSeason { get; set; }
    public int endedPoint { get; set; }

    public int seasonId { get; set; }

    /// <summary>End of the season, in milliseconds since 1970.</summary>
    public long tillEndSeasonMs { get; set; }
}

public sealed class ClaimPVPSeasonRequest() : BaseRequest(KorvoRequestType.CLAIM_PVP_SEASON)
{
    /// <summary>
    /// Unique id of this claim. If the response is lost, the game repeats the request with the same id and gets the
    /// same response.
    /// </summary>
    public long mark { get; set; }
}

public sealed class ClaimPVPSeasonResponse : BaseResponse
{
    public bool success { get; set; }

    /// <summary>
    /// The claimed season and the running one. If several seasons can be claimed, the earliest comes first.
    /// </summary>
    public int season { get; set; }
    public int current { get; set; }
    public int oldPoint { get; set; }
    public int change { get; set; }

    /// <summary>Points at the start of the new season.</summary>
    public int newPoint { get; set; }
}

public sealed class ReadPvPSeasonHistoryRequest() : BaseRequest(KorvoRequestType.READ_PVP_SEASON_HISTORY)
{
    /// <summary>Player whose seasons are read; empty for the requesting player.</summary>
    public string player { get; set; } = "";
}

public sealed class ReadPvPSeasonHistoryResponse : BaseResponse
{
    /// <summary>Final points of past seasons, latest first.</summary>
    public int[] point { get; set; } = [];

    /// <summary>Numbers of these seasons.</summary>
    public int[] season { get; set; } = [];
}
