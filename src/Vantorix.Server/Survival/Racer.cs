namespace Vantorix.Server;

/// <summary>Somebody in a race, and what the race knows of him beside what all see.</summary>
/// <param name="flight">What he flies, if he is made up.</param>
sealed class Racer(PvPSurvivalUser card, RaceFlight? flight)
{
    public PvPSurvivalUser Card => card;
    public RaceFlight? Flight => flight;
    public bool IsReal => flight == null;
    public bool Flies => !card.dead;

    /// <summary>In the master league, as his game tells.</summary>
    public bool IsMaster { get; set; }

    /// <summary>His game has told of a wave. One that ended while the race loaded never does.</summary>
    public bool HasTakenOff { get; set; }

    /// <summary>When he came to his wave, and when he fell, in seconds of the flight.</summary>
    public double ReachedAt { get; set; }
    public double FellAt { get; set; }

    /// <summary>A trap may bring a made-up one down before his time.</summary>
    public double FallsAt { get; set; } = flight?.Falls ?? double.MaxValue;

    public long HeardAt { get; set; }

    /// <summary>Who has struck him last, and when.</summary>
    public (Racer By, double At)? Struck { get; set; }

    /// <summary>How many he has sent. A wave has one at most.</summary>
    public int Traps { get; set; }

    /// <summary>Sent to him, and not told yet.</summary>
    public Racer? Attacker { get; set; }
    public int Trap { get; set; }
}
