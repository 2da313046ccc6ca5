namespace Vantorix.Game;

[Unbuilt("the battle pass")]
public partial class BattlePassManager : Component
{
    public static void SetBattlePassEXP(int value) { }
}
