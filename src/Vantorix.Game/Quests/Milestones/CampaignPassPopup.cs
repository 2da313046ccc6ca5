namespace Vantorix.Game;

/// <summary>Shows the four parts of the campaign pass and the rewards for their levels.</summary>
public sealed class CampaignPassPopup : SingletonPopup<CampaignPassPopup>
{
    public HangarTab[] PartTabs = [];
    public TaskList LevelList = null!;
    public Text PassPriceText = null!;
    public GameObject BuyButton = null!;
    public GameObject BoughtLabel = null!;

    int selectedPart;

    string Product => "clearedcampaign" + (selectedPart + 1);

    public void Show()
    {
        for (int i = 0; i < PartTabs.Length; i++)
        {
            int part = i;
            List<CampaignPassLevel> rows = MilestoneTable.All.CampaignPassParts[part].Levels;
            PartTabs[i].Button.Get<Text>()!.Value = $"{rows[0].Level}–{rows[^1].Level}";
            PartTabs[i].Button.OnClick.SetOnlyListener(() => ClickTab(part));
        }
        selectedPart = Enumerable
            .Range(0, PartTabs.Length)
            .Where(NewbieEvents.HasUnclaimedRewardInPart)
            .Append(NewbieEvents.LatestReachedCampaignPart)
            .First();
        Refresh();
        ShowOnTop();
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
        bool isPaid = NewbieEvents.IsCampaignPartBought(selectedPart);
        for (int i = 0; i < PartTabs.Length; i++)
        {
            PartTabs[i].Show(i == selectedPart);
            PartTabs[i].RedDot.SetActive(NewbieEvents.HasUnclaimedRewardInPart(i));
        }
        BuyButton.SetActive(!isPaid);
        BoughtLabel.SetActive(isPaid);
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(Product));
        LevelList.ShowTasks(
            MilestoneTable.All.CampaignPassParts[selectedPart].Levels.Select((row, i) => EntryOf(row, i, isPaid))
        );
    }

    TaskEntry EntryOf(CampaignPassLevel row, int index, bool isPaid)
    {
        int part = selectedPart;
        TaskState state =
            NewbieEvents.IsCampaignRewardClaimed(part, index) ? TaskState.Claimed
            : NewbieEvents.CanClaimCampaignReward(part, index) ? TaskState.Claimable
            : TaskState.Open;
        Action? press =
            state == TaskState.Claimable ? () => Claim(part, index)
            : !isPaid && NewbieEvents.IsCampaignLevelWon(part, index) ? ClickBuy
            : null;
        return new TaskEntry(
            Localize("campaign_pass_level", row.Level),
            AchievementManager.CampaignLevelsWon,
            row.Level,
            state,
            row.Prizes,
            press
        )
        {
            ButtonText = state == TaskState.Open ? Localize("campaign_pass_unlock") : null,
        };
    }

    void Claim(int part, int index)
    {
        if (NewbieEvents.ClaimCampaignReward(part, index) is not { } rewards)
            return;
        SaveData.Save(false);
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    public void ClickBuy() => ProductStore.Buy(Product, _ => Refresh(), extra: selectedPart);
}
