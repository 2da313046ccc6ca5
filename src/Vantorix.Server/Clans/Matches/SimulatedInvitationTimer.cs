namespace Vantorix.Server;

/// <summary>
/// Decides when a simulated opponent invites a player who is only watching in the lobby. Times are in milliseconds.
/// </summary>
sealed class SimulatedInvitationTimer(long now)
{
    /// <summary>Additional time until a player who was invited before is invited again.</summary>
    const int Pause = 60_000;

    long nextTime = RollTime(now);

    /// <summary>Returns a random time, 15 to 35 seconds later.</summary>
    static long RollTime(long now) => now + Machine.Random.Next(15_000, 35_000);

    /// <summary>Returns whether an invitation is due. The pause until the next one then begins.</summary>
    public bool TakeDue(long now)
    {
        if (now < nextTime)
            return false;
        nextTime = RollTime(now) + Pause;
        return true;
    }
}
