namespace Vantorix.Protocol;

/// <summary>The ranks of matches: a name for three levels each, bronze first.</summary>
public enum PvPBadge { None, Bronze, Silver, Gold, Platinum, Diamond }

public static class MatchLevels
{
    static readonly int[] Starts = [0, 50, 100, 200, 400, 800, 1500, 2500, 4000, 6000, 8500, 11500, 15000, 19000, 24000, 30000];

    /// <summary>0 to 15.</summary>
    public static int Of(int points) => LevelOn(Starts, points);

    /// <summary>Points that a level asks for.</summary>
    public static int StartOf(int level) => Starts[Math.Clamp(level, 0, Starts.Length - 1)];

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
    public string clanName { get; set; } = "";

    /// <summary>The clan's emblem; below 0 where nobody has told it.</summary>
    public int clanAvatar { get; set; } = -1;
    public int vip { get; set; }

    /// <summary>Won today.</summary>
    public int pvpD { get; set; }
}

public sealed class UpdatePvPLeaderboardRequest() : BaseRequest(KorvoRequestType.UPDATE_PVP_LEADERBOARD), IWithFootprint
{
    public UserFootprint? uf { get; set; }
    public PvPUserScore? score { get; set; }

    /// <summary>The match that has changed them, and by how much; empty where none has.</summary>
    public string match { get; set; } = "";
    public int change { get; set; }

    /// <summary>The season that the game knows of. Of a game that has not heard of a new one, only the change counts.</summary>
    public int season { get; set; }

    /// <summary>The player's date, in days: midnight is not everywhere at once.</summary>
    public int day { get; set; }
}

public sealed class UpdatePvPLeaderboardResponse : BaseResponse;

/// <summary>How the player stands today.</summary>
public sealed class ReadPvPDailyRankingRequest() : BaseRequest(KorvoRequestType.READ_PVP_DAILY_RANKING)
{
    public int day { get; set; }
}

public sealed class ReadPvPDailyRankingResponse : BaseResponse
{
    /// <summary>0 for who has no points yet.</summary>
    public int rankD { get; set; }
    public int pvpD { get; set; }

    /// <summary>Who stands just above, and his points; empty for the first one.</summary>
    public string ahead { get; set; } = "";
    public int aheadD { get; set; }
}

public sealed class QueryPvPLeaderboardRequest() : BaseRequest(KorvoRequestType.QUERY_PVP_LEADERBOARD)
{
    /// <summary>Everybody, or only those of that badge.</summary>
    public bool global { get; set; }
    public PvPBadge badge { get; set; }
    public int size { get; set; }

    /// <summary>For the board of that date, in days.</summary>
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
    /// <summary>None for who has never flown a match.</summary>
    public PvPUserScore? mine { get; set; }

    /// <summary>A finished season waits to be claimed: this one, ended with so many points.</summary>
    public bool claimable { get; set; }
    public int endedSeason { get; set; }
    public int endedPoint { get; set; }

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

    /// <summary>The one that has ended, and the one that runs. When several have ended, the first comes first.</summary>
    public int season { get; set; }
    public int current { get; set; }
    public int oldPoint { get; set; }
    public int change { get; set; }

    /// <summary>With which the player begins the new season.</summary>
    public int newPoint { get; set; }
}

public sealed class ReadPvPSeasonHistoryRequest() : BaseRequest(KorvoRequestType.READ_PVP_SEASON_HISTORY)
{
    /// <summary>Whose; none for the asker's own.</summary>
    public string player { get; set; } = "";
}

public sealed class ReadPvPSeasonHistoryResponse : BaseResponse
{
    /// <summary>At the end of past seasons, the last one first.</summary>
    public int[] point { get; set; } = [];

    /// <summary>Which they were.</summary>
    public int[] season { get; set; } = [];
}
