namespace Vantorix.Game;

/// <summary>Gold and crystals that the player wins in the small games of some bosses.</summary>
static class BossGameRewards
{
    /// <summary>Pays at once. The result screen lists all that was won.</summary>
    public static void Pay(int gold, int crystals = 0)
    {
        if (gold > 0)
        {
            Wallet.EarnGold(gold, GoldSource.HeroMode, MatchKind.PvP1vs1);
            AddToResult(RewardType.Gold, gold);
        }
        if (crystals > 0)
        {
            Wallet.EarnCrystals(
                crystals,
                CrystalSource.WinHeroMode,
                "",
                true,
                $"{BindingTokens.Create()}_{BindingTokens.Missing}",
                TransactionSource.WinHeroMode
            );
            AddToResult(RewardType.Crystal, crystals);
        }
        SaveData.Save();
    }

    static void AddToResult(RewardType reward, int count) =>
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(reward, count));
}
