/*
 * Lists the energy milestones with a free reward and a pass reward each, and handles claiming them
 * and buying the pass. Show sets the price once, while UpdateUI rebuilds the rest from
 * NewbieEventManager when the popup opens and after a claim or purchase. Update keeps the
 * remaining time current.
 */
namespace Vantorix.Game;

/// <summary>Shows the energy event and its rewards for the energy spent.</summary>
public sealed class UIConsumeEnergy : SingletonPopup<UIConsumeEnergy>
{
    const string Product = "consumeenergy999";

    public Text txtTime = null!;
    public Text txtGathered = null!;
    public Text txtCostPaid = null!;
    public TaskList list = null!;
    public GameObject clickPaid = null!;
    public GameObject paidDone = null!;

    public void Show()
    {
        PlainPrice.Show(txtCostPaid, InAppManager.GetProduct(Product));
        UpdateUI();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = MiniEvents.TimeLeftText(MiniEvent.CONSUME_ENERGY);
        // Assigns the text only when it differs, since Update runs each frame.
        if (txtTime.Value != time)
            txtTime.Value = time;
    }

    void UpdateUI()
    {
        bool isPaid = NewbieEventManager.GetIsConsumeEnergyPaid();
        clickPaid.SetActive(!isPaid);
        paidDone.SetActive(isPaid);
        txtGathered.Value = Number(NewbieEventManager.TotalSpendEnergy);
        list.Fill(MilestoneTable.All.energy.Select((milestone, i) => Entry(milestone, i, isPaid)));
    }

    TaskEntry Entry(EnergyMilestone milestone, int index, bool isPaid)
    {
        // One claimable reward of the two, free (false) or pass (true), is enough to make the row
        // claimable.
        bool canClaim =
            NewbieEventManager.CanClaimEnergy(index, false) || NewbieEventManager.CanClaimEnergy(index, true);
        bool isFreeClaimed = NewbieEventManager.IsEnergyClaimed(index, false);
        // The claimable case must come first: if the free reward was taken before the pass was
        // bought, the row goes back from Done to Reached for the pass reward.
        TaskState state =
            canClaim ? TaskState.Reached
            : isFreeClaimed ? TaskState.Done
            : TaskState.Open;
        // If only the reward of the pass is left to claim, the free one is no longer shown.
        List<Prize> prizes = isFreeClaimed && canClaim ? [] : [milestone.free];
        if (isPaid)
            prizes.Add(milestone.paid);
        // The pass reward appears once: among the prizes after the purchase, as PassPrize before
        // it.
        return new TaskEntry(
            Localize("energy_milestone", milestone.at),
            NewbieEventManager.TotalSpendEnergy,
            milestone.at,
            state,
            prizes,
            canClaim ? () => Claim(index) : null
        )
        {
            PassPrize = isPaid ? null : milestone.paid,
        };
    }

    void Claim(int index)
    {
        // Null means that no reward was granted, so the player gets a message and nothing is
        // saved.
        if (NewbieEventManager.ClaimConsumeEnergyQuest(index) is not { } rewards)
        {
            ToastManager.instance.Show(Localize("event_over"));
            return;
        }
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        UpdateUI();
    }

    public void ClickPaid() =>
        MiniEvents.SellIfRunning(MiniEvent.CONSUME_ENERGY, this, () => InAppManager.Buy(Product, _ => UpdateUI()));
}
