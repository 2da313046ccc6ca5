namespace Vantorix.Game;

// The campaign pass, which rewards players for the levels that they have won. Its four parts are bought separately.
public static partial class NewbieEventManager
{
    static string ClearedKey(int part, int index) => $"{SaveKeys.CLEAREDCAMPAIGN_QUEST_IS_CLAIMED}{part}{index}";

    public static bool GetIsClearedCampaignTabPaid(int part) =>
        DecodeData.Get(SaveKeys.CLEAREDCAMPAIGN_TAB_IS_PAID + part) == 1;

    public static bool IsClearedClaimed(int part, int index) => DecodeData.Get(ClearedKey(part, index)) == 1;

    /// <summary>Returns whether the level was won, even if the player has not bought this part.</summary>
    public static bool IsCleared(int part, int index) =>
        AchievementManager.levelPassCampaignMode >= MilestoneTable.All.campaign[part].rows[index].level;

    public static bool CanClaimCleared(int part, int index) =>
        GetIsClearedCampaignTabPaid(part) && IsCleared(part, index) && !IsClearedClaimed(part, index);

    public static bool HasClearedClaim(int part) =>
        Enumerable.Range(0, MilestoneTable.All.campaign[part].rows.Count).Any(index => CanClaimCleared(part, index));

    public static bool HasClearedClaims => Enumerable.Range(0, MilestoneTable.All.campaign.Count).Any(HasClearedClaim);

    /// <summary>The last part whose first level was won.</summary>
    public static int LatestClearedPart =>
        Math.Max(
            0,
            MilestoneTable.All.campaign.FindLastIndex(static part =>
                AchievementManager.levelPassCampaignMode >= part.rows[0].level
            )
        );

    public static RewardList? ClaimClearedCampaignQuest(int part, int index)
    {
        if (!CanClaimCleared(part, index))
            return null;
        DecodeData.Set(ClearedKey(part, index), 1);
        RewardList rewards = new();
        foreach (Prize prize in MilestoneTable.All.campaign[part].rows[index].prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimClearedCampaignQuest(index, rewards.BindingToken);
        return rewards;
    }
}
