namespace Vantorix.Game;

public partial class LoadingController
{
    /// <summary>Whose battle it opens.</summary>
    public BattleMode mode = BattleMode.Campaign;
}
