namespace Vantorix.Game;

/// <summary>
/// The twenty stages of the mini-boss mode. The first win of each pays its prize; replays and defeats pay gold for each
/// defeated boss.
/// </summary>
public static class MiniBossLadder
{
    public const int FirstLevel = 24;
    const int GoldPerBoss = 100;
    const int FirstStageStars = 40;
    const int StarsPerStage = 15;
    const int LastPlainBoss = 8;
    const int LastRedBoss = 16;
    const string DefeatsKey = "smallBossDefeats";

    static readonly Prize[] Prizes =
    [
        new(TypeRewardAll.GOLD, 2000),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.GOLD, 4000),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.GOLD, 6000),
        new(TypeRewardAll.CRYSTAL, 4),
        new(TypeRewardAll.GOLD, 8000),
        new(TypeRewardAll.NORMAL_CHEST, 2),
        new(TypeRewardAll.GOLD, 10_000),
        new(TypeRewardAll.CRYSTAL, 6),
        new(TypeRewardAll.NORMAL_CHEST, 2),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.TICKET_MATRIX, 1),
        new(TypeRewardAll.CRYSTAL, 8),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.TICKET_MATRIX, 1),
        new(TypeRewardAll.MYTHICAL_CHEST, 1),
        new(TypeRewardAll.EPIC_CHEST, 2),
        new(TypeRewardAll.TICKET_MATRIX, 2),
        new(TypeRewardAll.MYTHICAL_CHEST, 2),
    ];

    public static int StageCount => Prizes.Length;
    public static int ClearedStages => ItemManager.GetMiniBossStage();

    public static Prize PrizeOf(int stage) => Prizes[stage - 1];

    /// <summary>
    /// Returns the health of a boss, enough for about twenty seconds, so that the player can learn its attacks. It
    /// grows during a battle, as the ship does.
    /// </summary>
    /// <param name="fallen">Number of bosses already defeated in this battle.</param>
    public static float HealthOf(int stage, int fallen) => (1400 - 25 * stage) * (0.6f + 0.1f * Math.Min(fallen, 13));

    /// <summary>Returns the factor for the speed of the bosses' bullets.</summary>
    public static float BulletSpeedOf(int stage) => 0.7f + 0.006f * stage;

    /// <summary>
    /// Returns easier settings for a player who keeps losing the newest stage, as in the campaign; otherwise null.
    /// </summary>
    public static DataConfigLevelofDefficult? EasingAt(int stage) =>
        stage == ClearedStages + 1
            ? LevelDifficultController.AdjustmentsAfter(MGEncryptedData.GetInt(DefeatsKey))
            : null;

    /// <summary>
    /// Returns the element that a boss adds to its own attacks: fire for red ones, ice for blue ones.
    /// </summary>
    internal static ElementType BreathOf(int boss) =>
        boss switch
        {
            > LastRedBoss => ElementType.Ice,
            > LastPlainBoss => ElementType.Fire,
            _ => ElementType.None,
        };

    public static int StarsFor(int stage) => FirstStageStars + StarsPerStage * (stage - 1);

    /// <summary>
    /// Pays the rewards of a battle, and returns the gold for the result screen. Other prizes are shown there as found
    /// items.
    /// </summary>
    public static int Pay(int stage, bool isWon, int fallen)
    {
        if (stage == ClearedStages + 1)
            MGEncryptedData.SetInt(DefeatsKey, isWon ? 0 : MGEncryptedData.GetInt(DefeatsKey) + 1);
        if (!isWon || stage != ClearedStages + 1)
        {
            int gold = EndGameGoldManager.WithPilots(GoldPerBoss * fallen);
            Wallet.UpdateGold(gold, CollectGold.BossReward);
            return gold;
        }
        string token = MGUtils.NewId_FromRandomLong();
        Prize prize = PrizeOf(stage);
        new RewardList(token).Grant(prize.Id, prize.Amount, TransactionSource.MiniBossReward);
        ItemManager.AddMiniBossStage(token);
        MGEncryptedData.Save(false);
        if (prize.Id == TypeRewardAll.GOLD)
            return prize.Amount;
        UIGameplay.instance?.foundInBattle.AddRange(Enumerable.Repeat(prize.Id, prize.Amount));
        return 0;
    }

    public static void StartBattle() => WaitScene.LoadScene(BattleMode.MiniBosses.Loading);

    /// <summary>Pays the energy for a stage, or tells the player what is missing.</summary>
    public static bool TryPayEnergy(int stage)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        if (stage > ClearedStages + 1)
            ToastManager.instance.Show(texts.GetLocalizedValue("small_bosses_locked", stage - 1));
        else if (ItemManager.GetAllCurrentStar() < StarsFor(stage))
            ToastManager.instance.Show(texts.GetLocalizedValue("msg_require_star", StarsFor(stage)));
        else if (!ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
            PopupBonusEnergy.Show();
        else
        {
            ItemManager.stageMiniSelect = stage;
            return true;
        }
        return false;
    }
}
