namespace Vantorix.Game;

// The reward for defeating a boss again in the boss mode.
public partial class BattleManager
{
    internal void PayForBossWin()
    {
        int boss = CurrentBattle.Level / BossRecord.LevelsPerBoss;
        int gold = BossRecord.RecordWin(boss, CurrentBattle.BossDifficulty) + (int)MathF.Round(ExpertItemGoldBonus);
        if (BattleGold.IsDoubled)
            gold *= 2;
        BattleEarnings.Gold = gold;
        Wallet.AddOrSpendGold(gold, GoldSource.Campaign);
    }
}
