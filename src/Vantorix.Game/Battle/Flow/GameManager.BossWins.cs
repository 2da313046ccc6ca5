namespace Vantorix.Game;

// The reward for defeating a boss again in the boss mode.
public partial class GameManager
{
    internal bool WinBoss()
    {
        int gold =
            BossRecord.Win(levelScene / BossRecord.LevelsPerBoss, difficultLevelBoss)
            + (int)MathF.Round(expertItemGoldBonus);
        if (IsGoldDoubled)
            gold *= 2;
        goldMake = gold;
        Wallet.UpdateGold(gold, CollectGold.Campaign);
        return true;
    }
}
