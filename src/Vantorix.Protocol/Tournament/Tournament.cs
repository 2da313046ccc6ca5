using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// A day of tournaments, which follow each other around the clock. In each, players fly for some minutes, and then have
/// a few more to claim their prizes. After a pause, the next one begins.
/// </summary>
public sealed class TournamentDay
{
    /// <summary>Not used.</summary>
    [JsonPropertyName("level")]
    public int[] Level { get; set; } = [];

    [JsonPropertyName("req")]
    public int EntryFee { get; set; }

    /// <summary>Currency of the entry fee: "Gold"; anything else stands for crystals.</summary>
    [JsonPropertyName("bonusType")]
    public string Currency { get; set; } = "";

    /// <summary>Year, month and day, separated by "/".</summary>
    [JsonPropertyName("date")]
    public string Date { get; set; } = "";

    [JsonPropertyName("numTour")]
    public int TournamentCount { get; set; }

    /// <summary>Time of day in UTC.</summary>
    [JsonPropertyName("startTime")]
    public string FirstStartTime { get; set; } = "";

    [JsonPropertyName("playDur")]
    public int PlayMinutes { get; set; }

    [JsonPropertyName("rewardDur")]
    public int RewardMinutes { get; set; }

    [JsonPropertyName("waitDur")]
    public int WaitMinutes { get; set; }
}

/// <summary>The leaderboard of a running tournament.</summary>
public sealed class TournamentStanding
{
    /// <summary>The best players.</summary>
    [JsonPropertyName("records")]
    public List<TournamentScore>? Rows { get; set; }

    [JsonPropertyName("players")]
    public int PlayerCount { get; set; }

    /// <summary>Sum of the fees that all players have paid.</summary>
    [JsonPropertyName("rewards")]
    public int TotalFees { get; set; }
}

/// <summary>A player's result in a tournament: the wave that he has reached, and how long it took him.</summary>
public sealed class TournamentScore
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("nickname")]
    public string Name { get; set; } = "";

    [JsonPropertyName("countryCode")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }

    [JsonPropertyName("wave")]
    public int Wave { get; set; }

    /// <summary>Minutes and seconds, separated by ":".</summary>
    [JsonPropertyName("maTime")]
    public string DurationText { get; set; } = "00:00";

    /// <summary>Only sent to the server.</summary>
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

/// <summary>
/// The points that a player has collected in all tournaments. The leaderboard of the endless mode consists of these,
/// too.
/// </summary>
public sealed class PointTotal
{
    /// <summary>The same as the <see cref="PlayerId"/>.</summary>
    [JsonPropertyName("id")]
    public string Id { get; set; } = "";

    [JsonPropertyName("nickname")]
    public string Name { get; set; } = "";

    [JsonPropertyName("score")]
    public int Score { get; set; }

    /// <summary>Points for the latest tournament. Only the game sets them, and the server calculates its own.</summary>
    [JsonPropertyName("exchange")]
    public int AddedPoints { get; set; }

    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("countryCode")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }
}

/// <summary>What a player wins for a place in a tournament.</summary>
public sealed class TournamentPlacePrizes
{
    [JsonPropertyName("rewards")]
    public List<TournamentPrize> Prizes { get; set; } = [];
}

public sealed class TournamentPrize
{
    [JsonPropertyName("rewardType")]
    public TournamentPrizeType Type { get; set; }

    [JsonPropertyName("amount")]
    public float Amount { get; set; }
}

public enum TournamentPrizeType
{
    NormalChest = 0,
    EpicChest = 1,
    Crystal = 2,

    /// <summary>Points for the leaderboard of all tournaments.</summary>
    Score = 3,
    Gold = 4,

    /// <summary>A percentage of the fees that all players have paid.</summary>
    PercentGold = 5,
    MythicalChest = 6,
}

/// <summary>Reads the tournaments of a day, and their prizes.</summary>
public sealed class ReadTournamentDayRequest() : BaseRequest(GameRequestType.ReadTournamentDay), IHasAccountSummary
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }

    [JsonPropertyName("date")]
    public string Date { get; set; } = "";

    [JsonPropertyName("league")]
    public int League { get; set; }

    /// <summary>-1 for the player's own league.</summary>
    [JsonPropertyName("viewLeague")]
    public int ShownLeague { get; set; } = -1;

    [JsonPropertyName("version")]
    public int Version { get; set; }
}

public sealed class ReadTournamentDayResponse : BaseResponse
{
    [JsonPropertyName("config")]
    public TournamentDay? Day { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    [JsonPropertyName("now")]
    public long ServerTime { get; set; }

    [JsonPropertyName("league")]
    public int League { get; set; }

    /// <summary>By place, first place first.</summary>
    [JsonPropertyName("rankRewards")]
    public List<TournamentPlacePrizes>? PrizesByPlace { get; set; }
}

/// <summary>A request about one tournament, which is known by its date, start time and league.</summary>
public abstract class TournamentRequest(GameRequestType type) : BaseRequest(type)
{
    [JsonPropertyName("date")]
    public string Date { get; set; } = "";

    [JsonPropertyName("start")]
    public string StartTime { get; set; } = "";

    [JsonPropertyName("league")]
    public int League { get; set; }
}

/// <summary>Enters the player in a tournament.</summary>
public sealed class EnterTournamentRequest() : TournamentRequest(GameRequestType.EnterTournament)
{
    [JsonPropertyName("gold")]
    public int PaidGold { get; set; }
}

public sealed class EnterTournamentResponse : BaseResponse
{
    [JsonPropertyName("players")]
    public int PlayerCount { get; set; }

    [JsonPropertyName("rewards")]
    public int TotalFees { get; set; }
}

/// <summary>Reports the player's result, and reads the leaderboard.</summary>
public sealed class ReportTournamentScoreRequest() : TournamentRequest(GameRequestType.ReportTournamentScore)
{
    [JsonPropertyName("score")]
    public TournamentScore Score { get; set; } = new();

    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

public class ReportTournamentScoreResponse : BaseResponse
{
    [JsonPropertyName("detail")]
    public TournamentStanding? Standing { get; set; }
}

public sealed class ReadTournamentStandingRequest() : TournamentRequest(GameRequestType.ReadTournamentStanding)
{
    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

public sealed class ReadTournamentStandingResponse : ReportTournamentScoreResponse;

/// <summary>
/// Credits the player's points for his place in a tournament. Without a date, this is the latest one, in whichever
/// league he played.
/// </summary>
public sealed class AddTournamentPointsRequest() : TournamentRequest(GameRequestType.AddTournamentPoints)
{
    [JsonPropertyName("score")]
    public PointTotal Score { get; set; } = new();
}

public sealed class AddTournamentPointsResponse : BaseResponse;

/// <summary>Reads the leaderboard of all tournaments together.</summary>
public sealed class ReadTournamentTotalsRequest() : BaseRequest(GameRequestType.ReadTournamentTotals)
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

public sealed class ReadTournamentTotalsResponse : BaseResponse
{
    [JsonPropertyName("records")]
    public List<PointTotal>? Rows { get; set; }

    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";
}
