using System.Collections;

namespace Vantorix.Game;

// Grants what the player has claimed. These are routines, because free rewards are granted by routines.
public partial class ResultBonusPanel
{
    static IEnumerator GrantDoubledGold()
    {
        Wallet.AddOrSpendGold(BattleEarnings.Gold, GoldSource.WatchVideoX2);
        StartCooldownAfterClaim();
        yield break;
    }

    IEnumerator GrantBonusGold()
    {
        yield return Wait.RealSeconds(0.1f);
        LastBonusGift?.SetActive(false);
        CountClaimedBonus();
        RewardList rewards = new();
        rewards.Grant(RewardType.Gold, BonusGold, TransactionSource.VideoReward);
        if (ClaimedBonusesToday == GameNumbers.MaxBattleGiftsPerDay)
            rewards.AddGranted(GrantLastBonusGift("Bonus Gold"), 1);
        StartCooldownAfterClaim();
        RewardPopup.Instance.Show(rewards);
    }

    IEnumerator GrantBonusCrystal()
    {
        yield return Wait.RealSeconds(0.1f);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBonusFreeReward(rewards.BindingToken);
        CountClaimedBonus();
        Wallet.AddOrSpendCrystals(
            1,
            CrystalSource.VideoReward,
            description: "BonusCrystal",
            save: true,
            rewards.BindingToken,
            TransactionSource.VideoReward
        );
        PlayHistory.SetCrystalBonusesToday(PlayHistory.GetCrystalBonusesToday() + 1);
        FreeRewardCounters.CountTakenToday();
        StartCooldown();
        SaveData.Save();
        RewardPopup.Instance.ShowCrystal(1);
    }

    /// <summary>Counts a claimed bonus, and removes the offer from the screen.</summary>
    void CountClaimedBonus()
    {
        ClaimedBonusesToday++;
        SaveData.AddInt(SaveKeys.BattleBonusesToday, 1);
        GoldBonusPanel?.SetActive(false);
        CrystalBonusPanel?.SetActive(false);
        FreeMark?.SetActive(false);
    }

    static void StartCooldownAfterClaim()
    {
        FreeRewardCounters.CountTakenToday();
        StartCooldown();
        OpenScreens.IsBonusOfferOpen = false;
        FreeRewardCounters.ResetIgnoredOffers();
        SaveData.Save();
    }

    /// <summary>
    /// Starts the pause before the next offer. It grows with each bonus that was taken and each offer that was ignored.
    /// </summary>
    public static void StartCooldown()
    {
        int minutes = 1 + SaveData.GetInt(SaveKeys.BattleBonusesToday) + FreeRewardCounters.GetIgnoredOffers();
        int seconds = Math.Min(60 * minutes, OperatorSettings.MaxSecondsBetweenGoldBonuses);
        Counters.WriteTimestamp(CooldownKey, TrustedTime.Instance.Now.AddSeconds(seconds));
    }

    /// <summary>Grants the gift for the last bonus of the day: a crystal, a drone ticket or an evolve stone.</summary>
    /// <param name="place">Where the bonus was taken, for analytics.</param>
    public static RewardType GrantLastBonusGift(string place)
    {
        int roll = GameRandom.Range(0, 3);
        string token = BindingTokens.Create();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogLastFreeRewardGift(roll, token);
        RewardType gift = roll switch
        {
            0 => RewardType.Crystal,
            1 => RewardType.DroneTicket,
            _ => RewardType.RandomEvolveStone,
        };
        AnalyticsManager.Instance.FreeRewards.ReportLastGift(place, StoredNames.Get(gift));
        return Rewards.Grant(gift, 1, TransactionSource.MaxVideoToday, token);
    }
}
