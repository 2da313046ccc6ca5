/*
 * Offers four prize tiers that open as the number of mutual follows grows. ShowTiers turns each
 * tier into a list entry with a state, and only a claimable entry gets an action, which leads to
 * Claim. The popup holds no claim state itself: a saved flag per tier and the current friend count
 * decide it, so the list is rebuilt after a claim.
 */
namespace Vantorix.Game;

/// <summary>Rewards for having 1, 3, 10 and 20 friends who follow the player back. Each can be claimed once.</summary>
public sealed class FriendRewardPopup : SingletonPopup<FriendRewardPopup>
{
    /// <param name="RequiredFriends">The number of friends that the player needs.</param>
    sealed record Tier(int Number, int RequiredFriends, Prize[] Prizes)
    {
        /// <summary>
        /// Names the saved flag, for example GoldInvite2 for the second tier. With another Number,
        /// a tier would lose track of claims that are already saved.
        /// </summary>
        public string Key => "GoldInvite" + Number;
        public bool IsClaimed => SaveData.GetInt(Key) != 0;
        public bool CanClaim => !IsClaimed && FriendCount >= RequiredFriends;
    }

    static readonly Tier[] Tiers =
    [
        new(Number: 1, RequiredFriends: 1, [new(RewardType.Gold, 1000)]),
        new(
            Number: 2,
            RequiredFriends: 3,
            [new(RewardType.Gold, 3000), new(RewardType.Crystal, 2), new(RewardType.NormalChest, 1)]
        ),
        new(
            Number: 3,
            RequiredFriends: 10,
            [new(RewardType.Gold, 10000), new(RewardType.Crystal, 10), new(RewardType.NormalChest, 2)]
        ),
        new(
            Number: 4,
            RequiredFriends: 20,
            [new(RewardType.Gold, 30000), new(RewardType.Crystal, 20), new(RewardType.EpicChest, 1)]
        ),
    ];

    public TaskList TierList = null!;
    public GameObject InvitationRedDot = null!;

    static int FriendCount => SocialConnection.Instance.MutualFollowCount;

    /// <summary>
    /// HasInstance is tested first because CanClaim can read the friend count through
    /// SocialConnection.Instance.
    /// </summary>
    public static bool HasClaimableReward =>
        SocialConnection.HasInstance && Array.Exists(Tiers, static tier => tier.CanClaim);

    public void Show()
    {
        InvitationRedDot.SetActive(Invitation.ToGame.ClaimableCount > 0);
        ShowTiers();
        ShowOnTop();
    }

    void ShowTiers() =>
        TierList.ShowTasks(
            Tiers.Select(tier =>
            {
                TaskState state = GetState(tier);
                return new TaskEntry(
                    Localize("friends_rewards_tier", tier.RequiredFriends),
                    FriendCount,
                    tier.RequiredFriends,
                    state,
                    tier.Prizes,
                    state == TaskState.Claimable ? () => Claim(tier) : null
                );
            }),
            isSorted: false
        );

    static TaskState GetState(Tier tier)
    {
        // Comes first because CanClaim is false both for a claimed tier and for too few friends.
        // With 3 friends and tier 1 claimed, the states are Claimed, Claimable, Open and Open.
        if (tier.IsClaimed)
            return TaskState.Claimed;
        return tier.CanClaim ? TaskState.Claimable : TaskState.Open;
    }

    /// <summary>Grants the reward and marks it as claimed in one save.</summary>
    void Claim(Tier tier)
    {
        // Checked again because the action was created when the list was built: a second click on
        // an old entry finds the flag set and grants nothing.
        if (!tier.CanClaim)
            return;
        RewardList rewards = new();
        foreach (Prize prize in tier.Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.InviteFriends);
        SaveData.SetInt(tier.Key, 1);
        SaveData.Save();
        // The log gets a number that starts at 0, so tier 4 is passed as 3.
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFriendReward(tier.Number - 1, rewards.BindingToken);
        AnalyticsManager.Instance.ReportFriendReward(tier.RequiredFriends);
        ShowTiers();
        SocialConnection.Instance.FriendActivity.Raise();
        RewardPopup.Instance.Show(rewards);
    }

    /// <summary>Opens the invitation screen, and returns here afterwards.</summary>
    public void ClickInvite()
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ReportMenuOpened(MenuFeature.Invitation);
        // Returning runs Show again, which reads the red dot and the friend count afresh.
        HideUntilReturn(static () => InviteFriendsPopup.Show(Invitation.ToGame), static () => Instance.Show());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
