namespace Vantorix.Game;

/// <summary>
/// The twenty stages of the mini-boss mode. The first win of each pays its prize; replays and defeats pay gold for each
/// defeated boss.
/// </summary>
public static class MiniBossStages
{
    public const int UnlockLevel = 24;
    const int GoldPerBoss = 100;
    const int FirstStageStars = 40;
    const int StarsPerStage = 15;

    // Later stages have more bosses, so each of them has less health. But their bullets are faster.
    const int BossHealth = 1400;
    const int HealthLossPerStage = 25;
    const float BulletSpeedFactor = 0.7f;
    const float BulletSpeedFactorPerStage = 0.006f;

    // The first boss of a battle has only part of its health. Each further boss has more, up to a limit.
    const float FirstBossHealthFactor = 0.6f;
    const float HealthFactorPerDefeatedBoss = 0.1f;
    const int MaxDefeatedBossesThatCount = 13;

    // Red bosses follow the plain ones, and blue bosses the red ones.
    const int LastPlainBoss = 8;
    const int LastRedBoss = 16;

    /// <summary>Stores the number of defeats in a row at the newest stage.</summary>
    const string DefeatsKey = "smallBossDefeats";

    static readonly Prize[] Prizes =
    [
        new(RewardType.Gold, 2000),
        new(RewardType.Crystal, 2),
        new(RewardType.Gold, 4000),
        new(RewardType.NormalChest, 1),
        new(RewardType.Gold, 6000),
        new(RewardType.Crystal, 4),
        new(RewardType.Gold, 8000),
        new(RewardType.NormalChest, 2),
        new(RewardType.Gold, 10_000),
        new(RewardType.Crystal, 6),
        new(RewardType.NormalChest, 2),
        new(RewardType.EpicChest, 1),
        new(RewardType.MatrixTicket, 1),
        new(RewardType.Crystal, 8),
        new(RewardType.EpicChest, 1),
        new(RewardType.MatrixTicket, 1),
        new(RewardType.MythicalChest, 1),
        new(RewardType.EpicChest, 2),
        new(RewardType.MatrixTicket, 2),
        new(RewardType.MythicalChest, 2),
    ];

    public static int StageCount => Prizes.Length;
    public static int ClearedStages => CampaignRecords.GetWonMiniBossStages();

    public static Prize GetPrize(int stage) => Prizes[stage - 1];

    /// <summary>
    /// Returns the health of a boss, enough for about twenty seconds, so that the player can learn its attacks. It
    /// grows during a battle, as the ship does.
    /// </summary>
    /// <param name="defeatedBosses">The number of bosses that are already defeated in this battle.</param>
    public static float CalculateHealth(int stage, int defeatedBosses)
    {
        int countedBosses = Math.Min(defeatedBosses, MaxDefeatedBossesThatCount);
        float factor = FirstBossHealthFactor + HealthFactorPerDefeatedBoss * countedBosses;
        return (BossHealth - HealthLossPerStage * stage) * factor;
    }

    /// <summary>Returns the factor for the speed of the bosses' bullets.</summary>
    public static float GetBulletSpeedFactor(int stage) => BulletSpeedFactor + BulletSpeedFactorPerStage * stage;

    /// <summary>
    /// Returns easier settings for a player who keeps losing the newest stage, as in the campaign; otherwise null.
    /// </summary>
    public static EnemyAdjustments? FindEasierSettings(int stage) =>
        stage == ClearedStages + 1 ? LosingStreakHelp.GetAdjustments(SaveData.GetInt(DefeatsKey)) : null;

    /// <summary>
    /// Returns the element that a boss adds to its own attacks: fire for red ones, ice for blue ones.
    /// </summary>
    internal static ElementType GetElement(int boss) =>
        boss switch
        {
            > LastRedBoss => ElementType.Ice,
            > LastPlainBoss => ElementType.Fire,
            _ => ElementType.None,
        };

    public static int GetRequiredStars(int stage) => FirstStageStars + StarsPerStage * (stage - 1);

    /// <summary>
    /// Pays the rewards of a battle, and returns the gold for the result screen. Other prizes are shown there as found
    /// items.
    /// </summary>
    public static int GrantRewards(int stage, bool isWon, int defeatedBosses)
    {
        bool isNewestStage = stage == ClearedStages + 1;
        if (isNewestStage)
            SaveData.SetInt(DefeatsKey, isWon ? 0 : SaveData.GetInt(DefeatsKey) + 1);
        if (!isWon || !isNewestStage)
        {
            int gold = BattleGold.AddPilotBonus(GoldPerBoss * defeatedBosses);
            Wallet.EarnGold(gold, GoldSource.BossReward);
            return gold;
        }
        string token = BindingTokens.Create();
        Prize prize = GetPrize(stage);
        new RewardList(token).Grant(prize.Id, prize.Amount, TransactionSource.MiniBossReward);
        CampaignRecords.CountWonMiniBossStage(token);
        SaveData.Save();
        bool isGold = prize.Id == RewardType.Gold;
        if (!isGold)
            BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(prize.Id, prize.Amount));
        return isGold ? prize.Amount : 0;
    }

    public static void StartBattle() => LoadingOverlay.LoadScene(BattleMode.MiniBosses.LoadingScene);

    /// <summary>Pays the energy for a stage and selects it for the next battle, or says what is missing.</summary>
    public static bool TryEnterStage(int stage)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        if (stage > ClearedStages + 1)
        {
            ToastManager.Instance.Show(texts.GetText("small_bosses_locked", stage - 1));
            return false;
        }
        if (CampaignRecords.CountAllStars() < GetRequiredStars(stage))
        {
            ToastManager.Instance.Show(texts.GetText("msg_require_star", GetRequiredStars(stage)));
            return false;
        }
        if (!PlayerEnergy.TryPay(PlayerEnergy.CampaignCost))
        {
            EnergyOfferPopup.Show();
            return false;
        }
        CurrentBattle.MiniBossStage = stage;
        return true;
    }
}
