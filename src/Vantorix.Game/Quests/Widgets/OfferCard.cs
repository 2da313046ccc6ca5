/*
 * Fills a card from an OfferEntry: prize, purchase count, lock or sold-out look, price and button.
 * Show stores the entry first, because the affordability check reads it from the field. That check
 * runs in Show and again from Update at intervals, and it changes only price colours and the
 * dimming of the button. Other changes to an offer appear only after another call of Show.
 */
namespace Vantorix.Game;

/// <summary>Shows one <see cref="OfferEntry"/>.</summary>
public sealed class OfferCard : Component
{
    const float SinglePriceWidth = 88;
    const float DoublePriceWidth = 67;
    const float PriceHeight = 44;
    const float SoldOutAlpha = 0.55f;
    const int FramesBetweenChecks = 30;

    public PrizeTag PrizeTag = null!;
    public PrizeTag[] PriceTags = [];

    /// <summary>The price, shown while the offer is locked.</summary>
    public PrizeTag[] LockedPriceTags = [];

    public Text PurchaseCountText = null!;
    public Text MoneyPriceText = null!;
    public Text LockText = null!;
    public Button Button = null!;
    public GameObject LockCover = null!;
    public GameObject OwnedLabel = null!;
    public GameObject RedDot = null!;
    public Image SmallIconImage = null!;
    public Image PartShipImage = null!;

    /// <summary>
    /// Null until the first Show. Update tests for that, while ShowAffordability and CanAfford rely
    /// on it being set.
    /// </summary>
    OfferEntry? shownOffer;

    public void Show(OfferEntry entry)
    {
        shownOffer = entry;
        ShowPrize(entry);
        (int bought, int limit) = entry.PurchaseCount;
        // A limit of 0 or 1 shows no count. The minimum keeps 7 purchases of 5 at "5/5".
        PurchaseCountText.Value = limit > 1 ? $"{Math.Min(bought, limit)}/{limit}" : "";
        // Sold out takes precedence over locked, so the cover and the owned label are never shown
        // together.
        bool isLocked = entry.LockText != "" && !entry.IsSoldOut;
        LockCover.SetActive(isLocked);
        LockText.Value = entry.LockText;
        OwnedLabel.SetActive(entry.IsSoldOut);
        RedDot.SetActive(entry.HasRedDot);
        Button.GameObject.SetActive(!isLocked && !entry.IsSoldOut);
        MoneyPriceText.Value = entry.Product?.PriceText ?? "";
        ShowPrice(PriceTags, entry);
        ShowPrice(LockedPriceTags, entry);
        ShowAffordability();
        GameObject.GetOrAdd<ControlGroup>().Alpha = entry.IsSoldOut ? SoldOutAlpha : 1;
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            entry.OnClick();
        });
    }

    void ShowPrize(OfferEntry entry)
    {
        PrizeTag.Show(entry.Prize);
        // This must follow PrizeTag.Show, which resets the icon's colour and the amount. A prize
        // label is set later still and so replaces even the part's Roman numeral.
        ShowGoldenShipPart(entry.Prize.Id);
        Action explain = entry.ExplainPrize ?? (() => ItemInfoPopup.Show(entry.Prize));
        PrizeTag.Get<Button>()?.Clicked.SetOnlyListener(explain);
        if (entry.PrizeLabel != "")
            PrizeTag.AmountText.Value = entry.PrizeLabel;
        SmallIconImage.GameObject.SetActive(entry.SmallIconSprite != "");
        if (entry.SmallIconSprite != "")
            SmallIconImage.Sprite = Sprite.Load(entry.SmallIconSprite);
    }

    /// <summary>Shows a price in currencies, which may have two parts. A price in money has its own text.</summary>
    static void ShowPrice(PrizeTag[] tags, OfferEntry entry)
    {
        float width = entry.Price.Count > 1 ? DoublePriceWidth : SinglePriceWidth;
        for (int i = 0; i < tags.Length; i++)
        {
            // Null hides the tag. That happens to all tags if the price is in money, and to the
            // second of two tags if the price has one part.
            tags[i].Show(entry.Product == null ? entry.Price.ElementAtOrDefault(i) : null);
            tags[i].GameObject.Get<UIRect>()!.SizeDelta = new Vector2(width, PriceHeight);
        }
    }

    /// <summary>
    /// All parts of golden ships have the same icon, so the ship and the number of the part are shown, too.
    /// </summary>
    void ShowGoldenShipPart(RewardType id)
    {
        bool isPart = GoldenShipStock.TryFindPart(id, out int ship, out int part);
        PartShipImage.GameObject.SetActive(isPart);
        if (!isPart)
            return;
        PrizeTag.Icon.Color = RewardCard.DimmedPartColor;
        PartShipImage.Sprite = Rewards.FindIcon(NumberedRewards.FindGoldenShip(ship));
        PrizeTag.AmountText.Value = part.ToRoman();
    }

    protected override void Update()
    {
        // The player may have bought the missing currency meanwhile.
        if (shownOffer != null && Time.Frame % FramesBetweenChecks == 0)
            ShowAffordability();
    }

    /// <summary>Shows whether the player can afford the price. If not, the number is red and the button grey.</summary>
    void ShowAffordability()
    {
        // Without a product there is no money to pay, so this part of the check passes.
        bool canPayMoney = shownOffer!.Product is not { } product || PlayMoney.Balance >= product.PriceInCents;
        MoneyPriceText.Color = canPayMoney ? Color.White : PriceTag.UnaffordableColor;
        // PriceTags needs at least as many elements as the price has parts, or the index is out of
        // range.
        for (int i = 0; i < shownOffer.Price.Count; i++)
            PriceTags[i].AmountText.Color = CanAfford(shownOffer.Price[i]) ? Color.White : PriceTag.UnaffordableColor;
        // All parts must be affordable. An empty price counts as affordable.
        Button.Dim(!canPayMoney || !shownOffer.Price.All(CanAfford));
    }

    /// <summary>
    /// OwnedAmount, if set, is compared with every part of the price, whatever its currency.
    /// </summary>
    bool CanAfford(Prize cost) => (shownOffer!.OwnedAmount ?? Rewards.GetOwnedAmount(cost.Id)) >= cost.Amount;
}
