namespace Vantorix.Server;

/// <summary>A player in a race. All games receive a part of this, and the rest is known only here.</summary>
/// <param name="info">What all games receive.</param>
/// <param name="flight">The recorded flight that a simulated player replays. Null for a real player.</param>
sealed class Racer(RacerInfo info, RecordedRaceFlight? flight)
{
    public RacerInfo Info => info;
    public RecordedRaceFlight? Flight => flight;
    public bool IsReal => flight == null;
    public bool IsFlying => !info.IsDefeated;

    /// <summary>Whether he flies in the master league, as reported by his game.</summary>
    public bool IsInMasterLeague { get; set; }

    /// <summary>
    /// Whether his game has reported a wave. A game that was closed while the race loaded never does.
    /// </summary>
    public bool HasTakenOff { get; set; }

    /// <summary>Second of the race in which he reached his current wave.</summary>
    public double WaveReachedSecond { get; set; }

    /// <summary>Second of the race in which he was defeated.</summary>
    public double DefeatSecond { get; set; }

    /// <summary>When a simulated player will be defeated. A trap may bring this forward.</summary>
    public double PlannedDefeatSecond { get; set; } = flight?.DefeatSecond ?? double.MaxValue;

    /// <summary>When his game last sent something, in milliseconds of the race's clock.</summary>
    public long LastHeardTime { get; set; }

    /// <summary>Whose trap has hit him last, and in which second of the race.</summary>
    public (Racer Sender, double Second)? LastTrapHit { get; set; }

    /// <summary>Number of traps that he has sent, which is limited by his wave.</summary>
    public int SentTrapCount { get; set; }

    /// <summary>Sender of a trap that this racer's game has not received yet; null if there is none.</summary>
    public Racer? PendingTrapSender { get; set; }

    /// <summary>Number of the kind of that trap.</summary>
    public int PendingTrapKind { get; set; }
}
