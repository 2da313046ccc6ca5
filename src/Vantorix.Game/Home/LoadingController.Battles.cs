namespace Vantorix.Game;

public partial class LoadingController
{
    /// <summary>The mode whose battle is loaded.</summary>
    public BattleMode mode = BattleMode.Campaign;
}
