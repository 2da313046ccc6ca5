namespace Vantorix.Game;

// The page of a ship that the player does not own yet.
public partial class UIUpgradeShip
{
    public Button btnUnlock = null!;
    public Button btnStore = null!;
    public PriceTag priceUnlock = null!;
    public Text txtRequire = null!;
    public Text txtStore = null!;
    public Text txtUsual = null!;
    public Text txtSale = null!;
    public Image[] requiredShips = [];

    /// <summary>Shown if the ship is cheaper in the store today.</summary>
    public GameObject sale = null!;

    /// <summary>Shown if no other ships are displayed as requirements.</summary>
    public GameObject lockSign = null!;

    int MissingShip => Ships.Requires(ship).FirstOrDefault(needed => !Ships.IsReadyFor(ship, needed));

    /// <summary>
    /// The ship's product in the store, or null. The strongest ships are sold there without any requirements.
    /// </summary>
    Product? StoreProduct =>
        ProductCatalog.Find("spaceship" + ship) is { } usual ? ShopShelves.CurrentVersionOf(usual) : null;

    void ShowLock()
    {
        ShowStore();
        priceUnlock.Show(ShipPrices.Ship(ship), MissingShip == 0);
        int[] needed = Ships.Requires(ship);
        // A merged ship shows its two parts even when both are ready.
        bool showsOthers = MissingShip != 0 || Ships.IsMerged(ship);
        lockSign.SetActive(!showsOthers);
        requiredShips[0].Transform.Parent!.GameObject.SetActive(showsOthers);
        for (int i = 0; i < requiredShips.Length; i++)
        {
            requiredShips[i].GameObject.SetActive(i < needed.Length);
            if (i >= needed.Length)
                continue;
            requiredShips[i].Sprite = Sprite.Load(ShipLooks.SpriteOf(needed[i]));
            requiredShips[i].Effects.Grey = Ships.IsReadyFor(ship, needed[i]) ? 0 : 1;
        }
        if (MissingShip != 0)
            txtRequire.Value = RequirementText();
        else
            txtRequire.Value = Purchase.CanAfford(ShipPrices.Ship(ship)) ? Localize("hangar_ready") : "";
        txtRequire.GameObject.SetActive(txtRequire.Value != "");
    }

    /// <summary>Shows the store button. During a sale, the price moves up to make room for the usual one.</summary>
    void ShowStore()
    {
        const float Up = 13;
        btnStore.GameObject.SetActive(StoreProduct != null);
        if (StoreProduct is not { } product)
            return;
        Offer offer = new(product.Id);
        bool isOnSale = product.Price < ProductCatalog.Find("spaceship" + ship)!.Price;
        PlainPrice.Show(txtStore, product);
        txtStore.Get<UIRect>()!.AnchoredPosition = new(0, isOnSale ? Up : 0);
        sale.SetActive(isOnSale);
        txtUsual.GameObject.SetActive(isOnSale);
        txtUsual.Value = offer.UsualPrice;
        txtSale.Value = offer.Badge;
    }

    string RequirementText() =>
        Ships.IsMerged(ship)
            ? Localize("hangar_merge_needs", [.. Ships.Requires(ship).Select(HighlightedName)])
            : Localize("txt_require_unlock", HighlightedName(ship - 1));

    static string HighlightedName(int ship) => $"<color=yellow>{NameOf(ship, 0)}</color>";

    public void ClickUnlock()
    {
        SoundManager.PlayClick();
        Price price = ShipPrices.Ship(ship);
        int boughtShip = ship;
        if (MissingShip != 0)
            DialogConfirm.Instance.Show(RequirementText());
        else
            Purchase.ConfirmAndPay(
                price,
                Ships.IsMerged(boughtShip) ? PaymentPurpose.Craft : PaymentPurpose.Ship,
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
        InAppManager.Buy(StoreProduct!.Id, static _ => ShowBought());
    }

    static void GrantShip(int ship, Price price, string bindingToken)
    {
        Ships.Own(ship);
        AnalyticsManager.Instance.ShipBuyNoCash(ship);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnlockShip(
                (ShipType)ship,
                price switch
                {
                    { Crystals: > 0 } => ResourceType.Crystal,
                    { Pieces: > 0 } => ResourceType.Piece,
                    _ => ResourceType.Gold,
                },
                bindingToken
            );
        SyncGameManager.SaveBatchData(true, true, SendSaveReason.UpgradeLimit);
        ShowBought();
    }

    static void ShowBought()
    {
        if (HangarScreen.instance is not { } hangar)
            return;
        hangar.UpdateCP(true);
        hangar.Refresh();
    }
}
