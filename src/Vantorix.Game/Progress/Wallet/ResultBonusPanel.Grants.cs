using System.Collections;

namespace Vantorix.Game;

// Grants what the player has claimed.
public partial class ResultBonusPanel
{
    static void GrantDoubledGold()
    {
        Wallet.EarnGold(BattleEarnings.Gold, GoldSource.WatchVideoX2);
        FinishClaim();
    }

    IEnumerator GrantBonusGold()
    {
        yield return Wait.RealSeconds(0.1f);
        ClaimedBonusesToday++;
        SaveData.AddInt(SaveKeys.BattleBonusesToday, 1);
        GoldBonusPanel?.SetActive(false);
        FreeMark?.SetActive(false);
        RewardList rewards = new();
        rewards.Grant(RewardType.Gold, bonusGold, TransactionSource.VideoReward);
        if (ClaimedBonusesToday == GameNumbers.MaxBattleGiftsPerDay)
            rewards.AddGranted(GrantLastBonusGift("Bonus Gold"), 1);
        FinishClaim();
        RewardPopup.Instance.Show(rewards);
    }

    static void FinishClaim()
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
        PlayerValues.WriteTimestamp(CooldownKey, TrustedTime.Instance.Now.AddSeconds(seconds));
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
