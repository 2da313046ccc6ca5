namespace Vantorix.Game;

public partial class BattleManager
{
    /// <summary>Whether this battle offers bomb, shield and slow motion.</summary>
    public bool HasBattleItems => !GameSession.IsDroneMission && Mode.CanTakeItems;
}
