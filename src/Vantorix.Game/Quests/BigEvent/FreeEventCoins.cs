using System.Collections;

namespace Vantorix.Game;

/// <summary>Some free event coins, every 15 minutes.</summary>
public static class FreeEventCoins
{
    const string ReadyKey = "CountDownFreeEvent";
    const int CooldownSeconds = 900;

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time until the next coins. Setting the clock back does not make it longer.</summary>
    public static TimeSpan Cooldown
    {
        get
        {
            TimeSpan left = ItemManager.ReadTimestamp(ReadyKey, Now) - Now;
            bool isValid = left > TimeSpan.Zero && left.TotalSeconds <= CooldownSeconds;
            return isValid ? left : TimeSpan.Zero;
        }
    }

    public static void Claim(Action done)
    {
        if (Cooldown == TimeSpan.Zero)
            FreeGifts.Give(Pay(done), PlacementName.FreeEventCoin);
    }

    static IEnumerator Pay(Action done)
    {
        if (Cooldown > TimeSpan.Zero)
            yield break;
        ItemManager.WriteTimestamp(ReadyKey, Now.AddSeconds(CooldownSeconds));
        ItemManager.AddDailyVideoWatched();
        RewardList rewards = new RewardList()
            .Grant(TypeRewardAll.COIN_EVENT, Rng.Range(10, 31), TransactionSource.VideoReward)
            .Grant(TypeRewardAll.SUB_EVENT_COIN, Rng.Range(4, 11), TransactionSource.VideoReward);
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        done();
    }
}
