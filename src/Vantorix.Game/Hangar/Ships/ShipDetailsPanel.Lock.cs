namespace Vantorix.Game;

// The page of a ship that the player does not own yet.
public partial class ShipDetailsPanel
{
    public Button UnlockButton = null!;
    public Button StoreButton = null!;
    public PriceTag UnlockPrice = null!;
    public Text RequirementText = null!;
    public Text StorePriceText = null!;
    public Text UsualPriceText = null!;
    public Text DiscountText = null!;
    public Image[] RequiredShipImages = [];

    /// <summary>Shown if the ship is cheaper in the store today.</summary>
    public GameObject SaleBadge = null!;

    /// <summary>Shown if no other ships are displayed as requirements.</summary>
    public GameObject LockSign = null!;

    int FirstUnreadyShip => Ships.RequiredShips(ship).FirstOrDefault(needed => !Ships.IsReadyFor(ship, needed));

    /// <summary>
    /// The ship's product in the store, or null. The strongest ships are sold there without any requirements.
    /// </summary>
    Product? StoreProduct =>
        ProductCatalog.Find("spaceship" + ship) is { } usual ? ShopContents.CurrentVersionOf(usual) : null;

    void ShowLockedShip()
    {
        ShowStoreButton();
        UnlockPrice.Show(ShipPrices.Ship(ship), FirstUnreadyShip == 0);
        int[] needed = Ships.RequiredShips(ship);
        // A merged ship shows its two parts even when both are ready.
        bool showsOthers = FirstUnreadyShip != 0 || Ships.IsMerged(ship);
        LockSign.SetActive(!showsOthers);
        RequiredShipImages[0].Transform.Parent!.GameObject.SetActive(showsOthers);
        for (int i = 0; i < RequiredShipImages.Length; i++)
        {
            RequiredShipImages[i].GameObject.SetActive(i < needed.Length);
            if (i >= needed.Length)
                continue;
            RequiredShipImages[i].Sprite = Sprite.Load(ShipLooks.SpriteOf(needed[i]));
            RequiredShipImages[i].Effects.Grey = Ships.IsReadyFor(ship, needed[i]) ? 0 : 1;
        }
        if (FirstUnreadyShip != 0)
            RequirementText.Value = DescribeRequirement();
        else
            RequirementText.Value = Purchase.CanAfford(ShipPrices.Ship(ship)) ? Localize("hangar_ready") : "";
        RequirementText.GameObject.SetActive(RequirementText.Value != "");
    }

    /// <summary>Shows the store button. During a sale, the price moves up to make room for the usual one.</summary>
    void ShowStoreButton()
    {
        const float Up = 13;
        StoreButton.GameObject.SetActive(StoreProduct != null);
        if (StoreProduct is not { } product)
            return;
        Offer offer = new(product.Id);
        bool isOnSale = product.PriceInCents < ProductCatalog.Find("spaceship" + ship)!.PriceInCents;
        PlainPrice.Show(StorePriceText, product);
        StorePriceText.Get<UIRect>()!.AnchoredPosition = new(0, isOnSale ? Up : 0);
        SaleBadge.SetActive(isOnSale);
        UsualPriceText.GameObject.SetActive(isOnSale);
        UsualPriceText.Value = offer.UsualPrice;
        DiscountText.Value = offer.DiscountText;
    }

    string DescribeRequirement() =>
        Ships.IsMerged(ship)
            ? Localize("hangar_merge_needs", [.. Ships.RequiredShips(ship).Select(HighlightedName)])
            : Localize("txt_require_unlock", HighlightedName(ship - 1));

    static string HighlightedName(int ship) => $"<color=yellow>{NameOf(ship, 0)}</color>";

    public void ClickUnlock()
    {
        SoundManager.PlayClick();
        Price price = ShipPrices.Ship(ship);
        int boughtShip = ship;
        if (FirstUnreadyShip != 0)
            ConfirmPopup.Instance.Show(DescribeRequirement());
        else
            Purchase.ConfirmAndPay(
                price,
                Ships.IsMerged(boughtShip) ? PaymentPurpose.MergedShip : PaymentPurpose.NewShip,
                Question(boughtShip, price),
                () => Ships.IsOwned(boughtShip),
                bindingToken => GrantShip(boughtShip, price, bindingToken)
            );
    }

    /// <summary>
    /// Returns the question before the purchase. It says that starting a battle with the ship costs gold even for its
    /// owner.
    /// </summary>
    static string Question(int ship, Price price) =>
        Localize("hangar_ask_buy", HighlightedName(ship), price.Text)
        + (ExtraShips.MinPriceOf(ship) is > 0 and var gold ? "\n\n" + Localize("hangar_begins", Number(gold)) : "");

    void ClickStore()
    {
        SoundManager.PlayClick();
        ProductStore.Buy(StoreProduct!.Id, static _ => RefreshHangar());
    }

    static void GrantShip(int ship, Price price, string bindingToken)
    {
        Ships.Unlock(ship);
        AnalyticsManager.Instance.ReportShipBoughtWithoutMoney(ship);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipUnlocked(
                (ShipNumber)ship,
                price switch
                {
                    { Crystals: > 0 } => ResourceType.Crystal,
                    { Pieces: > 0 } => ResourceType.Piece,
                    _ => ResourceType.Gold,
                },
                bindingToken
            );
        ProgressSync.RequestSaveOfChanges(true, true, SaveUploadReason.UpgradeLimit);
        RefreshHangar();
    }

    static void RefreshHangar()
    {
        if (HangarScreen.Instance is not { } hangar)
            return;
        hangar.UpdateCombatPower(true);
        hangar.Refresh();
    }
}
