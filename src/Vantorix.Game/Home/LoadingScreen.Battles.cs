namespace Vantorix.Game;

public partial class LoadingScreen
{
    /// <summary>The mode whose battle is loaded.</summary>
    public BattleMode Mode = BattleMode.Campaign;
}
