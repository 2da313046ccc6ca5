namespace Vantorix.Game;

/// <summary>The battle of a match between players.</summary>
public partial class MatchGameManager : BattleManager
{
    /// <summary>The local player's data in the current match. Never null, even outside a match.</summary>
    public static MatchPlayerState OwnState = new();
    public static BeginnerMoveLimits? BeginnerMoveLimits;
    public static EnemyHealthFloor? EnemyHealthFloor;
}
