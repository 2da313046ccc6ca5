namespace Vantorix.Game;

/// <summary>
/// Selects the ship that starts the battle. The favourite is listed first, then the other ships of the player.
/// </summary>
public sealed class StartingShipPopup : SingletonPopup<StartingShipPopup>
{
    public StartingShipRow[] ShipRows = [];
    public Button OkButton = null!;

    /// <summary>The numbers of the ships, in the order of their rows.</summary>
    int[] shownShips = [];

    /// <summary>The rented ship for which the prices are shown.</summary>
    int shownRentedShip;

    protected override void Start()
    {
        OkButton.Clicked.SetOnlyListener(Hide);
        shownShips =
        [
            .. Enumerable
                .Range(1, ExtraShips.LastShip)
                .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
                .ThenByDescending(Ships.IsAvailable),
        ];
        ShowChoices();
        // No row matches if there is no recommended ship.
        int recommendedRow = Array.IndexOf(shownShips, BoosterSelection.HighlightedHelp?.Ship ?? 0);
        if (recommendedRow >= 0)
            BoosterButton.StartPulse(ShipRows[recommendedRow].Transform);
    }

    void ShowChoices()
    {
        shownRentedShip = RentedShip.CurrentShip;
        for (int i = 0; i < ShipRows.Length; i++)
        {
            int ship = shownShips[i];
            ShipRows[i].Show(ship, () => ClickShip(ship));
        }
    }

    protected override void Update()
    {
        // The prices change when a rented ship expires.
        if (shownRentedShip != RentedShip.CurrentShip)
            ShowChoices();
    }

    /// <summary>
    /// Selects a ship, and buys it if necessary. There is no further question: the button shows the price.
    /// </summary>
    void ClickShip(int ship)
    {
        SoundManager.PlayClick();
        if (!TrySelect(ship))
        {
            Purchase.ShowMissingResources(new(ExtraShips.GetPrice(ship)));
            return;
        }
        if (LoadoutPopup.HasInstance)
            LoadoutPopup.Instance.Boosters.ShowStartingShip();
        Hide();
    }

    /// <summary>
    /// Selects the ship, which is taken from stock if possible, and bought otherwise. Returns false if the player
    /// cannot pay.
    /// </summary>
    static bool TrySelect(int ship)
    {
        if (IsDefault(ship))
        {
            ExtraShips.ReturnToStock();
            return true;
        }
        bool isSelected = BattleEquipment.StartShip == ship;
        return isSelected || ExtraShips.TryTakeFromStock(ship) || ExtraShips.TryBuy(ship);
    }

    /// <summary>
    /// Returns whether the battle starts with this ship if no other one is selected. That is ship 1, or the ship that
    /// was won for this try and replaces it.
    /// </summary>
    internal static bool IsDefault(int ship) => ship < ExtraShips.FirstShip || ship == RetryGift.Ship;
}

/// <summary>A ship with its name and the price for starting with it.</summary>
public sealed class StartingShipRow : Component
{
    public Button Button = null!;
    public Image ShipImage = null!;
    public Image CurrencyImage = null!;
    public Text NameText = null!;
    public Text PriceText = null!;

    public void Show(int ship, Action choose)
    {
        int wonShip = RetryGift.Ship;
        int selectedShip = BattleEquipment.StartShip > 1 ? BattleEquipment.StartShip : Math.Max(1, wonShip);
        bool isSelected = ship == selectedShip;
        bool isFree = StartingShipPopup.IsDefault(ship) || ExtraShips.IsFree(ship);
        bool isInStock = !isFree && ExtraShips.GetStock(ship) > 0;
        int price = isFree || isInStock ? 0 : ExtraShips.GetPrice(ship);
        ShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
        NameText.Value = HangarDetailsPanel.GetShipName(ship, 0);
        CurrencyImage.GameObject.SetActive(price > 0);
        // This colours the text by whether the player can pay. The selected ship is already paid for.
        PlainPrice.Show(PriceText, RewardType.Gold, isSelected ? 0 : price);
        if (isFree)
            PriceText.Value = Localize("loadout_ship_free");
        else
            PriceText.Value = isInStock ? "x" + ExtraShips.GetStock(ship) : FormatNumber(price);
        Button.GameObject.Get<Image>()!.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        bool isReplaced = ship == 1 && wonShip > 1;
        Button.Interactable = !isReplaced;
        Button.Clicked.SetOnlyListener(choose);
    }
}
