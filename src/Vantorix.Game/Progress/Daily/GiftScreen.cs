namespace Vantorix.Game;

/// <summary>
/// The gift scene. It only shows the last award and grants nothing, so it can be opened any number of times.
/// </summary>
public class GiftScreen : Component
{
    public Text TitleText = null!;
    public List<RewardCard> RewardCards = [];

    protected override void Start()
    {
        TitleText.Value = Text.Escape(AwardGranter.LastTitle);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGiftCode("TitReward", GameUtilities.NewActionToken());
        RewardCards.ForEach(static card => card.Clear());
        IEnumerable<(RewardType Id, int Amount)> shown = AwardGranter.LastEntries.Select(static entry =>
            ((RewardType)entry.RewardId, entry.Amount)
        );
        if (AwardGranter.LastSkin > 0)
            shown = shown.Prepend(
                (RewardPopup.ShipSkinReward(AwardGranter.LastSkin / 10 + 1, AwardGranter.LastSkin % 10), 0)
            );
        foreach (((RewardType id, int amount), RewardCard card) in shown.Zip(RewardCards))
            card.Show(id, amount, Localize("txt_unlocked_ship"));
    }

    public void ClickHome() => LoadingOverlay.LoadScene("Home");
}
