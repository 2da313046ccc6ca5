/*
 * Pays out the rewards of the offers and records each claim. Double hands its routine to
 * FreeGifts, while Claim does so or starts the routine directly if the bonus is free. Each routine
 * adds its reward, sets the pause before the next offer and saves. CountBonusVideo must run before
 * the gift check and before SetTime, because both read counters that it raises.
 */
using System.Collections;

namespace Vantorix.Game;

// Grants the offers' rewards.
public partial class UIDoubleGold
{
    static IEnumerator DoubleGoldDone()
    {
        Wallet.UpdateGold(GameManager.goldMake, CollectGold.WatchVideoX2);
        RecordClaim();
        yield break;
    }

    IEnumerator BonusGoldDone()
    {
        yield return Wait.RealSeconds(0.1f);
        videoGift?.SetActive(false);
        CountBonusVideo();
        RewardList rewards = new();
        rewards.Grant(TypeRewardAll.GOLD, gold, TransactionSource.VideoReward);
        // The count was raised above, so this matches only the bonus that reaches the limit, not
        // later ones. RandomGiftMaxVideo grants the gift itself, so the list only has to show it.
        if (VideosWatched == GameNumbers.MAX_VIDEO_INGAME)
            rewards.Show(RandomGiftMaxVideo("Bonus Gold"), 1);
        RecordClaim();
        UIRewardAll.instance.Show(rewards);
    }

    IEnumerator BonusCrystalDone()
    {
        yield return Wait.RealSeconds(0.1f);
        RewardList rewards = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimBonusVideo(rewards.BindingToken);
        CountBonusVideo();
        Wallet.UpdateCrystal(
            1,
            CollectCrystal.VideoReward,
            "BonusCrystal",
            true,
            rewards.BindingToken,
            TransactionSource.VideoReward
        );
        ItemManager.SetTimeReceiveCrystal(ItemManager.GetTimeReceiveCrystal() + 1);
        ItemManager.AddDailyVideoWatched();
        // Without RecordClaim, the number of ignored offers is not reset here and still lengthens
        // later pauses.
        SetTime();
        MGEncryptedData.Save(false);
        UIRewardAll.instance.ShowCrystal(1);
    }

    void CountBonusVideo()
    {
        VideosWatched++;
        MGEncryptedData.AddInt(SaveKeys.COUNT_VIDEO_BONUS_SUCCESS, 1);
        objGold?.SetActive(false);
        objCrystal?.SetActive(false);
        objFree?.SetActive(false);
    }

    static void RecordClaim()
    {
        ItemManager.AddDailyVideoWatched();
        // Must precede the reset below, so that this pause still includes the ignored offers.
        SetTime();
        // CheckTurnDontWatchVideo acts only on 1, so a claimed offer does not count as ignored.
        ItemManager.checkWatchVideoBonus = 2;
        ItemManager.ResetTurnDontWatchVideo();
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Starts the pause before the next offer. It grows with each bonus that was taken and each offer that was ignored.
    /// </summary>
    public static void SetTime()
    {
        // Two bonuses taken and one offer ignored give 60 * (2 + 1) + 60 = 240 seconds, unless the
        // cap is lower.
        int seconds = Math.Min(
            ItemManager.cooldown_video_bonus_gold,
            60 * (MGEncryptedData.GetInt(SaveKeys.COUNT_VIDEO_BONUS_SUCCESS) + ItemManager.GetTurnDontWatchVideo()) + 60
        );
        ItemManager.WriteTimestamp(CooldownKey, TrustedTime.Instance.Now.AddSeconds(seconds));
    }

    /// <summary>Grants the gift for the last bonus of the day: a crystal, a drone ticket or an evolve stone.</summary>
    /// <param name="place">Where the bonus was taken, for analytics.</param>
    public static TypeRewardAll RandomGiftMaxVideo(string place)
    {
        int draw = Rng.Range(0, 3);
        string token = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimMaxVideo(draw, token);
        TypeRewardAll gift = draw switch
        {
            0 => TypeRewardAll.CRYSTAL,
            1 => TypeRewardAll.TICKET_MINISHIP,
            _ => TypeRewardAll.RANDOM_EVOLVE_STONE,
        };
        // Analytics receives the kind that was drawn, while the caller shows what Grant returns.
        AnalyticsManager.Instance.GetRewardMaxVideoIngame(place, gift.ToString());
        return Rewards.Grant(gift, 1, TransactionSource.MaxVideoToday, token);
    }
}
