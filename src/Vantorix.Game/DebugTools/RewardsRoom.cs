namespace Vantorix.Game;

/// <summary>A screen for trying every way in which the player receives rewards: --scene Rewards.</summary>
public class RewardsRoom : Component
{
    const TransactionSource Source = TransactionSource.Cheat;

    public UIFrozenGift frozenGift = null!;
    public UIDoubleGold doubleGold = null!;

    protected override void Start() => ItemManager.ApplyRemoteConfig();

    public void DailyGift() => HomeController.CheckDailyGift();

    public void Calendar() => UIDailyGiftNew.Instance.Show(HomeController.dayReturn);

    /// <summary>Simulates the start of the next day for the daily gift.</summary>
    public void NextDay()
    {
        MGEncryptedData.SetInt(SaveKeys.DAY_GAME_NEW, TrustedTime.Instance.Now.DayOfYear - 1);
        HomeController.CheckDailyGift();
    }

    public void ShowOneReward() => UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.GOLD, 2500, Source));

    public void ShowFiveRewards() =>
        UIRewardAll.instance.Show(
            new RewardList()
                .Grant(TypeRewardAll.GOLD, 12500, Source)
                .Grant(TypeRewardAll.CRYSTAL, 30, Source)
                .Grant(TypeRewardAll.EPIC_CHEST, 1, Source)
                .Grant(TypeRewardAll.RANDOM_EVOLVE_STONE, 5, Source)
                .Grant(TypeRewardAll.RANDOM_SUPER_WIND, 1, Source)
        );

    public void ShowManyRewards()
    {
        RewardList rewards = new();
        for (int i = 0; i < 14; i++)
            rewards.Grant((TypeRewardAll)Rng.Range(1, (int)TypeRewardAll.TECH_CORE + 1), Rng.Range(1, 20), Source);
        UIRewardAll.instance.Show(rewards, "Fourteen at once");
    }

    public void Pieces() => ItemManager.ClaimMatrixReward(SkinMatrixSale.SKIN4_3, 3, null);

    public void Offline()
    {
        ItemManager.WriteTimestamp(SaveKeys.TIME_OFFLINE_GOLD, TrustedTime.Instance.Now.AddMinutes(-425));
        UIOfflineReward.Instance.Show();
    }

    public void ShowGift() => WaitScene.LoadScene("Gift");

    public void Frozen()
    {
        MGEncryptedData.SetInt(SaveKeys.FROZEN_GIFT_SHOW + 10, 0);
        frozenGift.ShowFor(10);
    }

    public void ServerAward()
    {
        GAMESTATE.award = new Award(
            "For the brave",
            """{"gold":500,"Stone3":2,"cryral":5,"PvPWing":1}""",
            """{"Data":[14]}""",
            """{"Data":[23]}"""
        );
        HandleAward.Instance.OK_Start(MGUtils.NewId_FromRandomLong());
    }

    public void DoubleGold() => AfterBattle(1200);

    public void BonusGold() => AfterBattle(6000);

    void AfterBattle(int gold)
    {
        GameManager.goldMake = gold;
        ItemManager.timeGame = 1000;
        doubleGold.Double();
        doubleGold.Show();
    }

    public void Vip() =>
        Rewards.Grant(TypeRewardAll.VIP_POINT, Math.Max(1, DecodeData.Get(SaveKeys.VIP_POINT)), Source, null);

    public void Spend() => Wallet.TryPay(1000, SpendGold.ItemInGame);
}
