namespace Vantorix.Protocol;

/// <summary>State of a boss that many players fight together. Times in milliseconds since 1970.</summary>
public abstract class SharedBossState
{
    public long beginTime { get; set; }
    public long endTime { get; set; }

    /// <summary>Start of the next boss.</summary>
    public long nextTime { get; set; }

    /// <summary>Selects the boss. The game takes it modulo the number of bosses that it has.</summary>
    public int bossType { get; set; }

    public long startHp { get; set; }
    public long currHp { get; set; }
}
