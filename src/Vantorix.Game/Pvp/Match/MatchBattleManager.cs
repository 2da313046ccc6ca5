namespace Vantorix.Game;

/// <summary>The battle of a match between players.</summary>
public partial class MatchBattleManager : BattleManager
{
    /// <summary>How much this player's enemies endure at least. Null outside a match.</summary>
    public static EnemyHealthFloor? EnemyHealthFloor;
}
