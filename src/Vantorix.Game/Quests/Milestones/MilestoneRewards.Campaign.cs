/*
 * Decides which campaign pass rewards a player can claim, and pays them. Purchases and claims are
 * flags in ProtectedData, where 1 means yes, while progress comes from
 * AchievementManager.CampaignLevelsWon. The queries build on each other, from single rewards to
 * parts to the whole pass, and ClaimCampaignReward repeats the check before it pays. Parts and
 * indexes count from 0.
 */
namespace Vantorix.Game;

// The campaign pass, which rewards players for the levels that they have won. Its four parts are bought separately.
public static partial class MilestoneRewards
{
    /// <summary>
    /// Part 1 and index 12 end the key in "112". Keys stay distinct as long as the part has a
    /// single digit, and saved claims are found only if this format stays the same.
    /// </summary>
    static string GetCampaignClaimKey(int part, int index) => $"{SaveKeys.ClearedCampaignQuestClaimed}{part}{index}";

    public static bool IsCampaignPartBought(int part) =>
        ProtectedData.Get(SaveKeys.ClearedCampaignTabBought + part) == 1;

    public static bool IsCampaignRewardClaimed(int part, int index) =>
        ProtectedData.Get(GetCampaignClaimKey(part, index)) == 1;

    /// <summary>Returns whether the level was won, even if the player has not bought this part.</summary>
    public static bool IsCampaignLevelWon(int part, int index) =>
        AchievementManager.CampaignLevelsWon >= MilestoneTable.All.CampaignPassParts[part].Levels[index].Level;

    public static bool CanClaimCampaignReward(int part, int index) =>
        IsCampaignPartBought(part) && IsCampaignLevelWon(part, index) && !IsCampaignRewardClaimed(part, index);

    public static bool HasUnclaimedRewardInPart(int part) =>
        Enumerable
            .Range(0, MilestoneTable.All.CampaignPassParts[part].Levels.Count)
            .Any(index => CanClaimCampaignReward(part, index));

    public static bool HasUnclaimedCampaignReward =>
        Enumerable.Range(0, MilestoneTable.All.CampaignPassParts.Count).Any(HasUnclaimedRewardInPart);

    /// <summary>The last part whose first level was won.</summary>
    public static int LatestReachedCampaignPart =>
        Math.Max(
            0,
            MilestoneTable.All.CampaignPassParts.FindLastIndex(static part =>
                AchievementManager.CampaignLevelsWon >= part.Levels[0].Level
            )
        );

    public static RewardList? ClaimCampaignReward(int part, int index)
    {
        if (!CanClaimCampaignReward(part, index))
            return null;
        // Once this is set, CanClaimCampaignReward returns false, so a second call returns null
        // and the prizes are granted once.
        ProtectedData.Set(GetCampaignClaimKey(part, index), 1);
        RewardList rewards = new();
        foreach (Prize prize in MilestoneTable.All.CampaignPassParts[part].Levels[index].Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClearedCampaignReward(index, rewards.BindingToken);
        return rewards;
    }
}
