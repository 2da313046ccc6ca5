namespace Vantorix.Game;

/// <summary>The battle of a match between players.</summary>
public partial class MatchBattleManager : BattleManager
{
    /// <summary>The player's own lives in the current match. Never null, even outside a match.</summary>
    public static MatchPlayerState OwnState = new();

    // What this player's enemies may do, and how much they endure at least. Both are null outside a match.
    public static BeginnerMoveLimits? BeginnerMoveLimits;
    public static EnemyHealthFloor? EnemyHealthFloor;
}
