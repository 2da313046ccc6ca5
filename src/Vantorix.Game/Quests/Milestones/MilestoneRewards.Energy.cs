namespace Vantorix.Game;

// Rewards for the energy spent during the energy event. Each milestone has a free reward, and one for players who have
// bought the event's pass.
public static partial class MilestoneRewards
{
    static string EnergyEventRunName => EventRuns.GetMiniEventName(MiniEvent.Energy);

    static string SpentEnergyKey => SaveKeys.EnergyGoalSpent + EnergyEventRunName;

    /// <summary>Returns a key that ends in the index of the milestone and a digit: 0 if free, 1 for the pass.</summary>
    static string GetEnergyClaimKey(int index, bool isPassReward) =>
        $"{SaveKeys.EnergyGoalClaimed}{EnergyEventRunName}{index}{(isPassReward ? 1 : 0)}";

    public static int SpentEnergy => ProtectedData.Get(SpentEnergyKey);

    public static void CountSpentEnergy(int amount) =>
        ProtectedData.Set(SpentEnergyKey, SpentEnergy.AddSaturated(amount));

    public static bool IsEnergyPassBought() =>
        ProtectedData.Get(SaveKeys.EnergyGoalPassBought + EnergyEventRunName) == 1;

    public static bool IsEnergyRewardClaimed(int index, bool isPassReward) =>
        ProtectedData.Get(GetEnergyClaimKey(index, isPassReward)) == 1;

    static bool CanClaimEnergyReward(int index, bool isPassReward) =>
        SpentEnergy >= MilestoneTable.All.EnergyMilestones[index].SpentEnergy
        && (!isPassReward || IsEnergyPassBought())
        && !IsEnergyRewardClaimed(index, isPassReward);

    /// <summary>Returns whether <see cref="ClaimEnergyRewards"/> has anything to pay for this milestone.</summary>
    public static bool CanClaimEnergyRewards(int index) =>
        CanClaimEnergyReward(index, isPassReward: false) || CanClaimEnergyReward(index, isPassReward: true);

    public static bool HasUnclaimedEnergyReward =>
        Enumerable.Range(0, MilestoneTable.All.EnergyMilestones.Count).Any(CanClaimEnergyRewards);

    public static bool HasClaimedAllFreeEnergyRewards =>
        Enumerable
            .Range(0, MilestoneTable.All.EnergyMilestones.Count)
            .All(static index => IsEnergyRewardClaimed(index, isPassReward: false));

    /// <summary>
    /// Claims all open rewards of a milestone: the free one, that of the pass, or both. Returns null if there are none.
    /// </summary>
    public static RewardList? ClaimEnergyRewards(int index)
    {
        RewardList rewards = new();
        EnergyMilestone milestone = MilestoneTable.All.EnergyMilestones[index];
        Claim(milestone.FreePrize, isPassReward: false);
        Claim(milestone.PassPrize, isPassReward: true);
        if (rewards.Ids.Count == 0)
            return null;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEnergySpendingReward(index, rewards.BindingToken);
        return rewards;

        void Claim(Prize prize, bool isPassReward)
        {
            if (!CanClaimEnergyReward(index, isPassReward))
                return;
            ProtectedData.Set(GetEnergyClaimKey(index, isPassReward), 1);
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        }
    }
}
