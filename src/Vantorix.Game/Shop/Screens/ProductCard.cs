namespace Vantorix.Game;

/// <summary>A product in the shop's list.</summary>
public sealed class ProductCard : Component
{
    const int BadgeWidth = 80;

    // How far the price moves to the left, to make room for something beside it.
    const int UsualPriceOffset = 46;
    const int WaitNoteOffset = 62;
    const int PriceY = 3;

    // The place of the goods if they share the card with something else.
    const int GoodsWidth = 292;
    static readonly (int Height, int Y) GoodsBelowNote = (146, 12);
    static readonly (int Height, int Y) GoodsBelowPortrait = (100, -16);

    public Text TitleText = null!;
    public Text DescriptionText = null!;
    public Text PriceText = null!;
    public Text UsualPriceText = null!;
    public Text DiscountText = null!;
    public Text PurchaseCountText = null!;
    public Text DaysUntilAffordableText = null!;
    public Text DiscountReasonText = null!;
    public GameObject DiscountBadge = null!;
    public GameObject SoldOutLabel = null!;
    public GameObject WaitNote = null!;
    public GoodsView Goods = null!;
    public Image PictureAboveGoods = null!;
    public Button BuyButton = null!;

    public void Show(ShopOffer offer, Action onBought)
    {
        PackContents pack = offer.Product.Contents;
        TitleText.Value = pack.Title;
        DescriptionText.Value = pack.Items.Count == 0 ? pack.Description : "";
        ShowPrice(offer);
        ShowDiscount(offer);
        PurchaseCountText.Value = offer.PurchaseCountText;
        SoldOutLabel.SetActive(offer.IsSoldOut);
        SoldOutLabel.Get<Text>()!.Key = offer.IsRenewedDaily ? "shop_sold_out" : "shop_all_sold";
        if (pack.Portrait != null)
            ShowPortrait(pack.Portrait);
        else if (offer.PurchaseCountText != "" || offer.DiscountReasonKey != null)
            PlaceGoods(GoodsBelowNote);
        if (pack.Items.Count == 0 && FindIcon(offer.Product) is { } icon)
            ShowProductIcon(Sprite.Load(icon));
        Goods.Show(pack.GroupedItems);
        BuyButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            if (offer.OpenDetails is { } openDetails)
                openDetails(onBought);
            else if (!offer.IsSoldOut)
                ProductStore.Buy(offer.Product.Id, result => FinishPurchase(result, onBought));
        });
    }

    /// <summary>
    /// Shows the price. In a sale, the usual price is next to it. A player who has too little play money sees after how
    /// many days it will be enough instead, because everybody gets some of it each day.
    /// </summary>
    void ShowPrice(ShopOffer offer)
    {
        PlainPrice.Show(PriceText, offer.Product);
        int days = PlayMoney.GetDaysUntilAffordable(offer.Product.PriceInCents);
        bool mustWait = days > 0;
        UsualPriceText.GameObject.SetActive(offer.IsOnSale && !mustWait);
        UsualPriceText.Value = offer.UsualProduct.PriceText;
        WaitNote.SetActive(mustWait);
        DaysUntilAffordableText.Value = Localize("txt_event_day", days);
        if (offer.IsOnSale || mustWait)
            PriceText.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                mustWait ? -WaitNoteOffset : -UsualPriceOffset,
                PriceY
            );
    }

    void ShowDiscount(ShopOffer offer)
    {
        if (offer.IsDoubled || offer.IsOnSale)
            MakeRoomForBadge(TitleText.GameObject.Get<UIRect>()!);
        DiscountText.Value = offer.IsDoubled
            ? "x2"
            : $"-{100 - 100 * offer.Product.Dollars / offer.UsualProduct.Dollars}%";
        DiscountReasonText.Value = offer.DiscountReasonKey is { } reason ? Localize(reason) : "";
    }

    void PlaceGoods((int Height, int Y) place)
    {
        UIRect area = Goods.GameObject.Get<UIRect>()!;
        area.SizeDelta = new Vector2(GoodsWidth, place.Height);
        area.AnchoredPosition = new Vector2(0, place.Y);
    }

    /// <summary>Shows the boss that the pack is named after above the goods.</summary>
    void ShowPortrait(Sprite boss)
    {
        PictureAboveGoods.GameObject.SetActive(true);
        PictureAboveGoods.Sprite = boss;
        PlaceGoods(GoodsBelowPortrait);
    }

    /// <summary>Returns the icon for a product that contains no goods, which is shown with its description.</summary>
    static string? FindIcon(Product product)
    {
        if (product.Kind == PurchaseCategory.Subscription)
            return Subscriptions.GetIcon((SubscriptionKind)product.Pack);
        return product.Contents.Name == "double_gold" ? "icons/gold-bag" : null;
    }

    void ShowProductIcon(Sprite icon)
    {
        PictureAboveGoods.GameObject.SetActive(true);
        PictureAboveGoods.Sprite = icon;
        UIRect iconArea = PictureAboveGoods.GameObject.Get<UIRect>()!;
        UIRect description = DescriptionText.GameObject.Get<UIRect>()!;
        iconArea.SizeDelta = new Vector2(96, 84);
        iconArea.AnchoredPosition = new Vector2(0, 70);
        description.SizeDelta = new Vector2(284, 92);
        description.AnchoredPosition = new Vector2(0, -24);
    }

    void MakeRoomForBadge(UIRect title)
    {
        DiscountBadge.SetActive(true);
        title.SizeDelta -= new Vector2(BadgeWidth, 0);
        title.AnchoredPosition -= new Vector2(BadgeWidth / 2, 0);
    }

    static void FinishPurchase(PurchaseResult result, Action onBought)
    {
        if (result.Success)
            onBought();
    }
}
