namespace Vantorix.Protocol;

public sealed class UpdateLeaderboardRequest() : BaseRequest(KorvoRequestType.UPDATE_LEADERBOARD)
{
    public UserScore? score { get; set; }
}

public sealed class UpdateLeaderboardResponse : BaseResponse;

public sealed class QueryLeaderboardRequest() : BaseRequest(KorvoRequestType.QUERY_LEADERBOARD)
{
    public string id { get; set; } = "";

    /// <summary>The whole world, or only that country.</summary>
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

/// <summary>Tells how far the player has come in the endless mode, and asks who has come how far.</summary>
public sealed class ReadTopEndlessRequest() : BaseRequest(KorvoRequestType.READ_TOP_ENDLESS)
{
    public int points { get; set; }
    public int size { get; set; }
}

public sealed class ReadTopEndlessResponse : BaseResponse
{
    /// <summary>All who have a place.</summary>
    public int players { get; set; }

    public List<TournamentAllScore> records { get; set; } = [];
    public string rank { get; set; } = "";
}

/// <summary>Asks how many players have not come past a level of the campaign, or have fewer match points in this season.</summary>
public sealed class ReadBeatenRequest() : BaseRequest(KorvoRequestType.READ_BEATEN)
{
    public int level { get; set; }

    /// <summary>Above 0 it is these that count.</summary>
    public int points { get; set; }
}

public sealed class ReadBeatenResponse : BaseResponse
{
    /// <summary>Of a hundred.</summary>
    public int beaten { get; set; }
}
