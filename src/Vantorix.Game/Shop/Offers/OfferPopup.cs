/*
 * Presents one offer at a time and sells its product through ProductStore. Show stores the offer,
 * fills in the texts and goods and reports the view, while Start only connects the buttons. Update
 * then refreshes the countdown of offers that have an end time and hides the popup when it runs
 * out. A successful purchase runs the offer's own callback before the popup closes.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows a single offer. It closes when the player declines it or its countdown ends.</summary>
public sealed class OfferPopup : SingletonPopup<OfferPopup>
{
    const int MaxDaysShownInHours = 3;

    public Text TitleText = null!;
    public Text DescriptionText = null!;
    public Text PriceText = null!;
    public Text UsualPriceText = null!;
    public Text DiscountText = null!;
    public Text CountdownText = null!;
    public Text VipPointsText = null!;
    public GameObject DiscountBadge = null!;
    public GameObject Countdown = null!;
    public GoodsView Goods = null!;
    public Button BuyButton = null!;
    public Button CloseButton = null!;

    /// <summary>
    /// Null until Show has run, which is why Update and Buy check it first.
    /// </summary>
    Offer? offer;

    public static void Show(Offer offer)
    {
        OfferPopup popup = Instance;
        popup.offer = offer;
        popup.ShowDetails(offer);
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup, isOneShot: true);
        AnalyticsManager.Instance.Purchases.ReportShopOffer("PopupSale", offer.Sku);
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        BuyButton.Clicked.SetOnlyListener(Buy);
    }

    void ShowDetails(Offer offer)
    {
        PackContents pack = offer.Product.Contents;
        TitleText.Value = pack.Title;
        // The description stands in for the goods list when the pack has no items.
        DescriptionText.Value = pack.Items.Count == 0 ? pack.Description : "";
        PlainPrice.Show(PriceText, offer.Product);
        // Each dollar brings a VIP point.
        VipPointsText.Value = "+" + FormatNumber(offer.Product.Dollars);
        // An empty discount text hides both the badge and the usual price.
        DiscountBadge.SetActive(offer.DiscountText != "");
        DiscountText.Value = offer.DiscountText;
        UsualPriceText.GameObject.SetActive(offer.DiscountText != "");
        UsualPriceText.Value = offer.UsualPrice;
        Goods.Show(pack.Items);
        Countdown.SetActive(offer.EndTime != null);
    }

    protected override void Update()
    {
        if (offer?.EndTime is not { } endTime || !IsShown)
            return;
        TimeSpan left = endTime - TrustedTime.Instance.Now;
        CountdownText.Value = FormatTimeLeft(left);
        // While the store's purchase popup exists, an expired offer stays open at 00:00:00. It
        // closes in the first shown update after that popup is gone.
        bool isPlayerBuying = StorePurchasePopup.HasInstance;
        if (left <= TimeSpan.Zero && !isPlayerBuying)
            Hide();
    }

    /// <summary>
    /// Formats the remaining time in hours, even beyond a day. More than three days are shown in days.
    /// </summary>
    public static string FormatTimeLeft(TimeSpan left)
    {
        if (left <= TimeSpan.Zero)
            return "00:00:00";
        // The comparison is strict: exactly three days still give 72:00:00, while three days and
        // one hour give the day text with 3, as the cast drops the fraction.
        if (left.TotalDays > MaxDaysShownInHours)
            return Localize("txt_event_day", (int)left.TotalDays);
        // TotalHours includes whole days, so two days and five hours give 53, where Hours would
        // give 5.
        int hours = (int)left.TotalHours;
        return string.Create(CultureInfo.InvariantCulture, $"{hours:D2}:{left.Minutes:D2}:{left.Seconds:D2}");
    }

    void Buy()
    {
        SoundManager.PlayClick();
        if (offer is { } shownOffer)
            ProductStore.Buy(shownOffer.Sku, result => FinishPurchase(shownOffer, result));
    }

    /// <summary>
    /// Works on the offer captured at the click, so showing another one meanwhile does not change
    /// what is credited. A failed purchase leaves the popup open.
    /// </summary>
    void FinishPurchase(Offer boughtOffer, PurchaseResult result)
    {
        if (!result.Success)
            return;
        boughtOffer.OnBought?.Invoke();
        AnalyticsManager.Instance.Purchases.ReportOfferPopupAccepted(boughtOffer.Sku);
        // The popup may be gone when the store answers; the callback and the report above do not
        // depend on it.
        if (this.Exists())
            Hide();
    }
}
