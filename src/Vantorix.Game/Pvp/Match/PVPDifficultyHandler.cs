namespace Vantorix.Game;

/// <summary>What enemies may do in a match: in his first ones nobody meets everything at once.</summary>
/// <param name="matchCount">Matches that the player has flown.</param>
public sealed class PVPDifficultyHandler(int matchCount)
{
    const int CalmWaves = 6;

    static bool IsDue(int flown, int from, int always, int wave) => flown >= from && (wave > CalmWaves || flown > always);

    public bool IsEnemyMoveToPlayerEnabled(int wave) => IsDue(matchCount, 1, 2, wave);
    public bool IsEnemyExplosionEnabled(int wave) => IsDue(matchCount, 2, 5, wave);
    public bool IsEnemySwoopEnabled(int wave) => IsDue(matchCount, 3, 8, wave);
}
