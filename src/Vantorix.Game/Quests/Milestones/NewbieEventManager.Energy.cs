/*
 * Counts the energy spent in a run of the energy event and pays the free and paid rewards of its
 * milestones. The total, the pass and the claims are stored in DecodeData under keys that contain
 * the event's name, so a new name starts with fresh values. ClaimConsumeEnergyQuest relies on
 * CanClaimEnergy, which combines all three.
 */
namespace Vantorix.Game;

// Rewards for the energy spent during the energy event.
public static partial class NewbieEventManager
{
    static string EventOfEnergy => GAMESTATE.NameOf(MiniEvent.CONSUME_ENERGY);

    static string TotalEnergyKey => SaveKeys.CONSUME_ENERGY_TOTAL_ENERGY + EventOfEnergy;

    /// <summary>
    /// The parts are joined as text, not added: index 3 ends the key in "30" for the free reward
    /// and "31" for the paid one.
    /// </summary>
    static string EnergyClaimKey(int index, bool isPaid) =>
        SaveKeys.CONSUME_ENERGY_QUEST_IS_CLAIMED + EventOfEnergy + index + (isPaid ? 1 : 0);

    public static int TotalSpendEnergy => DecodeData.Get(TotalEnergyKey);

    public static void CompleteConsumeEnergyQuest(int value) =>
        DecodeData.Set(TotalEnergyKey, TotalSpendEnergy.AddSaturated(value));

    public static bool GetIsConsumeEnergyPaid() => DecodeData.Get(SaveKeys.CONSUME_ENERGY_IS_PAID + EventOfEnergy) == 1;

    public static bool IsEnergyClaimed(int index, bool isPaid) => DecodeData.Get(EnergyClaimKey(index, isPaid)) == 1;

    /// <summary>
    /// With a milestone at 100 and 120 spent, the free reward is open at once and the paid one as
    /// soon as the pass is bought, whether or not the free one was claimed.
    /// </summary>
    public static bool CanClaimEnergy(int index, bool isPaid) =>
        TotalSpendEnergy >= MilestoneTable.All.energy[index].at
        && (!isPaid || GetIsConsumeEnergyPaid())
        && !IsEnergyClaimed(index, isPaid);

    /// <summary>
    /// Looks at free rewards only, so it can be true while a paid one is still open.
    /// </summary>
    public static bool IsEnergyDone =>
        Enumerable.Range(0, MilestoneTable.All.energy.Count).All(static index => IsEnergyClaimed(index, false));

    public static bool HasEnergyClaim =>
        Enumerable
            .Range(0, MilestoneTable.All.energy.Count)
            .Any(static index => CanClaimEnergy(index, false) || CanClaimEnergy(index, true));

    /// <summary>
    /// Claims all open rewards of a milestone: the free one, that of the pass, or both. Returns null if there are none.
    /// </summary>
    public static RewardList? ClaimConsumeEnergyQuest(int index)
    {
        RewardList rewards = new();
        foreach (bool isPaid in new[] { false, true }.Where(isPaid => CanClaimEnergy(index, isPaid)))
        {
            EnergyMilestone milestone = MilestoneTable.All.energy[index];
            // Each reward has its own key, so marking the free one leaves the check for the paid
            // one unaffected.
            DecodeData.Set(EnergyClaimKey(index, isPaid), 1);
            Prize prize = isPaid ? milestone.paid : milestone.free;
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        }
        if (rewards.Ids.Count == 0)
            return null;
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimConsumeEnergyQuest(index, rewards.BindingToken);
        return rewards;
    }
}
