/*
 * Shows the invite-a-friend rewards as a task list and pays them out. Show rebuilds the rows from
 * two sources, the friend count held by SocketManager and one saved flag for each tier, so the
 * popup keeps no progress of its own. A row whose tier is reached carries a call to Claim, which
 * grants the prizes, saves, fills the list again and raises eventFriends.
 */
namespace Vantorix.Game;

/// <summary>Rewards for having 1, 3, 10 and 20 friends who follow the player back. Each can be claimed once.</summary>
public sealed class UILoginReward : SingletonPopup<UILoginReward>
{
    sealed record Tier(int Number, int Friends, Prize[] Prizes)
    {
        /// <summary>
        /// The key is part of the saved data: tier 3 is stored under "GoldInvite3". With a
        /// different number or prefix, a claimed reward would count as open again.
        /// </summary>
        public string Key => "GoldInvite" + Number;
        public bool IsTaken => MGEncryptedData.GetInt(Key) != 0;
    }

    static readonly Tier[] Tiers =
    [
        new(1, 1, [new(TypeRewardAll.GOLD, 1000)]),
        new(2, 3, [new(TypeRewardAll.GOLD, 3000), new(TypeRewardAll.CRYSTAL, 2), new(TypeRewardAll.NORMAL_CHEST, 1)]),
        new(
            3,
            10,
            [new(TypeRewardAll.GOLD, 10000), new(TypeRewardAll.CRYSTAL, 10), new(TypeRewardAll.NORMAL_CHEST, 2)]
        ),
        new(4, 20, [new(TypeRewardAll.GOLD, 30000), new(TypeRewardAll.CRYSTAL, 20), new(TypeRewardAll.EPIC_CHEST, 1)]),
    ];

    public TaskList list = null!;
    public GameObject invitationNotice = null!;

    /// <summary>
    /// Read afresh on each use and needs a SocketManager instance, which is why HasNews tests
    /// hasInstance first.
    /// </summary>
    static int Friends => SocketManager.Instance.countFriend;

    /// <summary>Whether a reward can be claimed.</summary>
    public static bool HasNews =>
        SocketManager.hasInstance && Array.Exists(Tiers, static tier => !tier.IsTaken && Friends >= tier.Friends);

    public void Show()
    {
        invitationNotice.SetActive(Invitation.ToGame.ClaimableCount > 0);
        CheckFriendReward();
        ShowOnTop();
    }

    void CheckFriendReward() =>
        list.Fill(
            Tiers.Select(tier =>
            {
                // With 5 friends and nothing claimed, tiers 1 and 2 are Reached and get a claim
                // action, while tiers 3 and 4 stay Open and get null.
                TaskState state = StateOf(tier);
                return new TaskEntry(
                    Localize("friends_tier", tier.Friends),
                    Friends,
                    tier.Friends,
                    state,
                    tier.Prizes,
                    state == TaskState.Reached ? () => Claim(tier) : null
                );
            }),
            isSorted: false
        );

    static TaskState StateOf(Tier tier)
    {
        // Tested before the count, so a claimed tier stays Done even if the player later has fewer
        // friends.
        if (tier.IsTaken)
            return TaskState.Done;
        return Friends >= tier.Friends ? TaskState.Reached : TaskState.Open;
    }

    /// <summary>Grants the reward and marks it as claimed in one save.</summary>
    void Claim(Tier tier)
    {
        // Checked again because the row was built earlier: a second call for the same tier finds
        // the flag set and grants nothing.
        if (tier.IsTaken || Friends < tier.Friends)
            return;
        RewardList rewards = new();
        foreach (Prize prize in tier.Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.InviteFriends);
        MGEncryptedData.SetInt(tier.Key, 1);
        MGEncryptedData.Save(false);
        // The profile update counts tiers from 0, so tier 1 is passed as 0.
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimInviteFriend(tier.Number - 1, rewards.BindingToken);
        AnalyticsManager.Instance.FriendClaim(tier.Friends);
        CheckFriendReward();
        SocketManager.Instance.eventFriends.Raise();
        UIRewardAll.instance.Show(rewards);
    }

    /// <summary>Opens the invitation screen, and returns here afterwards.</summary>
    public void ClickInvite()
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.SubMenuAction(MenuPlace.Invitation);
        // Returning runs Show again, which rebuilds the rows and the invitation notice with the
        // current values.
        HideUntilReturn(static () => InviteFriends.Show(false, null), static () => Instance.Show());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
