/*
 * Lays out one shop offer as a card and starts its purchase on a click. Show fills in the texts,
 * then moves the price, title, goods and picture depending on sale, waiting time, limit and
 * portrait. It expects a newly created card, because it shifts the title relative to its current
 * place and does not undo layout changes from an earlier call. The caller's callback runs after a
 * successful purchase, or is handed to the explaining page.
 */
namespace Vantorix.Game;

/// <summary>A product in the shop's list.</summary>
public sealed class ShopCard : Component
{
    const int RegularPriceOffset = 46;
    const int WaitOffset = 62;
    const int BadgeWidth = 80;

    public Text txtTitle = null!;
    public Text txtAbout = null!;
    public Text txtPrice = null!;
    public Text txtUsual = null!;
    public Text txtBadge = null!;
    public Text txtLimit = null!;
    public Text txtWait = null!;
    public Text txtDiscountReason = null!;
    public GameObject badge = null!;
    public GameObject soldOut = null!;
    public GameObject wait = null!;
    public GoodsView goods = null!;
    public Image portrait = null!;
    public Button btnBuy = null!;

    public void Show(ShopOffer offer, Action bought)
    {
        PackGoods pack = offer.Product.Goods;
        txtTitle.Value = pack.Title;
        txtAbout.Value = pack.Goods.Count == 0 ? pack.About : "";
        PlainPrice.Show(txtPrice, offer.Product);
        // Above zero, the player has to wait. The wait note then takes the place of the usual
        // price, even in a sale, and the price moves by 62 instead of 46.
        int days = PlayMoney.DaysUntil(offer.Product.Price);
        txtUsual.GameObject.SetActive(offer.IsOnSale && days == 0);
        txtUsual.Value = offer.Usual.PriceText;
        if (offer.IsOnSale || days > 0)
            txtPrice.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                days > 0 ? -WaitOffset : -RegularPriceOffset,
                3
            );
        if (offer.IsDoubled || offer.IsOnSale)
            MakeRoomForBadge(txtTitle.GameObject.Get<UIRect>()!);
        // A price of 8 dollars against a usual 10 gives 100 - 800 / 10, so "-20%". Doubling takes
        // precedence over a percentage. The text is also set for ordinary offers, but only
        // MakeRoomForBadge turns the badge on.
        txtBadge.Value = offer.IsDoubled ? "x2" : $"-{100 - 100 * offer.Product.Dollars / offer.Usual.Dollars}%";
        txtLimit.Value = offer.Limit;
        soldOut.SetActive(offer.IsSoldOut);
        soldOut.Get<Text>()!.Key = offer.IsDaily ? "shop_sold_out" : "shop_all_sold";
        txtDiscountReason.Value = offer.DiscountReasonKey is { } reason ? Localize(reason) : "";
        // Has to come before ShowPortrait, which sets the same area again: a card with both a
        // limit and a portrait ends up with the smaller goods area.
        if (offer.Limit != "" || offer.DiscountReasonKey != null)
        {
            goods.GameObject.Get<UIRect>()!.SizeDelta = new Vector2(292, 146);
            goods.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, 12);
        }
        // The boss and the product icon use the same image, so at most one is shown, and the boss
        // wins.
        if (pack.Portrait != null)
            ShowPortrait(pack.Portrait);
        else if (pack.Goods.Count == 0 && PictureOf(offer.Product) is { } picture)
            ShowProductIcon(Sprite.Load(picture));
        goods.Show(pack.GroupedGoods);
        wait.SetActive(days > 0);
        txtWait.Value = Localize("txt_event_day", days);
        btnBuy.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            // An explaining page comes first, so it opens even for a sold-out offer. Only the
            // direct purchase is blocked by IsSoldOut.
            if (offer.Explain is { } explain)
                explain(bought);
            else if (!offer.IsSoldOut)
                InAppManager.Buy(offer.Product.Id, result => AfterBuying(result, bought));
        });
    }

    /// <summary>Shows the boss that the pack is named after above the goods.</summary>
    void ShowPortrait(Sprite boss)
    {
        portrait.GameObject.SetActive(true);
        portrait.Sprite = boss;
        UIRect goodsArea = goods.GameObject.Get<UIRect>()!;
        goodsArea.SizeDelta = new Vector2(292, 100);
        goodsArea.AnchoredPosition = new Vector2(0, -16);
    }

    /// <summary>Returns the icon for a product that contains no goods, which is shown with its description.</summary>
    static string? PictureOf(Product product)
    {
        // Pack is read as a SubscriptionState only after the kind is checked, because for other
        // kinds the number means something else.
        if (product.Kind == IapStatus.Subscription)
            return ClientSubscriptionManager.PictureOf((SubscriptionState)product.Pack);
        return product.Goods.Name == "double_gold" ? "icons/gold-bag" : null;
    }

    void ShowProductIcon(Sprite icon)
    {
        portrait.GameObject.SetActive(true);
        portrait.Sprite = icon;
        UIRect iconArea = portrait.GameObject.Get<UIRect>()!;
        UIRect description = txtAbout.GameObject.Get<UIRect>()!;
        // With centred pivots and a common anchor, the icon spans 28 to 112 and the description
        // -70 to 22, which leaves a gap of 6. Change these numbers together.
        iconArea.SizeDelta = new Vector2(96, 84);
        iconArea.AnchoredPosition = new Vector2(0, 70);
        description.SizeDelta = new Vector2(284, 92);
        description.AnchoredPosition = new Vector2(0, -24);
    }

    void MakeRoomForBadge(UIRect title)
    {
        badge.SetActive(true);
        // Taking 80 off the width and moving the title left by half of that keeps its left edge in
        // place if the pivot is centred; only the right side gives way to the badge.
        title.SizeDelta -= new Vector2(BadgeWidth, 0);
        title.AnchoredPosition -= new Vector2(BadgeWidth / 2, 0);
    }

    static void AfterBuying(PurchaseCallBack result, Action bought)
    {
        // After a failed purchase the callback is skipped, so the card stays as it was.
        if (result.success)
            bought();
    }
}
