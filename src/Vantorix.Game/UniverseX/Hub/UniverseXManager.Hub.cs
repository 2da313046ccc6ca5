using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

// What the hub does: begins runs, pays rewards, and sells.
public sealed partial class UniverseXManager
{
    const int PassPack = 1;

    bool isEntering;

    /// <summary>Before its hub is shown.</summary>
    public void OpenHub()
    {
        isEntering = false;
        CheckingCurrentSeason();
        SetGameState(CONSTANTS.GAMESTATE.NONE);
        UniverseXTalent.InvokeTalent();
    }

    /// <summary>False without energy, or before the chapter is open. A second press while the run loads does nothing.</summary>
    public bool TryPlay(int chapter)
    {
        if (isEntering || !chapterData[chapter].IsReach || !Rewards.TryPay(TypeRewardAll.X_ENERGY, 1, TransactionSource.UniX_Map, null))
            return false;
        isEntering = true;
        PaidEntry.Note(PaidEntry.UniverseEnergy, 1);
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
        if (Claim(chapter, index) is not { } paid)
            return false;
        UIRewardAll.instance.Show(paid);
        return true;
    }

    /// <summary>Pays a reward once.</summary>
    RewardList? Claim(int chapter, int index)
    {
        ChapterDataSO.Rewards reward = chapterData[chapter].rewards[index];
        if (reward.State != REWARD_STATES.CAN_CLAIM)
            return null;
        RewardList paid = new();
        SetRewardState(index, REWARD_STATES.IS_CLAIMED, chapter);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixClaimReward(chapter, index, paid.BindingToken);
        return paid.Grant(reward.Prize.Id, reward.Prize.Amount, TransactionSource.UniX_Map_Reward);
    }

    public int Waiting => chapterData.Sum(static chapter => chapter.rewards.Count(static reward => reward.State == REWARD_STATES.CAN_CLAIM));

    public bool HasRewards => Waiting > 0;

    /// <summary>The store has sold something of the mode.</summary>
    public void TakePurchase(int pack)
    {
        if (pack == PassPack)
            SetXMapRewardIAP(true);
        else
        {
            int left = Math.Max(0, DecodeData.Get(GAMESTATE.X_BUY_DAILY_SAPPHIRE) - 1);
            DecodeData.Set(GAMESTATE.X_BUY_DAILY_SAPPHIRE, left);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnUnixBuyXSapphire($"{TrustedTime.Instance.Now.Date}", left, null);
        }
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixResource);
    }
}
