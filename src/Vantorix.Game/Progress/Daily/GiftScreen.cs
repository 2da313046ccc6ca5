namespace Vantorix.Game;

/// <summary>
/// The scene that shows the player an award, such as that of a gift code. It grants nothing, because <see
/// cref="GiftPackageGranter"/> has already done so.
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
        List<(RewardType Id, int Amount)> rewards = [];
        if (GiftPackageGranter.LastSkin > 0)
        {
            // A skin has no amount, so its card says that it is unlocked.
            (int ship, int skin) = GiftPackageGranter.SplitSkinId(GiftPackageGranter.LastSkin);
            rewards.Add((NumberedRewards.FindShipSkin(ship, skin), 0));
        }
        foreach (GiftScreenEntry entry in GiftPackageGranter.LastEntries)
            rewards.Add(((RewardType)entry.RewardId, entry.Amount));
        for (int i = 0; i < Math.Min(rewards.Count, RewardCards.Count); i++)
            RewardCards[i].Show(rewards[i].Id, rewards[i].Amount, Localize("txt_unlocked_ship"));
    }

    public void ClickHome() => LoadingOverlay.LoadScene("Home");
}
