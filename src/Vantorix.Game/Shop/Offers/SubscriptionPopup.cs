/*
 * Sells subscriptions in one popup that can page through them. Show stores the kind and the
 * callback before it opens the popup, then Start wires the buttons and fills the view. The arrows
 * change kind and call ShowSubscription again, so the view, the purchase and the count made at
 * closing follow that one field. The close button and a successful purchase both end in Hide,
 * which counts the showing and hands the callback on.
 */
namespace Vantorix.Game;

/// <summary>
/// Offers a subscription and shows its goods: at once, per day and in total. The arrows lead to the other
/// subscriptions.
/// </summary>
public sealed class SubscriptionPopup : SingletonPopup<SubscriptionPopup>
{
    public Text TitleText = null!;
    public Text DescriptionText = null!;
    public Text DurationText = null!;
    public Text PriceText = null!;
    public Text InitialGoodsLabel = null!;
    public Text DailyGoodsLabel = null!;
    public Text TotalGoodsLabel = null!;
    public Text BenefitsText = null!;
    public UIRect BenefitsBox = null!;
    public GameObject ActiveLabel = null!;
    public GoodsView InitialGoods = null!;
    public GoodsView DailyGoods = null!;
    public GoodsView TotalGoods = null!;
    public Button BuyButton = null!;
    public Button NextButton = null!;
    public Button BackButton = null!;
    public Button CloseButton = null!;

    /// <summary>
    /// Stays a key of Subscriptions.Products: Show turns Nothing away, and SwitchSubscription wraps
    /// within the valid values.
    /// </summary>
    SubscriptionKind kind;
    Action? onClosed;

    public static void Show(SubscriptionKind kind, Action? onClosed = null)
    {
        // With nothing to offer, the callback still runs, so a caller that continues in it does
        // not get stuck.
        if (kind == SubscriptionKind.Nothing)
        {
            onClosed?.Invoke();
            return;
        }
        SubscriptionPopup popup = Instance;
        popup.kind = kind;
        popup.onClosed = onClosed;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        // Reports just the subscription that the popup opens with. Paging with the arrows goes
        // through SwitchSubscription, which reports nothing.
        AnalyticsManager.Instance.Purchases.ReportShopOffer("Subscription", Subscriptions.Products[kind]);
        NextButton.Clicked.SetOnlyListener(() => SwitchSubscription(step: 1));
        BackButton.Clicked.SetOnlyListener(() => SwitchSubscription(step: -1));
        // The handler reads kind at the moment of the click, so it buys the subscription that the
        // arrows have led to. The result can arrive after the popup is gone, hence the Exists
        // check before Hide.
        BuyButton.Clicked.SetOnlyListener(() =>
            ProductStore.Buy(
                Subscriptions.Products[kind],
                result =>
                {
                    if (result.Success && this.Exists())
                        Hide();
                }
            )
        );
        ShowSubscription();
    }

    /// <param name="step">1 for the next subscription, -1 for the previous one.</param>
    void SwitchSubscription(int step)
    {
        SoundManager.PlayClick();
        // Adding count keeps the dividend from going negative, because % in C# keeps the sign.
        // With 3 subscriptions, going back from kind 1 gives (0 - 1 + 3) % 3 = 2, which is kind 3;
        // going on from kind 3 gives (2 + 1 + 3) % 3 = 0, which is kind 1.
        int count = Subscriptions.Products.Count;
        // The values of the subscriptions start with 1.
        int index = ((int)kind - 1 + step + count) % count;
        kind = (SubscriptionKind)(index + 1);
        ShowSubscription();
    }

    void ShowSubscription()
    {
        Product product = ProductCatalog.Find(Subscriptions.Products[kind])!;
        TitleText.Value = product.Contents.Title;
        DescriptionText.Value = product.Contents.Description;
        bool isActive = Subscriptions.IsActive(kind);
        DurationText.Value = isActive
            ? Localize("subscription_days_left", Subscriptions.GetDaysLeft(kind))
            : Localize("subscription_days", Subscriptions.GetTermDays(kind));
        PlainPrice.Show(PriceText, product);
        // An active subscription cannot be bought again here: the label takes the place of the
        // button.
        BuyButton.GameObject.SetActive(!isActive);
        ActiveLabel.SetActive(isActive);
        ShowGoodsAndBenefits();
    }

    void ShowGoodsAndBenefits()
    {
        IReadOnlyList<PackItem> initialGoods = Subscriptions.GetInitialGoods(kind).Items;
        IReadOnlyList<PackItem> dailyGoods = Subscriptions.GetDailyGoods(kind).Items;
        bool hasInitialGoods = initialGoods.Count > 0;
        bool hasDailyGoods = dailyGoods.Count > 0;
        InitialGoodsLabel.GameObject.SetActive(hasInitialGoods);
        DailyGoodsLabel.GameObject.SetActive(hasDailyGoods);
        TotalGoodsLabel.GameObject.SetActive(hasDailyGoods);
        InitialGoods.Show(initialGoods);
        DailyGoods.Show(dailyGoods);
        TotalGoods.Show(Subscriptions.GetTotalGoods(kind).Items);
        ShowBenefits([.. Subscriptions.GetBenefits(kind)], hasInitialGoods);
    }

    /// <summary>A subscription without goods uses their space for its benefits.</summary>
    void ShowBenefits(string[] lines, bool hasGoods)
    {
        const float HeightBelowGoods = 84;
        const float YBelowGoods = -250;
        const float YWithoutGoods = 60;
        const float LineHeightWithoutGoods = 120;
        BenefitsBox.GameObject.SetActive(lines.Length > 0);
        // Below goods the height is fixed. Without them it grows with the text: 3 benefits give 3
        // * 120 = 360.
        BenefitsBox.SizeDelta = BenefitsBox.SizeDelta with
        {
            Y = hasGoods ? HeightBelowGoods : lines.Length * LineHeightWithoutGoods,
        };
        BenefitsBox.AnchoredPosition = new Vector2(0, hasGoods ? YBelowGoods : YWithoutGoods);
        BenefitsText.Value = hasGoods ? string.Join("\n", lines) : string.Join("\n\n", lines);
    }

    public override void Hide()
    {
        if (!IsShown)
            return;
        // Each kind has its own counter, made by appending its number to the key. After paging,
        // the kind shown last is counted.
        string offersShownKey = SaveKeys.SubscriptionOffersShown + (int)kind;
        PlayerValues.SetPlain(offersShownKey, PlayerValues.GetPlain(offersShownKey) + 1);
        // The field is cleared before closing, so a later Hide cannot run the same callback again.
        Action? callback = onClosed;
        onClosed = null;
        Hide(callback);
    }
}
