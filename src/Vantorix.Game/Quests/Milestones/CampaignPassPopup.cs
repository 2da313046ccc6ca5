/*
 * Lets players look through the parts of the campaign pass, buy a part and claim the rewards of
 * its levels. Show labels the tabs, picks a part and calls Refresh, which redraws tabs, price and
 * list from the state kept by MilestoneRewards. Clicks on a tab, a claim or a purchase all end in
 * Refresh, so the popup holds no state of its own besides the selected part.
 */
namespace Vantorix.Game;

/// <summary>Shows the four parts of the campaign pass and the rewards for their levels.</summary>
public sealed class CampaignPassPopup : SingletonPopup<CampaignPassPopup>
{
    public HangarTab[] PartTabs = [];
    public TaskList LevelList = null!;
    public Text PassPriceText = null!;
    public GameObject BuyButton = null!;
    public GameObject BoughtLabel = null!;

    /// <summary>
    /// Counts from 0 and indexes both PartTabs and CampaignPassParts. Whoever changes it must call
    /// Refresh afterwards, or the popup keeps showing the previous part.
    /// </summary>
    int selectedPart;

    /// <summary>The store counts the parts from 1.</summary>
    string Product => "clearedcampaign" + (selectedPart + 1);

    public void Show()
    {
        for (int i = 0; i < PartTabs.Length; i++)
        {
            // The click handler needs its own copy: all handlers would share i, which equals
            // PartTabs.Length once the loop ends.
            int part = i;
            List<CampaignPassLevel> rows = MilestoneTable.All.CampaignPassParts[part].Levels;
            // Levels of 5, 10 and 15 give the label "5–15". Each part therefore needs at least one
            // level.
            PartTabs[i].Button.Get<Text>()!.Value = $"{rows[0].Level}–{rows[^1].Level}";
            PartTabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(part));
        }
        selectedPart = ChooseInitialPart();
        Refresh();
        ShowOnTop();
    }

    /// <summary>Returns the first part with a reward to claim, or else the latest one that was reached.</summary>
    int ChooseInitialPart()
    {
        for (int part = 0; part < PartTabs.Length; part++)
        {
            if (MilestoneRewards.HasUnclaimedRewardInPart(part))
                return part;
        }
        // This is 0 if the first level of no part has been won, so the result is a valid tab
        // either way.
        return MilestoneRewards.LatestReachedCampaignPart;
    }

    void ClickTab(int part)
    {
        SoundManager.PlayClick();
        selectedPart = part;
        LevelList.ScrollToTop();
        Refresh();
    }

    void Refresh()
    {
        bool isBought = MilestoneRewards.IsCampaignPartBought(selectedPart);
        for (int i = 0; i < PartTabs.Length; i++)
        {
            PartTabs[i].SetOpen(i == selectedPart);
            PartTabs[i].RedDot.SetActive(MilestoneRewards.HasUnclaimedRewardInPart(i));
        }
        BuyButton.SetActive(!isBought);
        BoughtLabel.SetActive(isBought);
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(Product));
        LevelList.ShowTasks(
            MilestoneTable.All.CampaignPassParts[selectedPart].Levels.Select((row, i) => CreateEntry(row, i, isBought))
        );
    }

    TaskEntry CreateEntry(CampaignPassLevel row, int index, bool isBought)
    {
        // Copied so that a later click claims from the part this entry was built for, even if
        // selectedPart has changed.
        int part = selectedPart;
        TaskState state = TaskState.Open;
        Action? onClick = null;
        if (MilestoneRewards.IsCampaignRewardClaimed(part, index))
        {
            state = TaskState.Claimed;
        }
        else if (MilestoneRewards.CanClaimCampaignReward(part, index))
        {
            state = TaskState.Claimable;
            onClick = () => Claim(part, index);
        }
        else if (!isBought && MilestoneRewards.IsCampaignLevelWon(part, index))
        {
            // The level is won but its part is not bought, so the entry stays Open and its button
            // leads to the purchase. If the level is not won, onClick stays null.
            onClick = ClickBuy;
        }
        return new TaskEntry(
            Localize("campaign_pass_level", row.Level),
            AchievementManager.CampaignLevelsWon,
            row.Level,
            state,
            row.Prizes,
            onClick
        )
        {
            ButtonText = state == TaskState.Open ? Localize("campaign_pass_unlock") : null,
        };
    }

    void Claim(int part, int index)
    {
        if (MilestoneRewards.ClaimCampaignReward(part, index) is not { } rewards)
            return;
        // The claim has already marked the level and granted its prizes, so both are saved before
        // the player sees them.
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    public void ClickBuy() => ProductStore.Buy(Product, _ => Refresh(), campaignPart: selectedPart);
}
