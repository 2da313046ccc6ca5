namespace Vantorix.Protocol;

/// <summary>How a boss stands that many players fight together. Times in milliseconds since 1970.</summary>
public abstract class SharedBossState
{
    public long beginTime { get; set; }
    public long endTime { get; set; }

    /// <summary>When the next one comes.</summary>
    public long nextTime { get; set; }

    /// <summary>Which body it has; the game knows how many there are.</summary>
    public int bossType { get; set; }

    public long startHp { get; set; }
    public long currHp { get; set; }
}
