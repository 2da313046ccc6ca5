namespace Vantorix.Protocol;

/// <summary>A day of successive tournaments. Times of day are in UTC, durations in minutes.</summary>
public sealed class TournamentConfig
{
    public int[] level { get; set; } = [];

    /// <summary>Entry fee. The currency is "Gold" or crystals.</summary>
    public int req { get; set; }
    public string bonusType { get; set; } = "";

    /// <summary>Year, month and day, separated by "/".</summary>
    public string date { get; set; } = "";

    public int numTour { get; set; }
    public string startTime { get; set; } = "";
    public int playDur { get; set; }
    public int rewardDur { get; set; }
    public int waitDur { get; set; }
}

/// <summary>State of a tournament: its best players, the number of players, and the sum of their fees.</summary>
public sealed class TournamentDetail
{
    public List<TournamentUserScore>? records { get; set; }
    public int players { get; set; }
    public int rewards { get; set; }
}

public sealed class TournamentUserScore
{
    public string id { get; set; } = "";
    public string nickname { get; set; } = "";
    public string countryCode { get; set; } = "";

    /// <summary>Number of the avatar.</summary>
    public int ava { get; set; }

    public int wave { get; set; }

    /// <summary>Minutes and seconds, separated by ":".</summary>
    public string maTime { get; set; } = "00:00";

    /// <summary>Only sent to the server.</summary>
    public UserFootprint? uf { get; set; }
}

/// <summary>A player's points from all tournaments.</summary>
public sealed class TournamentAllScore
{
    public string id { get; set; } = "";
    public string nickname { get; set; } = "";
    public int score { get; set; }
    public int exchange { get; set; }
    public string userId { get; set; } = "";
    public string countryCode { get; set; } = "";
    public int ava { get; set; }
}

public sealed class TournamentReward
{
    public List<Reward> rewards { get; set; } = [];
}

public sealed class Reward
{
    public RewardType rewardType { get; set; }
    public float amount { get; set; }
}

public enum RewardType
{
    NORMAL_CHEST = 0,
    EPIC_CHEST = 1,
    CRYSTAL = 2,
    SCORE = 3,
    GOLD = 4,
    PERCENT_GOLD = 5,
    MYTHICAL_EPIC = 6,
}

public sealed class ReadTournamentConfigRequest() : BaseRequest(KorvoRequestType.READ_TOURNAMENT_CONFIG), IWithFootprint
{
    public UserFootprint? uf { get; set; }
    public string date { get; set; } = "";
    public int league { get; set; }

    /// <summary>-1 for the player's own league.</summary>
    public int viewLeague { get; set; } = -1;

    public int version { get; set; }
}

public sealed class ReadTournamentConfigResponse : BaseResponse
{
    public TournamentConfig? config { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long now { get; set; }

    public int league { get; set; }

    /// <summary>By place, first place first.</summary>
    public List<TournamentReward>? rankRewards { get; set; }
}

/// <summary>Identifies a tournament by its date, start time and league.</summary>
public abstract class TournamentRequest(KorvoRequestType type) : BaseRequest(type)
{
    public string date { get; set; } = "";
    public string start { get; set; } = "";
    public int league { get; set; }
}

public sealed class PlayTournamentRequest() : TournamentRequest(KorvoRequestType.PLAY_TOURNAMENT)
{
    public int gold { get; set; }
}

public sealed class PlayTournamentResponse : BaseResponse
{
    public int players { get; set; }
    public int rewards { get; set; }
}

public sealed class UpdateTopTournamentRequest() : TournamentRequest(KorvoRequestType.UPDATE_TOP_TOURNAMENT)
{
    public TournamentUserScore score { get; set; } = new();
    public int size { get; set; }
}

public class UpdateTopTournamentResponse : BaseResponse
{
    public TournamentDetail? detail { get; set; }
}

public sealed class ReadTournamentDetailRequest() : TournamentRequest(KorvoRequestType.READ_TOURNAMENT_DETAIL)
{
    public int size { get; set; }
}

public sealed class ReadTournamentDetailResponse : UpdateTopTournamentResponse;

/// <summary>
/// Credits the player's points for his place. Without a date, for the latest tournament, in whichever league he played.
/// </summary>
public sealed class UpdateTopAllTournamentRequest() : TournamentRequest(KorvoRequestType.UPDATE_TOP_ALL_TOURNAMENT)
{
    public TournamentAllScore score { get; set; } = new();
}

public sealed class UpdateTopAllTournamentResponse : BaseResponse;

public sealed class ReadTopAllTournamentRequest() : BaseRequest(KorvoRequestType.READ_TOP_ALL_TOURNAMENT)
{
    public string userId { get; set; } = "";
    public int size { get; set; }
}

public sealed class ReadTopAllTournamentResponse : BaseResponse
{
    public List<TournamentAllScore>? records { get; set; }
    public string rank { get; set; } = "";
}
