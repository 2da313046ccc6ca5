namespace Vantorix.Game;

// The page of a ship that the player does not own yet.
public partial class HangarDetailsPanel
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

    /// <summary>Whether the player has all the ships that this one requires.</summary>
    bool AreRequirementsMet => Ships.GetRequiredShips(ship).All(required => Ships.IsReadyFor(ship, required));

    /// <summary>
    /// The ship's product in the store, or null. The strongest ships are sold there without any requirements.
    /// </summary>
    Product? StoreProduct =>
        ProductCatalog.Find("spaceship" + ship) is { } usual ? ShopContents.GetCurrentVersion(usual) : null;

    void ShowLockedShip()
    {
        ShowStoreButton();
        UnlockPrice.Show(ShipPrices.GetShipPrice(ship), AreRequirementsMet);
        ShowRequiredShips();
        if (!AreRequirementsMet)
            RequirementText.Value = DescribeRequirement();
        else
            RequirementText.Value = Purchase.CanAfford(ShipPrices.GetShipPrice(ship)) ? Localize("hangar_ready") : "";
        RequirementText.GameObject.SetActive(RequirementText.Value != "");
    }

    void ShowRequiredShips()
    {
        // A merged ship shows its two parts even when both are ready.
        bool isShown = !AreRequirementsMet || Ships.IsMerged(ship);
        LockSign.SetActive(!isShown);
        RequiredShipImages[0].Transform.Parent!.GameObject.SetActive(isShown);
        int[] requiredShips = Ships.GetRequiredShips(ship);
        for (int i = 0; i < RequiredShipImages.Length; i++)
        {
            RequiredShipImages[i].GameObject.SetActive(i < requiredShips.Length);
            if (i >= requiredShips.Length)
                continue;
            RequiredShipImages[i].Sprite = Sprite.Load(ShipLooks.GetSpriteName(requiredShips[i]));
            RequiredShipImages[i].Effects.Grey = Ships.IsReadyFor(ship, requiredShips[i]) ? 0 : 1;
        }
    }

    /// <summary>Shows the store button. During a sale, the price moves up to make room for the usual one.</summary>
    void ShowStoreButton()
    {
        const float RaisedPriceY = 13;
        StoreButton.GameObject.SetActive(StoreProduct != null);
        if (StoreProduct is not { } product)
            return;
        Offer offer = new(product.Id);
        bool isOnSale = product.PriceInCents < ProductCatalog.Find("spaceship" + ship)!.PriceInCents;
        PlainPrice.Show(StorePriceText, product);
        StorePriceText.Get<UIRect>()!.AnchoredPosition = new(0, isOnSale ? RaisedPriceY : 0);
        SaleBadge.SetActive(isOnSale);
        UsualPriceText.GameObject.SetActive(isOnSale);
        UsualPriceText.Value = offer.UsualPrice;
        DiscountText.Value = offer.DiscountText;
    }

    string DescribeRequirement() =>
        Ships.IsMerged(ship)
            ? Localize("hangar_merge_needs", [.. Ships.GetRequiredShips(ship).Select(GetHighlightedName)])
            : Localize("txt_require_unlock", GetHighlightedName(ship - 1));

    static string GetHighlightedName(int ship) => $"<color=yellow>{GetShipName(ship, 0)}</color>";

    public void ClickUnlock()
    {
        SoundManager.PlayClick();
        if (!AreRequirementsMet)
        {
            ConfirmPopup.Instance.Show(DescribeRequirement());
            return;
        }
        // The player can select another ship before answering.
        int boughtShip = ship;
        Price price = ShipPrices.GetShipPrice(boughtShip);
        Purchase.ConfirmAndPay(
            price,
            Ships.IsMerged(boughtShip) ? PaymentPurpose.MergedShip : PaymentPurpose.NewShip,
            GetPurchaseQuestion(boughtShip, price),
            () => Ships.IsOwned(boughtShip),
            bindingToken => GrantShip(boughtShip, price, bindingToken)
        );
    }

    /// <summary>Returns the question before the purchase.</summary>
    static string GetPurchaseQuestion(int ship, Price price)
    {
        string question = Localize("hangar_ask_buy", GetHighlightedName(ship), price.Text);
        // Say in advance that even the owner pays gold to start a battle with this ship.
        int startGold = ExtraShips.GetMinPrice(ship);
        return startGold > 0
            ? question + "\n\n" + Localize("hangar_ship_in_battles", FormatNumber(startGold))
            : question;
    }

    void ClickStore()
    {
        SoundManager.PlayClick();
        ProductStore.Buy(StoreProduct!.Id, static _ => RefreshHangar());
    }

    static void GrantShip(int ship, Price price, string bindingToken)
    {
        Ships.Unlock(ship);
        AnalyticsManager.Instance.ReportShipBoughtWithoutMoney(ship);
        ResourceType paidWith = price switch
        {
            { Crystals: > 0 } => ResourceType.Crystal,
            { Pieces: > 0 } => ResourceType.Piece,
            _ => ResourceType.Gold,
        };
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipUnlocked(ship, paidWith, bindingToken);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UpgradeLimit);
        RefreshHangar();
    }

    static void RefreshHangar()
    {
        if (HangarScreen.Instance is not { } hangar)
            return;
        hangar.UpdateCombatPower(saveToCloud: true);
        hangar.Refresh();
    }
}
