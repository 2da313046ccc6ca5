namespace Vantorix.Game;

/// <summary>
/// Allows special moves of enemies one by one, so that new players do not meet all of them in their first matches.
/// </summary>
/// <param name="matchCount">Number of matches that the player has played.</param>
public sealed class PVPDifficultyHandler(int matchCount)
{
    const int CalmWaves = 6;

    static bool IsAllowed(int flown, int from, int always, int wave) =>
        flown >= from && (wave > CalmWaves || flown > always);

    public bool IsEnemyMoveToPlayerEnabled(int wave) => IsAllowed(matchCount, 1, 2, wave);

    public bool IsEnemyExplosionEnabled(int wave) => IsAllowed(matchCount, 2, 5, wave);

    public bool IsEnemySwoopEnabled(int wave) => IsAllowed(matchCount, 3, 8, wave);
}
