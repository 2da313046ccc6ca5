using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

// Actions of the hub: starting a run, claiming rewards, and purchases.
public sealed partial class UniverseXManager
{
    const int PassPack = 1;

    bool isEntering;

    /// <summary>Called before the hub is shown.</summary>
    public void OpenHub()
    {
        isEntering = false;
        CheckingCurrentSeason();
        SetGameState(CONSTANTS.GAMESTATE.NONE);
        UniverseXTalent.InvokeTalent();
    }

    /// <summary>
    /// Starts a run. Returns false without energy, if the chapter is locked, or if a run is already loading.
    /// </summary>
    public bool TryPlay(int chapter)
    {
        if (
            isEntering
            || !chapterData[chapter].IsReach
            || !Rewards.TryPay(TypeRewardAll.X_ENERGY, 1, TransactionSource.UniX_Map, null)
        )
            return false;
        isEntering = true;
        PaidEntry.AddPayment(PaidEntry.UniverseEnergy, 1);
        PlayUniverseX(chapter);
        return true;
    }

    public void PlayUniverseX(int chapter)
    {
        CurrentChapter = chapter;
        ItemManager.startShip = 0;
        GameManager.difficultLevelCampaign = CurLevelPathSO.LevelDifficulty;
        if (!ChapterDataSO.IsComplete)
            AnalyticsManager.Instance.UniverseXPlay(chapter);
        WaitScene.LoadScene("LoadingUniverseX");
    }

    public bool TryClaim(int chapter, int index)
    {
        if (Claim(chapter, index) is not { } rewards)
            return false;
        UIRewardAll.instance.Show(rewards);
        return true;
    }

    /// <summary>Grants a reward. Returns null if it cannot be claimed, or was claimed before.</summary>
    RewardList? Claim(int chapter, int index)
    {
        ChapterDataSO.Rewards reward = chapterData[chapter].rewards[index];
        if (reward.State != REWARD_STATES.CAN_CLAIM)
            return null;
        RewardList rewards = new();
        SetRewardState(index, REWARD_STATES.IS_CLAIMED, chapter);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixClaimReward(chapter, index, rewards.BindingToken);
        return rewards.Grant(reward.Prize.Id, reward.Prize.Amount, TransactionSource.UniX_Map_Reward);
    }

    public int Waiting =>
        chapterData.Sum(static chapter =>
            chapter.rewards.Count(static reward => reward.State == REWARD_STATES.CAN_CLAIM)
        );

    public bool HasRewards => Waiting > 0;

    /// <summary>Applies a purchase from the store: the pass, or a pack of sapphires.</summary>
    public void ApplyPurchase(int pack)
    {
        if (pack == PassPack)
            SetXMapRewardIAP(true);
        else
        {
            int left = Math.Max(0, DecodeData.Get(SaveKeys.X_BUY_DAILY_SAPPHIRE) - 1);
            DecodeData.Set(SaveKeys.X_BUY_DAILY_SAPPHIRE, left);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnUnixBuyXSapphire($"{TrustedTime.Instance.Now.Date}", left, null);
        }
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixResource);
    }
}
