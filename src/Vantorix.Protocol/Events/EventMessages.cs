using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A big event, with levels of its own and a leaderboard. Times are in milliseconds since 1970.</summary>
public sealed class EventInfo
{
    [JsonPropertyName("id")]
    public int Id { get; set; }

    [JsonPropertyName("beginTime")]
    public long StartTime { get; set; }

    [JsonPropertyName("endTime")]
    public long EndTime { get; set; }

    [JsonPropertyName("enable")]
    public bool IsEnabled { get; set; }
}

/// <summary>A player's entry on the event leaderboard.</summary>
[StoredAs("EventGame")]
public sealed class EventScore
{
    /// <summary>Score for sorting: levels first, then coins.</summary>
    [JsonPropertyName("a")]
    public int SortScore { get; set; }

    [JsonPropertyName("b")]
    public string Name { get; set; } = "";

    [JsonPropertyName("c")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("d")]
    public int CompletedLevels { get; set; }

    [JsonPropertyName("e")]
    public int Coins { get; set; }

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    [JsonPropertyName("country")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }
}

/// <summary>Reads when the current big event takes place, and its leaderboard.</summary>
public sealed class ReadBigEventRequest() : BaseRequest(GameRequestType.ReadBigEvent)
{
    /// <summary>Number of leaderboard rows to return.</summary>
    [JsonPropertyName("size")]
    public int RowCount { get; set; }

    [JsonPropertyName("version")]
    public int Version { get; set; }

    /// <summary>
    /// The last event whose award the game has credited to the player. The server then need not send it by mail.
    /// </summary>
    [JsonPropertyName("paid")]
    public int LastPaidEvent { get; set; }
}

public class ReadEventLeaderboardResponse : BaseResponse
{
    /// <summary>Best first.</summary>
    [JsonPropertyName("records")]
    public List<EventScore>? Rows { get; set; }

    /// <summary>The player's place, from 1; empty if he is not on the leaderboard.</summary>
    [JsonPropertyName("rank")]
    public string OwnPlace { get; set; } = "";
}

public sealed class ReadBigEventResponse : ReadEventLeaderboardResponse
{
    [JsonPropertyName("info")]
    public EventInfo? Info { get; set; }
}

/// <summary>Reads the leaderboard of any event.</summary>
public sealed class ReadEventLeaderboardRequest() : BaseRequest(GameRequestType.ReadEventLeaderboard)
{
    [JsonPropertyName("eventId")]
    public int EventId { get; set; }

    [JsonPropertyName("size")]
    public int RowCount { get; set; }
}

/// <summary>Reports the player's score in the running event.</summary>
public sealed class ReportEventScoreRequest() : BaseRequest(GameRequestType.ReportEventScore)
{
    [JsonPropertyName("eventId")]
    public int EventId { get; set; }

    [JsonPropertyName("evt")]
    public EventScore Score { get; set; } = new();
}

public sealed class ReportEventScoreResponse : BaseResponse;

/// <summary>Asks whether the player can claim an award for his place in an event.</summary>
public sealed class ReadEventAwardStatusRequest() : BaseRequest(GameRequestType.ReadEventAwardStatus)
{
    [JsonPropertyName("eventId")]
    public int EventId { get; set; }
}

/// <summary>The status is one of <see cref="EventAwardStatus"/>.</summary>
public sealed class ReadEventAwardStatusResponse : BaseResponse;

/// <summary>Claims the player's award for an event. The game then credits it by itself.</summary>
public sealed class ClaimEventAwardRequest() : BaseRequest(GameRequestType.ClaimEventAward)
{
    [JsonPropertyName("eventId")]
    public int EventId { get; set; }

    /// <summary>
    /// Whether the game will later confirm that it has credited the award, with <see
    /// cref="ReadBigEventRequest.LastPaidEvent"/>. Older versions never do.
    /// </summary>
    [JsonPropertyName("tells")]
    public bool WillConfirm { get; set; }
}

/// <inheritdoc cref="ReadEventAwardStatusResponse"/>
public sealed class ClaimEventAwardResponse : BaseResponse;

/// <summary>Status codes of responses about event awards.</summary>
public static class EventAwardStatus
{
    public const int Ok = 0;
    public const int DataInvalid = -1;
    public const int WrongTime = -2;
    public const int AlreadyClaimed = 403;
    public const int NoAward = 404;
}

/// <summary>What players get for their place on the leaderboard of a big event.</summary>
public static class EventAwards
{
    /// <summary>Number of leaderboard places that get an award.</summary>
    public const int PlaceCount = 20;

    /// <summary>Gold for each place, beginning with the first.</summary>
    public static readonly int[] GoldByPlace =
    [
        100000,
        50000,
        30000,
        20000,
        15000,
        10000,
        9000,
        8000,
        7000,
        6000,
        5000,
        5000,
        4000,
        4000,
        3000,
        3000,
        2000,
        2000,
        1000,
        1000,
    ];

    /// <summary>Crystals for each place, beginning with the first.</summary>
    public static readonly int[] CrystalsByPlace = [100, 50, 30, 20, 15, 10, 9, 8, 7, 6, 5, 5, 4, 4, 3, 3, 2, 2, 1, 1];

    /// <summary>How long the award can be claimed. After that it is sent by mail.</summary>
    public static readonly TimeSpan ClaimPeriod = TimeSpan.FromDays(2);
}
