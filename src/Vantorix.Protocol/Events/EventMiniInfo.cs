namespace Vantorix.Protocol;

public enum MiniEvent
{
    DRONE_FORCE = 1,
    INFINITY_STONE = 2,
    PVP_CHAMPION = 3,
    BOSS_HUNTER = 4,
    CONSUME_ENERGY = 5,
    UNIVERSE_X = 6,
}

/// <summary>
/// A mini event as announced by the server; times in milliseconds since 1970. Each run of the same event has its own
/// id.
/// </summary>
public sealed class EventMiniInfo
{
    public int id { get; set; }
    public long beginTime { get; set; }
    public long endTime { get; set; }

    /// <summary>A <see cref="MiniEvent"/>.</summary>
    public int type { get; set; }

    public bool enable { get; set; }
}

public sealed class GetEventMiniInfoRequest() : BaseRequest(KorvoRequestType.GET_EVENTMINI_INFO)
{
    public int version { get; set; }
}

public sealed class GetEventMiniInfoResponse : BaseResponse
{
    public List<EventMiniInfo>? infos { get; set; }
}
