using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>State of a boss that many players fight together. Times in milliseconds since 1970.</summary>
public abstract class SharedBossState
{
    [JsonPropertyName("beginTime")]
    public long BeginTime { get; set; }

    [JsonPropertyName("endTime")]
    public long EndTime { get; set; }

    /// <summary>Start of the next boss.</summary>
    [JsonPropertyName("nextTime")]
    public long NextBossTime { get; set; }

    /// <summary>Selects the boss. The game takes it modulo the number of bosses that it has.</summary>
    [JsonPropertyName("bossType")]
    public int BossNumber { get; set; }

    [JsonPropertyName("startHp")]
    public long StartHp { get; set; }

    [JsonPropertyName("currHp")]
    public long CurrentHp { get; set; }
}
