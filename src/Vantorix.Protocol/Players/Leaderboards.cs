namespace Vantorix.Protocol;

public sealed class UpdateLeaderboardRequest() : BaseRequest(KorvoRequestType.UPDATE_LEADERBOARD)
{
    public UserScore? score { get; set; }
}

public sealed class UpdateLeaderboardResponse : BaseResponse;

public sealed class QueryLeaderboardRequest() : BaseRequest(KorvoRequestType.QUERY_LEADERBOARD)
{
    public string id { get; set; } = "";

    /// <summary>Whether to list players of all countries, or only those of that one.</summary>
    public bool global { get; set; }
    public string idCountry { get; set; } = "";
    public int size { get; set; }
}

public sealed class QueryLeaderboardFriendRequest() : BaseRequest(KorvoRequestType.QUERY_LEADERBOARD_FRIEND)
{
    public string id { get; set; } = "";
    public List<string> fId { get; set; } = [];
}

public class QueryLeaderboardResponse : BaseResponse
{
    public List<UserScore> records { get; set; } = [];
    public string rank { get; set; } = "";
    public UserScore? mine { get; set; }
}

public sealed class GetUserScoreRequest() : BaseRequest(KorvoRequestType.GET_USER_SCORE)
{
    public string id { get; set; } = "";
    public string myId { get; set; } = "";
}

public sealed class GetUserScoreResponse : BaseResponse
{
    public UserScore? user { get; set; }
    public string rankGlobal { get; set; } = "";
    public string rankCountry { get; set; } = "";
}

/// <summary>Reports the player's progress in endless mode, and reads its leaderboard.</summary>
public sealed class ReadTopEndlessRequest() : BaseRequest(KorvoRequestType.READ_TOP_ENDLESS)
{
    public int points { get; set; }
    public int size { get; set; }
}

public sealed class ReadTopEndlessResponse : BaseResponse
{
    /// <summary>Number of all players on the leaderboard.</summary>
    public int players { get; set; }

    public List<TournamentAllScore> records { get; set; } = [];
    public string rank { get; set; } = "";
}

/// <summary>
/// Asks how many players have not yet passed a campaign level, or have fewer match points in this season.
/// </summary>
public sealed class ReadBeatenRequest() : BaseRequest(KorvoRequestType.READ_BEATEN)
{
    public int level { get; set; }

    /// <summary>If above 0, match points are compared instead of levels.</summary>
    public int points { get; set; }
}

public sealed class ReadBeatenResponse : BaseResponse
{
    /// <summary>In percent.</summary>
    public int beaten { get; set; }
}
