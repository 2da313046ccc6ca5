/*
 * Fills one award card from a SurvivalAward and hands clicks back through the claim callback, so
 * the card itself pays nothing and must be shown again to reflect a claim.
 */
namespace Vantorix.Game;

/// <summary>A prize for a good place in today's races.</summary>
public sealed class SurvivalAwardCard : Component
{
    public Image Icon = null!;
    public Image Background = null!;
    public Text AmountText = null!;
    public Text PlaceText = null!;
    public GameObject RedDot = null!;
    public GameObject ClaimedMark = null!;

    /// <summary>Shows that the first place also brings a gift box, during the holiday event.</summary>
    public GameObject GiftBoxIcon = null!;

    public void Show(SurvivalAward award, Action<SurvivalAward> claim)
    {
        // A lower place is better: a best place of 7 makes the unclaimed awards for 15 and 7 due,
        // but not the one for 3.
        bool isDue = award is { IsReached: true, IsClaimed: false };
        Icon.Sprite = Rewards.FindIcon(award.Reward);
        TooltipTarget.Attach(GameObject, award.Reward);
        AmountText.Value = FormatNumber(award.Amount);
        PlaceText.Value =
            award.WorstPlace == 1 ? Localize("survival_first") : Localize("survival_top", award.WorstPlace);
        RedDot.SetActive(isDue);
        ClaimedMark.SetActive(award.IsClaimed);
        GiftBoxIcon.SetActive(award.WorstPlace == 1 && GiftBoxes.IsRunning);
        Background.Sprite = Sprite.Load(isDue ? "ui/panel-card-selected" : "ui/panel-card");
        // Replaces the earlier listener, since the same card is filled again after each claim.
        GameObject.Get<Button>()!.Clicked.SetOnlyListener(() => claim(award));
    }
}
