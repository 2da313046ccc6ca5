/*
 * Keeps the time at which the next free coins are ready and pays a small random reward once it has
 * passed. Claim hands the Pay routine to FreeRewards, and Pay starts the new cooldown before it
 * grants anything.
 */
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
            TimeSpan left = PlayerValues.ReadTimestamp(ReadyKey, Now) - Now;
            // A stored time more than 900 seconds ahead, as after the clock was set back, counts
            // as ready.
            bool isValid = left > TimeSpan.Zero && left.TotalSeconds <= CooldownSeconds;
            return isValid ? left : TimeSpan.Zero;
        }
    }

    public static void Claim(Action done)
    {
        if (Cooldown == TimeSpan.Zero)
            FreeRewards.GrantIfEnabled(Pay(done), FreeRewardPlace.FreeEventCoin);
    }

    static IEnumerator Pay(Action done)
    {
        // The body runs only when the routine is started, and the cooldown may have begun since
        // Claim checked it.
        if (Cooldown > TimeSpan.Zero)
            yield break;
        PlayerValues.WriteTimestamp(ReadyKey, Now.AddSeconds(CooldownSeconds));
        FreeRewardCounters.CountTakenToday();
        RewardList rewards = new RewardList()
            .Grant(RewardType.EventCoin, GameRandom.Range(10, 31), TransactionSource.VideoReward)
            .Grant(RewardType.EventToken, GameRandom.Range(4, 11), TransactionSource.VideoReward);
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        done();
    }
}
