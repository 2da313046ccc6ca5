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
        string time = MiniEvents.GetTimeLeftText(MiniEvent.ConsumeEnergy);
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
        bool canClaim =
            MilestoneRewards.CanClaimEnergyReward(index, isPaid: false)
            || MilestoneRewards.CanClaimEnergyReward(index, isPaid: true);
        bool isFreeClaimed = MilestoneRewards.IsEnergyRewardClaimed(index, isPaid: false);
        TaskState state = TaskState.Open;
        if (canClaim)
            state = TaskState.Claimable;
        else if (isFreeClaimed)
            state = TaskState.Claimed;
        // If only the reward of the pass is left to claim, the free one is no longer shown.
        bool isOnlyPassPrizeLeft = isFreeClaimed && canClaim;
        List<Prize> prizes = isOnlyPassPrizeLeft ? [] : [milestone.FreePrize];
        if (isPassBought)
            prizes.Add(milestone.PassPrize);
        return new TaskEntry(
            Localize("energy_milestone", milestone.SpentEnergy),
            MilestoneRewards.SpentEnergy,
            milestone.SpentEnergy,
            state,
            prizes,
            canClaim ? () => Claim(index) : null
        )
        {
            PassPrize = isPassBought ? null : milestone.PassPrize,
        };
    }

    void Claim(int index)
    {
        if (MilestoneRewards.ClaimEnergyRewards(index) is not { } rewards)
        {
            ToastManager.Instance.Show(Localize("event_over"));
            return;
        }
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    public void ClickBuyPass() =>
        MiniEvents.SellIfRunning(MiniEvent.ConsumeEnergy, this, () => ProductStore.Buy(PassProduct, _ => Refresh()));
}
