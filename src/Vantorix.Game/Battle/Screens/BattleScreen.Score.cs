namespace Vantorix.Game;

public partial class BattleScreen
{
    public Score? Score;
}
