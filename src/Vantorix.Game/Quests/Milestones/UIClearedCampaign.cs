/*
 * Fills the campaign pass popup from the milestone table and passes claims and purchases on to
 * NewbieEventManager and InAppManager. Show labels the tabs, picks the part to open and calls
 * UpdateUI, which redraws tabs, price and rows. The shared state is currentTab: it selects the
 * rows, the paid flag and the product, so UpdateUI must follow a change to it.
 */
namespace Vantorix.Game;

/// <summary>Shows the four parts of the campaign pass and the rewards for their levels.</summary>
public sealed class UIClearedCampaign : SingletonPopup<UIClearedCampaign>
{
    public HangarTab[] tabButtons = [];
    public TaskList list = null!;
    public Text buyButtonText = null!;
    public GameObject buyButton = null!;
    public GameObject bought = null!;

    int currentTab;

    /// <summary>
    /// Parts count from 0 in the code but from 1 in the product name: currentTab 0 gives
    /// "clearedcampaign1".
    /// </summary>
    string Product => "clearedcampaign" + (currentTab + 1);

    public void Show()
    {
        for (int i = 0; i < tabButtons.Length; i++)
        {
            int part = i;
            List<ClearedLevel> rows = MilestoneTable.All.campaign[part].rows;
            tabButtons[i].button.Get<Text>()!.Value = $"{rows[0].level}–{rows[^1].level}";
            tabButtons[i].button.OnClick.Set(() => ClickTab(part));
        }
        // Opens the first part with a reward to claim: with claims in parts 1 and 3, it is part 1.
        // The appended latest part is the fallback and keeps First from throwing when no part has
        // a claim.
        currentTab = Enumerable
            .Range(0, tabButtons.Length)
            .Where(NewbieEventManager.HasClearedClaim)
            .Append(NewbieEventManager.LatestClearedPart)
            .First();
        UpdateUI();
        ShowOnTop();
    }

    void ClickTab(int part)
    {
        SoundManager.PlayClick();
        currentTab = part;
        list.ScrollToTop();
        UpdateUI();
    }

    void UpdateUI()
    {
        bool isPaid = NewbieEventManager.GetIsClearedCampaignTabPaid(currentTab);
        for (int i = 0; i < tabButtons.Length; i++)
        {
            tabButtons[i].Show(i == currentTab);
            tabButtons[i].notice.SetActive(NewbieEventManager.HasClearedClaim(i));
        }
        buyButton.SetActive(!isPaid);
        bought.SetActive(isPaid);
        PlainPrice.Show(buyButtonText, InAppManager.GetProduct(Product));
        list.Fill(MilestoneTable.All.campaign[currentTab].rows.Select((row, i) => Entry(row, i, isPaid)));
    }

    TaskEntry Entry(ClearedLevel row, int index, bool isPaid)
    {
        int part = currentTab;
        TaskState state =
            NewbieEventManager.IsClearedClaimed(part, index) ? TaskState.Done
            : NewbieEventManager.CanClaimCleared(part, index) ? TaskState.Reached
            : TaskState.Open;
        // A reached row claims its reward. Otherwise a cleared level in an unpaid part leads to
        // the purchase, and the remaining rows get no action.
        Action? press =
            state == TaskState.Reached ? () => Claim(part, index)
            : !isPaid && NewbieEventManager.IsCleared(part, index) ? ClickPay
            : null;
        return new TaskEntry(
            Localize("campaign_pass_level", row.level),
            AchievementManager.levelPassCampaignMode,
            row.level,
            state,
            row.prizes,
            press
        )
        {
            ButtonText = state == TaskState.Open ? Localize("campaign_pass_unlock") : null,
        };
    }

    void Claim(int part, int index)
    {
        // On null nothing is saved, shown or redrawn.
        if (NewbieEventManager.ClaimClearedCampaignQuest(part, index) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        UpdateUI();
    }

    public void ClickPay() => InAppManager.Buy(Product, _ => UpdateUI(), extra: currentTab);
}
