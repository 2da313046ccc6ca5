namespace Vantorix.Protocol;

/// <summary>Period of the big event; times in milliseconds since 1970.</summary>
public sealed class EventInfo
{
    public int id { get; set; }
    public long beginTime { get; set; }
    public long endTime { get; set; }
    public bool enable { get; set; }
}

/// <summary>A player's entry on the event leaderboard.</summary>
public sealed class EventGame
{
    /// <summary>Score for sorting: levels first, then coins.</summary>
    public int a { get; set; }

    /// <summary>Name and id of the player.</summary>
    public string b { get; set; } = "";
    public string c { get; set; } = "";

    /// <summary>Completed levels, and coins.</summary>
    public int d { get; set; }
    public int e { get; set; }

    public int vip { get; set; }
    public string country { get; set; } = "";
    public int avaOff { get; set; }
}

public sealed class GetEventInfoRequest() : BaseRequest(KorvoRequestType.GET_EVENT_INFO)
{
    /// <summary>Number of leaderboard rows to return.</summary>
    public int size { get; set; }

    public int version { get; set; }

    /// <summary>The last event whose award the game has credited.</summary>
    public int paid { get; set; }
}

public class GetTopEventResponse : BaseResponse
{
    /// <summary>Best first.</summary>
    public List<EventGame>? records { get; set; }

    /// <summary>Place of the player as a number; empty if not on the leaderboard.</summary>
    public string rank { get; set; } = "";
}

public sealed class GetEventInfoResponse : GetTopEventResponse
{
    public EventInfo? info { get; set; }
}

public sealed class GetTopEventRequest() : BaseRequest(KorvoRequestType.GET_TOP_EVENT)
{
    public int eventId { get; set; }
    public int size { get; set; }
}

public sealed class PushEventRequest() : BaseRequest(KorvoRequestType.PUSH_EVENT)
{
    public int eventId { get; set; }
    public EventGame evt { get; set; } = new();
}

public sealed class PushEventResponse : BaseResponse;

public sealed class GetAwardEventRequest() : BaseRequest(KorvoRequestType.GET_AWARD_EVENT)
{
    public int eventId { get; set; }
}

/// <summary>The status is one of <see cref="EventStt"/>.</summary>
public sealed class GetAwardEventResponse : BaseResponse;

public sealed class ClaimAwardEventRequest() : BaseRequest(KorvoRequestType.CLAIM_AWARD_EVENT)
{
    public int eventId { get; set; }

    /// <summary>Whether the game will confirm that it has credited the award. Older versions never do.</summary>
    public bool tells { get; set; }
}

/// <inheritdoc cref="GetAwardEventResponse"/>
public sealed class ClaimAwardEventResponse : BaseResponse;

/// <summary>Status codes of event awards, and the awards themselves.</summary>
public static class EventStt
{
    public const int OK = 0;
    public const int DATA_INVALID = -1;
    public const int TIME_OUT_OF_RANGE = -2;
    public const int HAD_REWARDED = 403;
    public const int REWARD_NOT_FOUND = 404;

    /// <summary>Number of leaderboard places that get an award.</summary>
    public const int Places = 20;

    /// <summary>Awards by place, first place first.</summary>
    public static readonly int[] Gold =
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
    public static readonly int[] Crystals = [100, 50, 30, 20, 15, 10, 9, 8, 7, 6, 5, 5, 4, 4, 3, 3, 2, 2, 1, 1];

    /// <summary>How long the award can be claimed. After that it is sent by mail.</summary>
    public static readonly TimeSpan AwardPeriod = TimeSpan.FromDays(2);
}
