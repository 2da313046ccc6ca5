namespace Vantorix.Game;

/// <summary>
/// Allows special moves of enemies one by one, so that new players do not meet all of them in their first matches.
/// </summary>
/// <param name="matchCount">Number of matches that the player has played.</param>
public sealed class BeginnerMoveLimits(int matchCount)
{
    /// <summary>Waves without special moves in a new player's matches.</summary>
    const int CalmWaves = 6;

    /// <summary>The limits in the current match; null in other battles.</summary>
    public static BeginnerMoveLimits? Current { get; internal set; }

    /// <param name="firstMatch">From this match on, the move is allowed in later waves.</param>
    /// <param name="lastCalmMatch">After this match, it is allowed in all waves.</param>
    bool IsAllowed(int wave, int firstMatch, int lastCalmMatch) =>
        matchCount >= firstMatch && (wave > CalmWaves || matchCount > lastCalmMatch);

    public bool CanEnemiesJumpAtShip(int wave) => IsAllowed(wave, firstMatch: 1, lastCalmMatch: 2);

    public bool CanEnemiesFireDeathShots(int wave) => IsAllowed(wave, firstMatch: 2, lastCalmMatch: 5);

    public bool CanEnemiesStartFlyAttacks(int wave) => IsAllowed(wave, firstMatch: 3, lastCalmMatch: 8);
}
