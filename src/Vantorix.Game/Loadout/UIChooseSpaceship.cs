namespace Vantorix.Game;

/// <summary>
/// Selects the ship that starts the battle. The favourite is listed first, then the other ships of the player.
/// </summary>
public sealed class UIChooseSpaceship : SingletonPopup<UIChooseSpaceship>
{
    public ShipChoice[] choices = [];
    public Button btnOk = null!;

    int[] ships = [];
    int shownRentedShip;

    public void Show(int isBossWorld)
    {
        ShowOnTop();
    }

    protected override void Start()
    {
        btnOk.OnClick.Set(Hide);
        ships =
        [
            .. Enumerable
                .Range(1, ExtraShips.Last)
                .OrderByDescending(static ship => ship == FavouriteShip.Shown.Ship)
                .ThenByDescending(Ships.IsAvailable),
        ];
        ShowChoices();
        int recommended = Array.IndexOf(ships, UILoadout.Help?.Ship ?? 0);
        if (recommended >= 0)
            BoosterButton.StartPulse(choices[recommended].Transform);
    }

    void ShowChoices()
    {
        shownRentedShip = RentedShip.Current;
        for (int i = 0; i < choices.Length; i++)
        {
            int ship = ships[i];
            choices[i].Show(ship, () => Click(ship));
        }
    }

    /// <summary>The prices change when a rented ship expires.</summary>
    protected override void Update()
    {
        if (shownRentedShip != RentedShip.Current)
            ShowChoices();
    }

    /// <summary>
    /// Selects a ship without a further question, since its button shows the price. Ship 1, or a ship won for this try,
    /// is the default and only deselects the other one.
    /// </summary>
    void Click(int ship)
    {
        SoundManager.PlayClick();
        if (ship < ExtraShips.First || ship == ItemManager.retryShip)
            ExtraShips.Refund();
        else if (ItemManager.startShip != ship - 1 && !ExtraShips.TryTake(ship) && !ExtraShips.TryBuy(ship))
        {
            Purchase.TellWhatIsMissing(new(ExtraShips.PriceOf(ship)));
            return;
        }
        if (UILoadout.hasInstance)
            UILoadout.Instance.ChangeImageSpaceship(ItemManager.startShip, ItemManager.startShip > 0);
        Hide();
    }
}

/// <summary>A ship with its name and the price for starting with it.</summary>
public sealed class ShipChoice : Component
{
    public Button button = null!;
    public Image picture = null!;
    public Image money = null!;
    public Text txtName = null!;
    public Text txtPrice = null!;

    public void Show(int ship, Action choose)
    {
        int wonShip = ItemManager.retryShip;
        int selected = ItemManager.startShip > 0 ? ItemManager.startShip + 1 : Math.Max(1, wonShip);
        bool isFree = ship < ExtraShips.First || ship == wonShip || ExtraShips.IsFree(ship);
        bool isInStock = !isFree && ExtraShips.Stock(ship) > 0;
        int price = isFree || isInStock ? 0 : ExtraShips.PriceOf(ship);
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        txtName.Value = UIUpgradeShip.NameOf(ship, 0);
        money.GameObject.SetActive(price > 0);
        // The selected ship is already paid for.
        PlainPrice.Show(txtPrice, TypeRewardAll.GOLD, ship == selected ? 0 : price);
        if (isFree)
            txtPrice.Value = Localize("battle_free");
        else
            txtPrice.Value = isInStock ? "x" + ExtraShips.Stock(ship) : Number(price);
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(
            ship == selected ? "ui/panel-card-selected" : "ui/panel-card"
        );
        button.Interactable = ship >= ExtraShips.First || wonShip <= 1;
        button.OnClick.Set(choose);
    }
}
