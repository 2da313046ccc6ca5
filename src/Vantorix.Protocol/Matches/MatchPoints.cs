namespace Vantorix.Protocol;

/// <summary>The ranks of matches: a name for three levels each, bronze first.</summary>
public enum PvPBadge { None, Bronze, Silver, Gold, Platinum, Diamond }

public static class MatchLevels
{
    static readonly int[] Starts = [0, 50, 100, 200, 400, 800, 1500, 2500, 4000, 6000, 8500, 11500, 15000, 19000, 24000, 30000];

    /// <summary>0 to 15.</summary>
    public static int Of(int points) => LevelOn(Starts, points);

    public static int LevelOn(int[] starts, int points) => starts.Skip(1).Count(start => points >= start);

    /// <summary>Levels of each badge.</summary>
    public const int StarsEach = 3;

    /// <summary>Who has no level yet stands among the first.</summary>
    public static PvPBadge BadgeOf(int points) => (PvPBadge)((Math.Max(1, Of(points)) - 1) / StarsEach + 1);

    /// <summary>Where the level of that many points begins and ends; both are the same on the last one.</summary>
    public static (int From, int To) StretchOf(int points) => (Starts[Of(points)], Starts[Math.Min(Of(points) + 1, Starts.Length - 1)]);
}

/// <summary>A player on the boards of matches.</summary>
public sealed class PvPUserScore
{
    public string id { get; set; } = "";
    public string nickname { get; set; } = "";
    public string idCountry { get; set; } = "";
    public int avaOff { get; set; }
    public int userLv { get; set; }
    public int pvpPoint { get; set; }
    public PvPBadge badge { get; set; }
}

public sealed class UpdatePvPLeaderboardRequest() : BaseRequest(KorvoRequestType.UPDATE_PVP_LEADERBOARD)
{
    public PvPUserScore? score { get; set; }

    /// <summary>The match that has changed them, and by how much; empty where none has.</summary>
    public string match { get; set; } = "";
    public int change { get; set; }
}

public sealed class UpdatePvPLeaderboardResponse : BaseResponse;

public sealed class QueryPvPLeaderboardRequest() : BaseRequest(KorvoRequestType.QUERY_PVP_LEADERBOARD)
{
    /// <summary>Everybody, or only those of that badge.</summary>
    public bool global { get; set; }
    public PvPBadge badge { get; set; }
    public int size { get; set; }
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
    /// <summary>None for who has never flown a match.</summary>
    public PvPUserScore? mine { get; set; }

    /// <summary>A finished season waits to be claimed.</summary>
    public bool claimable { get; set; }

    public int seasonId { get; set; }

    /// <summary>The moment when it ends, in milliseconds since 1970.</summary>
    public long tillEndSeasonMs { get; set; }
}

public sealed class ClaimPVPSeasonRequest() : BaseRequest(KorvoRequestType.CLAIM_PVP_SEASON)
{
    /// <summary>Of this wish. Who did not get the answer asks again with the same, and hears the same.</summary>
    public long mark { get; set; }
}

public sealed class ClaimPVPSeasonResponse : BaseResponse
{
    public bool success { get; set; }
    public int oldPoint { get; set; }
    public int change { get; set; }

    /// <summary>With which the player begins the new season.</summary>
    public int newPoint { get; set; }
}

public sealed class ReadPvPSeasonHistoryRequest() : BaseRequest(KorvoRequestType.READ_PVP_SEASON_HISTORY);

public sealed class ReadPvPSeasonHistoryResponse : BaseResponse
{
    /// <summary>At the end of past seasons, the last one first.</summary>
    public int[] point { get; set; } = [];
}
