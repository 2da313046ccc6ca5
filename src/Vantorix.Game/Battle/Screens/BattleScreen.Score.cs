namespace Vantorix.Game;

public partial class BattleScreen
{
    /// <summary>The points for kills. Modes without a score hide them.</summary>
    public Score? Score;
}
