namespace Vantorix.Game;

/// <summary>
/// Selects the ship that starts the battle. The favourite is listed first, then the other ships of the player.
/// </summary>
public sealed class StartingShipPopup : SingletonPopup<StartingShipPopup>
{
    public StartingShipRow[] ShipRows = [];
    public Button OkButton = null!;

    int[] shownShips = [];
    int shownRentedShip;

    public void Show(int isBossWorld)
    {
        ShowOnTop();
    }

    protected override void Start()
    {
        OkButton.OnClick.SetOnlyListener(Hide);
        shownShips =
        [
            .. Enumerable
                .Range(1, ExtraShips.LastShip)
                .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
                .ThenByDescending(Ships.IsAvailable),
        ];
        ShowChoices();
        int recommended = Array.IndexOf(shownShips, LoadoutPopup.Help?.Ship ?? 0);
        if (recommended >= 0)
            BoosterButton.StartPulse(ShipRows[recommended].Transform);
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

    /// <summary>The prices change when a rented ship expires.</summary>
    protected override void Update()
    {
        if (shownRentedShip != RentedShip.CurrentShip)
            ShowChoices();
    }

    /// <summary>
    /// Selects a ship without a further question, since its button shows the price. Ship 1, or a ship won for this try,
    /// is the default and only deselects the other one.
    /// </summary>
    void ClickShip(int ship)
    {
        SoundManager.PlayClick();
        if (ship < ExtraShips.FirstShip || ship == PlayerState.GiftShipForRetry)
            ExtraShips.ReturnSelected();
        else if (
            PlayerState.StartShipIndex != ship - 1
            && !ExtraShips.TryTakeFromStock(ship)
            && !ExtraShips.TryBuy(ship)
        )
        {
            Purchase.TellWhatIsMissing(new(ExtraShips.PriceOf(ship)));
            return;
        }
        if (LoadoutPopup.HasInstance)
            LoadoutPopup.Instance.ShowStartingShip(PlayerState.StartShipIndex, PlayerState.StartShipIndex > 0);
        Hide();
    }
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
        int wonShip = PlayerState.GiftShipForRetry;
        int selected = PlayerState.StartShipIndex > 0 ? PlayerState.StartShipIndex + 1 : Math.Max(1, wonShip);
        bool isFree = ship < ExtraShips.FirstShip || ship == wonShip || ExtraShips.IsFree(ship);
        bool isInStock = !isFree && ExtraShips.Stock(ship) > 0;
        int price = isFree || isInStock ? 0 : ExtraShips.PriceOf(ship);
        ShipImage.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        NameText.Value = ShipDetailsPanel.NameOf(ship, 0);
        CurrencyImage.GameObject.SetActive(price > 0);
        // The selected ship is already paid for.
        PlainPrice.Show(PriceText, RewardType.GOLD, ship == selected ? 0 : price);
        if (isFree)
            PriceText.Value = Localize("battle_free");
        else
            PriceText.Value = isInStock ? "x" + ExtraShips.Stock(ship) : Number(price);
        Button.GameObject.Get<Image>()!.Sprite = Sprite.Load(
            ship == selected ? "ui/panel-card-selected" : "ui/panel-card"
        );
        Button.Interactable = ship >= ExtraShips.FirstShip || wonShip <= 1;
        Button.OnClick.SetOnlyListener(choose);
    }
}
