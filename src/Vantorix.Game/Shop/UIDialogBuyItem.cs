namespace Vantorix.Game;

/// <summary>Asks before something is bought, and offers what is missing for it.</summary>
public partial class UIDialogBuyItem : SingletonPopup<UIDialogBuyItem>
{
    public Text txtTitle = null!;
    public Text txtContent = null!;
    public Text txtValueItem = null!;
    public Text txtGold = null!;
    public Text txtBuyInapp = null!;
    public Image imgItem = null!;
    public Image iconBuy = null!;
    public Button btnBuy = null!;
    public Button btnAds = null!;
    public Button btnNo = null!;

    /// <summary>Seconds during which a free gift cannot be declined, because the player has not read it yet.</summary>
    const double MinReadingSeconds = 0.7;

    Action? yesAction;
    Action? noAction;

    /// <summary>When a free gift was offered that the player had not asked for.</summary>
    double offeredAt = double.NegativeInfinity;

    protected override void Start()
    {
        btnBuy.OnClick.Set(() => Answer(yesAction));
        btnNo.OnClick.Set(Hide);
    }

    public void Show(
        Sprite picture,
        int price,
        bool isGold,
        Action onYes,
        Action? onNo = null,
        string? words = null,
        string value = ""
    )
    {
        Ask(picture, value, words ?? Localize("txt_do_you_buy_item"), onYes, onNo);
        ShowPrice(price, isGold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL);
    }

    void Ask(Sprite picture, string value, string words, Action? onYes, Action? onNo)
    {
        yesAction = onYes;
        noAction = onNo;
        imgItem.Sprite = picture;
        txtValueItem.Value = value;
        txtContent.Value = words;
        ShowOnTop();
    }

    void ShowPrice(int price, TypeRewardAll money)
    {
        iconBuy.Sprite = Rewards.Icon(money)!;
        PlainPrice.Show(txtGold, money, price);
    }

    /// <summary>Only the first answer counts, even if there is a second tap while the popup closes.</summary>
    void Answer(Action? action)
    {
        if (!IsShowed)
            return;
        SoundManager.PlayClick();
        Hide(action);
    }

    /// <summary>
    /// The close button and the back key decline, once. A player who taps repeatedly to go back does not mean a gift
    /// that has just appeared.
    /// </summary>
    public override void Hide()
    {
        if (IsShowed && Time.UnscaledNow - offeredAt >= MinReadingSeconds)
            Answer(noAction);
    }
}
