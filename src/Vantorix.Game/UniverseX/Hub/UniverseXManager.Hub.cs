using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

// Actions of the hub: starting a run, claiming rewards, and purchases.
public sealed partial class UniverseXManager
{
    /// <summary>Number of the pass among the products of this mode. All others are packs of sapphires.</summary>
    const int PassProductNumber = 1;

    bool isRunLoading;

    public void PrepareHub()
    {
        isRunLoading = false;
        StartNewSeasonIfDue();
        Run.Leave();
        UniverseXTalentTree.ApplyLearnedTalents();
    }

    /// <summary>
    /// Starts a run. Returns false if the chapter is locked, a run is already loading, or the player has no energy.
    /// </summary>
    public bool TryStartRun(int chapter)
    {
        if (isRunLoading || !GetChapter(chapter).IsUnlocked)
            return false;
        if (!Rewards.TryPay(RewardType.UniverseXEnergy, 1, TransactionSource.UniX_Map, bindingToken: null))
            return false;
        isRunLoading = true;
        PaidEntry.AddPayment(PaidEntry.UniverseEnergy, 1);
        LoadRun(chapter);
        return true;
    }

    public void LoadRun(int chapter)
    {
        Run.ChapterNumber = chapter;
        // The mode replaces this ship by its own.
        BattleEquipment.StartShip = 1;
        if (!Run.Chapter.IsComplete)
            AnalyticsManager.Instance.ReportUniverseStart(Run.Chapter.StoredNumber);
        LoadingOverlay.LoadScene("LoadingUniverseX");
    }

    public bool TryClaimReward(UniverseXChapter chapter, int index)
    {
        if (ClaimReward(chapter, index) is not { } rewards)
            return false;
        RewardPopup.Instance.Show(rewards);
        return true;
    }

    /// <summary>Grants a reward. Returns null if it cannot be claimed, or was claimed before.</summary>
    RewardList? ClaimReward(UniverseXChapter chapter, int index)
    {
        UniverseXChapter.ChapterReward reward = chapter.Rewards[index];
        if (reward.State != ChapterRewardState.Claimable)
            return null;
        RewardList rewards = new();
        SetRewardState(index, ChapterRewardState.Claimed, chapter);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseReward(chapter.StoredNumber, index, rewards.BindingToken);
        return rewards.Grant(reward.Prize.Id, reward.Prize.Amount, TransactionSource.UniX_Map_Reward);
    }

    public int ClaimableRewardCount =>
        Chapters.Sum(static chapter =>
            chapter.Rewards.Count(static reward => reward.State == ChapterRewardState.Claimable)
        );

    public bool HasClaimableRewards => ClaimableRewardCount > 0;

    /// <summary>
    /// Unlocks the pass, or counts the purchase of a pack of sapphires. The store grants the sapphires themselves.
    /// </summary>
    public void ApplyPurchase(int productNumber)
    {
        if (productNumber == PassProductNumber)
            SetHasPass(true);
        else
            CountSapphirePurchase();
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UnixResource);
    }

    static void CountSapphirePurchase()
    {
        int left = Math.Max(0, ProtectedData.Get(SaveKeys.UniverseSapphirePurchasesLeft) - 1);
        ProtectedData.Set(SaveKeys.UniverseSapphirePurchasesLeft, left);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogUniverseSapphirePurchase(
                $"{TrustedTime.Instance.Now.Date}",
                left,
                bindingToken: null
            );
    }
}
