namespace Vantorix.Game;

// Rewards for the energy spent during the energy event.
public static partial class MilestoneRewards
{
    static string EnergyEventRunName => EventRuns.GetMiniEventName(MiniEvent.ConsumeEnergy);

    static string SpentEnergyKey => SaveKeys.EnergyGoalSpent + EnergyEventRunName;

    static string GetEnergyClaimKey(int index, bool isPaid) =>
        SaveKeys.EnergyGoalClaimed + EnergyEventRunName + index + (isPaid ? 1 : 0);

    public static int SpentEnergy => ProtectedData.Get(SpentEnergyKey);

    public static void CountSpentEnergy(int amount) =>
        ProtectedData.Set(SpentEnergyKey, SpentEnergy.AddSaturated(amount));

    public static bool IsEnergyPassBought() =>
        ProtectedData.Get(SaveKeys.EnergyGoalPassBought + EnergyEventRunName) == 1;

    public static bool IsEnergyRewardClaimed(int index, bool isPaid) =>
        ProtectedData.Get(GetEnergyClaimKey(index, isPaid)) == 1;

    public static bool CanClaimEnergyReward(int index, bool isPaid) =>
        SpentEnergy >= MilestoneTable.All.EnergyMilestones[index].SpentEnergy
        && (!isPaid || IsEnergyPassBought())
        && !IsEnergyRewardClaimed(index, isPaid);

    public static bool HasClaimedFreeEnergyRewards =>
        Enumerable
            .Range(0, MilestoneTable.All.EnergyMilestones.Count)
            .All(static index => IsEnergyRewardClaimed(index, isPaid: false));

    public static bool HasUnclaimedEnergyReward =>
        Enumerable
            .Range(0, MilestoneTable.All.EnergyMilestones.Count)
            .Any(static index =>
                CanClaimEnergyReward(index, isPaid: false) || CanClaimEnergyReward(index, isPaid: true)
            );

    /// <summary>
    /// Claims all open rewards of a milestone: the free one, that of the pass, or both. Returns null if there are none.
    /// </summary>
    public static RewardList? ClaimEnergyRewards(int index)
    {
        RewardList rewards = new();
        EnergyMilestone milestone = MilestoneTable.All.EnergyMilestones[index];
        Claim(milestone.FreePrize, isPaid: false);
        Claim(milestone.PassPrize, isPaid: true);
        if (rewards.Ids.Count == 0)
            return null;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEnergySpendingReward(index, rewards.BindingToken);
        return rewards;

        void Claim(Prize prize, bool isPaid)
        {
            if (!CanClaimEnergyReward(index, isPaid))
                return;
            ProtectedData.Set(GetEnergyClaimKey(index, isPaid), 1);
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        }
    }
}
