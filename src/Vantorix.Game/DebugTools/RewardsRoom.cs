/*
 * Offers one method for each way of receiving rewards, and each can be called on its own. Most of
 * them first put the save or the battle values into the state that a popup or panel needs, and
 * then open it, so the order inside a method matters. The rewards are really granted and not only
 * drawn.
 */
namespace Vantorix.Game;

/// <summary>A screen for trying every way in which the player receives rewards: --scene RewardsRoom.</summary>
public class RewardsRoom : Component
{
    const TransactionSource Source = TransactionSource.Cheat;

    /// <summary>
    /// Nothing in this class assigns the two panels. They must be set before ShowFrozenGift or
    /// ShowGoldAfterBattle runs.
    /// </summary>
    public FrozenGiftPanel FrozenGift = null!;
    public ResultBonusPanel BonusPanel = null!;

    protected override void Start() => OperatorSettings.ReadRemoteSettings();

    public void GrantDailyGift() => HomeScreen.BeginDayIfNew();

    public void ShowCalendar() => DailyGiftPopup.Instance.Show(HomeScreen.GiftDay);

    /// <summary>Simulates the start of the next day for the daily gift.</summary>
    public void StartNextDay()
    {
        // Stores yesterday as the day of the last reset, so that today counts as new. On the first
        // of January this stores 0, which still differs from today.
        SaveData.SetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear - 1);
        HomeScreen.BeginDayIfNew();
    }

    public void ShowOneReward() => RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Gold, 2500, Source));

    public void ShowFiveRewards() =>
        RewardPopup.Instance.Show(
            new RewardList()
                .Grant(RewardType.Gold, 12500, Source)
                .Grant(RewardType.Crystal, 30, Source)
                .Grant(RewardType.EpicChest, 1, Source)
                .Grant(RewardType.RandomEvolveStone, 5, Source)
                .Grant(RewardType.RandomWings, 1, Source)
        );

    public void ShowManyRewards()
    {
        // The types are drawn independently, so one type can come up several times. The draw
        // begins at 1 and leaves out the value 0.
        RewardList rewards = new();
        for (int i = 0; i < 14; i++)
            rewards.Grant(
                (RewardType)GameRandom.Range(1, (int)RewardType.TechCore + 1),
                GameRandom.Range(1, 20),
                Source
            );
        RewardPopup.Instance.Show(rewards, "Fourteen at once");
    }

    public void GrantPieces()
    {
        RewardList rewards = new();
        // The list is passed in to collect the pieces, and the popup then shows what it holds.
        MatrixPieces.GrantPieces(WeeklySaleSkin.Ship4Skin3, 3, rewards);
        RewardPopup.Instance.Show(rewards);
    }

    /// <summary>Shows the gold for an absence of seven hours.</summary>
    public void ShowOfflineGold()
    {
        // 425 minutes are seven hours and five minutes, so seven full hours have passed even if
        // the clock differs slightly. The start time must be saved before the popup opens.
        PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, TrustedTime.Instance.Now.AddMinutes(-425));
        OfflineGoldPopup.Instance.Show();
    }

    public void ShowGift() => LoadingOverlay.LoadScene("Gift");

    /// <summary>Shows the second gift, as if it had not appeared before.</summary>
    public void ShowFrozenGift()
    {
        int level = FrozenGiftPanel.Levels[1];
        // The mark is stored separately for each level, so only this gift becomes available again.
        SaveData.SetInt(SaveKeys.FrozenGiftTaken + level, 0);
        FrozenGift.ShowFor(level);
    }

    public void ShowGiftPackage() =>
        GiftPackageGranter.GrantAndShow(
            new GiftPackage(
                "For the brave",
                """{"gold":500,"Stone3":2,"cryral":5,"PvPWing":1}""",
                """{"Data":[14]}""",
                """{"Data":[23]}"""
            ),
            BindingTokens.Create()
        );

    public void ShowDoubleGold() => ShowGoldAfterBattle(1200);

    public void ShowBonusGold() => ShowGoldAfterBattle(6000);

    /// <summary>
    /// The gold and the playing time must be set before the panel doubles the gold and opens. The
    /// two callers differ only in the amount, 1200 or 6000.
    /// </summary>
    void ShowGoldAfterBattle(int gold)
    {
        BattleEarnings.Gold = gold;
        PlayerSession.SecondsPlayed = 1000;
        BonusPanel.DoubleBattleGold();
        BonusPanel.Show();
    }

    /// <summary>Doubles the VIP points, which nearly always reaches another VIP level.</summary>
    public void RaiseVipLevel() =>
        Rewards.Grant(RewardType.VipPoint, Math.Max(1, ProtectedData.Get(SaveKeys.VipPoints)), Source, null);

    public void SpendGold() => Wallet.TryPay(1000, GoldUse.ItemInGame);
}
