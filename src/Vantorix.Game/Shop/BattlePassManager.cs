namespace Vantorix.Game;

[Unbuilt("the battle pass")]
public partial class BattlePassManager : Component
{
    public static void SetBattlePassEXP(int value) { }

    /// <summary>1 once this season's pass is bought.</summary>
    public static int GetBattlePassBuyed() => DecodeData.Get(GAMESTATE.BATTLE_PASS_BUYED_NEW);
}
