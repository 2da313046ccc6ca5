namespace Vantorix.Game;

/// <summary>A prize for a good place in today's races.</summary>
public sealed class SurvivalAwardCell : Component
{
    public Image icon = null!;
    public Image back = null!;
    public Text amount = null!;
    public Text place = null!;
    public GameObject dot = null!;
    public GameObject taken = null!;

    /// <summary>Shows that the first place also brings a gift box, during the holiday event.</summary>
    public GameObject giftBox = null!;

    public void Show(SurvivalAward award, Action<SurvivalAward> claim)
    {
        bool isDue = award is { IsReached: true, IsTaken: false };
        icon.Sprite = Rewards.Icon(award.Prize);
        TooltipTarget.Attach(GameObject, award.Prize);
        amount.Value = Number(award.Amount);
        place.Value = award.Place == 1 ? Localize("survival_first") : Localize("survival_top", award.Place);
        dot.SetActive(isDue);
        taken.SetActive(award.IsTaken);
        giftBox.SetActive(award.Place == 1 && GiftBoxes.IsRunning);
        back.Sprite = Sprite.Load(isDue ? "ui/panel-card-selected" : "ui/panel-card");
        GameObject.Get<Button>()!.OnClick.Set(() => claim(award));
    }
}
