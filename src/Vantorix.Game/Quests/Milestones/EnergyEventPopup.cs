/*
 * Shows the progress of the energy event and lets players claim milestones or buy the pass. Show
 * sets the price once, then Refresh rebuilds everything that depends on spent energy, claims and
 * the pass. Claims and purchases come back to Refresh, while Update only keeps the countdown
 * current. MilestoneRewards decides what can be claimed, and this class turns that into entries.
 */
namespace Vantorix.Game;

/// <summary>Shows the energy event and its rewards for the energy spent.</summary>
public sealed class EnergyEventPopup : SingletonPopup<EnergyEventPopup>
{
    const string PassProduct = "consumeenergy999";

    public Text TimeLeftText = null!;
    public Text SpentEnergyText = null!;
    public Text PassPriceText = null!;
    public TaskList MilestoneList = null!;
    public GameObject BuyPassButton = null!;
    public GameObject PassBoughtLabel = null!;

    public void Show()
    {
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassProduct));
        Refresh();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = MiniEvents.GetTimeLeftText(MiniEvent.Energy);
        // Update runs repeatedly, so the text is assigned only when it differs.
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
    }

    void Refresh()
    {
        bool isPassBought = MilestoneRewards.IsEnergyPassBought();
        BuyPassButton.SetActive(!isPassBought);
        PassBoughtLabel.SetActive(isPassBought);
        SpentEnergyText.Value = FormatNumber(MilestoneRewards.SpentEnergy);
        MilestoneList.ShowTasks(
            MilestoneTable.All.EnergyMilestones.Select((milestone, i) => CreateEntry(milestone, i, isPassBought))
        );
    }

    TaskEntry CreateEntry(EnergyMilestone milestone, int index, bool isPassBought)
    {
        TaskState state = GetState(index);
        return new TaskEntry(
            Localize("event_energy_milestone", milestone.SpentEnergy),
            MilestoneRewards.SpentEnergy,
            milestone.SpentEnergy,
            state,
            ListPrizes(milestone, index, isPassBought),
            state == TaskState.Claimable ? () => Claim(index) : null
        )
        {
            // Players without the pass see what it would add, with a lock.
            PassPrize = isPassBought ? null : milestone.PassPrize,
        };
    }

    /// <summary>Returns <see cref="TaskState.Claimed"/> also if a pass would still bring another reward.</summary>
    static TaskState GetState(int index)
    {
        // This check comes first because a claimed free reward does not rule out an open pass
        // reward. Example: a milestone is Claimed after its free reward, turns Claimable when the
        // pass is bought, and is Claimed again after the second claim.
        if (MilestoneRewards.CanClaimEnergyRewards(index))
            return TaskState.Claimable;
        bool isFreeClaimed = MilestoneRewards.IsEnergyRewardClaimed(index, isPassReward: false);
        return isFreeClaimed ? TaskState.Claimed : TaskState.Open;
    }

    /// <summary>
    /// Lists what a claim would pay now, or the full set if nothing is open. With the pass, a
    /// milestone shows both prizes before any claim, only the pass prize if the free one was taken
    /// earlier, and both again once all is claimed.
    /// </summary>
    static List<Prize> ListPrizes(EnergyMilestone milestone, int index, bool isPassBought)
    {
        List<Prize> prizes = [];
        // Players who buy the pass later can still claim its reward, but no longer the free one.
        bool isOnlyPassPrizeLeft =
            MilestoneRewards.IsEnergyRewardClaimed(index, isPassReward: false)
            && MilestoneRewards.CanClaimEnergyRewards(index);
        if (!isOnlyPassPrizeLeft)
            prizes.Add(milestone.FreePrize);
        if (isPassBought)
            prizes.Add(milestone.PassPrize);
        return prizes;
    }

    void Claim(int index)
    {
        // Null means that nothing was open any more at the time of the click, although the entry
        // was Claimable when it was built. Nothing was granted then, so there is nothing to save.
        if (MilestoneRewards.ClaimEnergyRewards(index) is not { } rewards)
        {
            ToastManager.Instance.Show(Localize("event_over"));
            return;
        }
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    /// <summary>
    /// The purchase is passed as an action, so that SellIfRunning controls whether it starts.
    /// Refresh then swaps the buy button for the label and adds the pass prizes.
    /// </summary>
    public void ClickBuyPass() =>
        MiniEvents.SellIfRunning(MiniEvent.Energy, this, () => ProductStore.Buy(PassProduct, _ => Refresh()));
}
