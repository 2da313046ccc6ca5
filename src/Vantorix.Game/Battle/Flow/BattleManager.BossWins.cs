namespace Vantorix.Game;

// The reward for defeating a boss again in the boss mode.
public partial class BattleManager
{
    internal void PayForBossWin()
    {
        int boss = PlayedLevel / BossRecord.LevelsPerBoss;
        int gold = BossRecord.RecordWin(boss, BossDifficulty) + (int)MathF.Round(ExpertItemGoldBonus);
        if (IsGoldDoubled)
            gold *= 2;
        EarnedGold = gold;
        Wallet.AddOrSpendGold(gold, GoldSource.Campaign);
    }
}
