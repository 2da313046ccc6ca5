namespace Vantorix.Game;

/// <summary>The gold that a battle pays.</summary>
public static class BattleEarnings
{
    /// <summary>
    /// All gold of the battle, as the result shows it. <see cref="Pay"/> sets it, and so do the modes that pay in their
    /// own way. They never double their gold.
    /// </summary>
    public static int Gold
    {
        get;
        set
        {
            field = value;
            IsDoubled = false;
        }
    }

    /// <summary>Whether the gold has been doubled because the player has bought that for good.</summary>
    public static bool IsDoubled { get; private set; }

    /// <summary>
    /// The part of it that the bosses of an endless run have brought, including the bonus of the expert items.
    /// </summary>
    public static int BossGold;

    /// <summary>The bonus of the expert items. Boosters multiply it like the rest of the gold.</summary>
    public static int ExpertItemBonus =>
        BattleManager.HasInstance ? (int)MathF.Round(BattleManager.Instance.ExpertItems.GoldBonus) : 0;

    /// <summary>Pays gold that already contains all bonuses.</summary>
    public static void Pay(int gold, GoldSource source)
    {
        Gold = gold;
        IsDoubled = BattleGold.IsDoubled;
        Wallet.EarnGold(gold, source);
    }

    /// <summary>Pays for a won campaign level. If it was passed before, it only pays a tenth.</summary>
    public static void PayForLevel(int level, int difficulty, bool wasPassedBefore)
    {
        const int GoldInTutorial = 1000;
        int divisor = wasPassedBefore ? 10 : 1;
        int gold = BattleGold.GetTotalLevelGold(level, difficulty, divisor, VipStatus.Level) + ExpertItemBonus;
        bool isTutorial = GameContext.Instance.IsTutorial;
        Pay(isTutorial ? GoldInTutorial : BattleGold.AddPurchasedBonus(gold), GoldSource.Campaign);
    }

    /// <summary>Pays a hundredth of the level's gold for each wave passed in a lost level.</summary>
    public static void PayForPassedWaves(int level, int difficulty, int passedWaves)
    {
        int gold = BattleGold.GetLevelGold(level, difficulty, divisor: 100) * passedWaves + ExpertItemBonus;
        Pay(BattleGold.AddPurchasedBonus(gold), GoldSource.Campaign);
    }

    /// <summary>Pays for the waves and bosses of an endless run that have not been paid yet.</summary>
    /// <param name="wave">The wave that the run has reached, from 1.</param>
    /// <param name="paidWaves">The number of waves that were paid before.</param>
    /// <param name="bossLevels">The campaign levels that end with the beaten bosses.</param>
    public static void PayForEndlessRun(int wave, int paidWaves, int[] bossLevels)
    {
        // Only twice as much is possible here, because the subscription's bonus is limited to the campaign.
        int factor = BattleGold.IsDoubled ? 2 : 1;
        // The total of a wave is that of all waves before it.
        int alreadyPaid = BattleGold.GetTotalEndlessGold(paidWaves + 1, []);
        int gold = BattleGold.GetTotalEndlessGold(wave, bossLevels) - alreadyPaid;
        BossGold = factor * (BattleGold.GetEndlessBossGold(bossLevels) + ExpertItemBonus);
        Pay(factor * (gold + ExpertItemBonus), GoldSource.Endless);
    }
}
