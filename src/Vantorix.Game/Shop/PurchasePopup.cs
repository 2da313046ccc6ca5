namespace Vantorix.Game;

/// <summary>
/// Asks the player before something is bought for gold or crystals. If the player cannot afford it, the same popup
/// offers what is missing. A player who declines that may be offered some gold or a crystal as a free gift.
/// </summary>
public partial class PurchasePopup : SingletonPopup<PurchasePopup>
{
    /// <summary>Seconds during which a free gift cannot be declined, because the player has not read it yet.</summary>
    const double MinReadingSeconds = 0.7;

    public Text TitleText = null!;
    public Text QuestionText = null!;
    public Text AmountText = null!;
    public Text PriceText = null!;
    public Text StorePriceText = null!;
    public Image ItemImage = null!;
    public Image PriceIcon = null!;
    public Button BuyButton = null!;
    public Button FreeRewardButton = null!;
    public Button DeclineButton = null!;

    Action? onAccepted;
    Action? onDeclined;

    /// <summary>When the popup last appeared by itself with a free gift; see <see cref="OfferFreeReward"/>.</summary>
    double freeGiftOfferTime = double.NegativeInfinity;

    protected override void Start()
    {
        BuyButton.Clicked.SetOnlyListener(() => Answer(onAccepted));
        DeclineButton.Clicked.SetOnlyListener(Decline);
    }

    /// <summary>Asks whether to buy something.</summary>
    /// <param name="isGold">Whether the price is in gold instead of crystals.</param>
    /// <param name="question">The question. Null for the usual one.</param>
    /// <param name="amountText">The amount that is sold, as a text. Empty for a single thing.</param>
    public void Show(
        Sprite picture,
        int price,
        bool isGold,
        Action onYes,
        Action? onNo = null,
        string? question = null,
        string amountText = ""
    )
    {
        Ask(picture, amountText, question ?? Localize("txt_do_you_buy_item"), onYes, onNo);
        ShowPrice(price, isGold ? RewardType.Gold : RewardType.Crystal);
    }

    void Ask(Sprite picture, string amountText, string question, Action? onYes, Action? onNo)
    {
        onAccepted = onYes;
        onDeclined = onNo;
        ItemImage.Sprite = picture;
        AmountText.Value = amountText;
        QuestionText.Value = question;
        ShowOnTop();
    }

    void ShowPrice(int price, RewardType currency)
    {
        PriceIcon.Sprite = Rewards.FindIcon(currency)!;
        PlainPrice.Show(PriceText, currency, price);
    }

    /// <summary>Only the first answer counts, even if there is a second tap while the popup closes.</summary>
    void Answer(Action? action)
    {
        if (!IsShown)
            return;
        SoundManager.PlayClick();
        Hide(action);
    }

    /// <summary>The close button and the back key call this.</summary>
    public override void Hide() => Decline();

    /// <summary>
    /// Declines the offer and closes the popup. Does nothing if a free gift has only just appeared, because a player
    /// who taps or presses a key repeatedly does not mean that.
    /// </summary>
    void Decline()
    {
        if (IsShown && Time.UnscaledNow - freeGiftOfferTime >= MinReadingSeconds)
            Answer(onDeclined);
    }
}
