namespace Vantorix.Game;

/// <summary>The battle of a match between players.</summary>
public partial class MatchBattleManager : BattleManager
{
    /// <summary>The player's own lives in the current match. Never null, even outside a match.</summary>
    public static MatchPlayerState OwnState = new();

    /// <summary>How much this player's enemies endure at least. Null outside a match.</summary>
    public static EnemyHealthFloor? EnemyHealthFloor;
}
