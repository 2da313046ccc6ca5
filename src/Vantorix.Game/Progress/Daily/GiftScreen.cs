namespace Vantorix.Game;

/// <summary>
/// The scene that shows the last gift package. It grants nothing, because <see cref="GiftPackageGranter"/> has already
/// done so.
/// </summary>
public class GiftScreen : Component
{
    public Text TitleText = null!;
    public List<RewardCard> RewardCards = [];

    protected override void Start()
    {
        TitleText.Value = Text.Escape(GiftPackageGranter.LastTitle);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGiftCode("TitReward", BindingTokens.Create());
        RewardCards.ForEach(static card => card.Clear());
        foreach ((RewardCard card, RewardEntry reward) in RewardCards.Zip(GiftPackageGranter.LastRewards))
            card.Show(reward.Id, reward.Amount, Localize("reward_unlocked"));
    }

    public void ClickHome() => LoadingOverlay.LoadScene("Home");
}
