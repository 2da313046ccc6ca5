namespace Vantorix.Game;

// A boss that was fought again has fallen.
public partial class GameManager
{
    internal bool WinBoss()
    {
        int gold = BossRecord.Win(levelScene / BossRecord.LevelsEach, difficultLevelBoss) + (int)MathF.Round(expertItemGoldBonus);
        if (MGEncryptedData.GetInt("x2Gold") == 1)
            gold *= 2;
        goldMake = gold;
        Wallet.UpdateGold(gold, CollectGold.Campaign);
        return true;
    }
}
