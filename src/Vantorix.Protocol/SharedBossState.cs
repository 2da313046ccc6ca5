using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>State of a boss that many players fight together. Times are in milliseconds since 1970.</summary>
public abstract class SharedBossState
{
    [JsonPropertyName("beginTime")]
    public long StartTime { get; set; }

    [JsonPropertyName("endTime")]
    public long EndTime { get; set; }

    /// <summary>Start of the next boss.</summary>
    [JsonPropertyName("nextTime")]
    public long NextBossTime { get; set; }

    /// <summary>
    /// Decides which of the game's bosses it is. Numbers beyond the last boss start again from the first.
    /// </summary>
    [JsonPropertyName("bossType")]
    public int BossNumber { get; set; }

    [JsonPropertyName("startHp")]
    public long StartHealth { get; set; }

    [JsonPropertyName("currHp")]
    public long CurrentHealth { get; set; }
}
