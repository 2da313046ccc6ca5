using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Small events, which run at the same time as the big one. Each rewards something else, such as won matches or energy
/// that the player has used.
/// </summary>
public enum MiniEvent
{
    [JsonStringEnumMemberName("DRONE_FORCE")]
    Drones = 1,

    [JsonStringEnumMemberName("INFINITY_STONE")]
    Stones = 2,

    [JsonStringEnumMemberName("PVP_CHAMPION")]
    Matches = 3,

    [JsonStringEnumMemberName("BOSS_HUNTER")]
    Bosses = 4,

    [JsonStringEnumMemberName("CONSUME_ENERGY")]
    Energy = 5,

    [JsonStringEnumMemberName("UNIVERSE_X")]
    UniverseX = 6,
}

/// <summary>A mini event as announced by the server. Times are in milliseconds since 1970.</summary>
public sealed class MiniEventInfo
{
    /// <summary>Each run of the same event has its own id.</summary>
    [JsonPropertyName("id")]
    public int RunNumber { get; set; }

    [JsonPropertyName("beginTime")]
    public long StartTime { get; set; }

    [JsonPropertyName("endTime")]
    public long EndTime { get; set; }

    /// <summary>A <see cref="MiniEvent"/>.</summary>
    [JsonPropertyName("type")]
    public int Kind { get; set; }

    [JsonPropertyName("enable")]
    public bool IsEnabled { get; set; }
}

/// <summary>Reads which mini events are running.</summary>
public sealed class ReadMiniEventsRequest() : BaseRequest(GameRequestType.ReadMiniEvents)
{
    /// <summary>Version of the mini events that this game knows.</summary>
    [JsonPropertyName("version")]
    public int Version { get; set; }
}

public sealed class ReadMiniEventsResponse : BaseResponse
{
    [JsonPropertyName("infos")]
    public List<MiniEventInfo>? Events { get; set; }
}
