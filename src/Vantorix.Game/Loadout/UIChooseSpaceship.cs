namespace Vantorix.Game;

/// <summary>
/// Selects the ship that starts the battle. The favourite is listed first, then the other ships of the player.
/// </summary>
public sealed class UIChooseSpaceship : SingletonPopup<UIChooseSpaceship>
{
    public ShipChoice[] choices = [];
    public Button btnOk = null!;

    int[] ships = [];
    int lent;

    public void Show(int isBossWorld)
    {
        Show(null, true, null);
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
        if (Array.IndexOf(ships, UILoadout.Help?.Ship ?? 0) is >= 0 and var helper)
            BoosterButton.StartPulse(choices[helper].Transform);
    }

    void ShowChoices()
    {
        lent = RentedShip.Current;
        for (int i = 0; i < choices.Length; i++)
        {
            int ship = ships[i];
            choices[i].Show(ship, () => Click(ship));
        }
    }

    /// <summary>The prices change when a rented ship expires.</summary>
    protected override void Update()
    {
        if (lent != RentedShip.Current)
            ShowChoices();
    }

    /// <summary>
    /// Selects a ship without a further question, since its button shows the price. Ship 1, or a ship won for this try,
    /// is the default and only deselects the other one.
    /// </summary>
    void Click(int ship)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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
        int won = ItemManager.retryShip;
        int begins = ItemManager.startShip > 0 ? ItemManager.startShip + 1 : Math.Max(1, won);
        bool isFree = ship < ExtraShips.First || ship == won || ExtraShips.IsFree(ship);
        bool isThere = !isFree && ExtraShips.Stock(ship) > 0;
        int price = isFree || isThere ? 0 : ExtraShips.PriceOf(ship);
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        txtName.Value = UIUpgradeShip.NameOf(ship, 0);
        money.GameObject.SetActive(price > 0);
        // The selected ship is already paid for.
        PlainPrice.Show(txtPrice, TypeRewardAll.GOLD, ship == begins ? 0 : price);
        txtPrice.Value =
            isFree ? Localize("battle_free")
            : isThere ? "x" + ExtraShips.Stock(ship)
            : Number(price);
        button.GameObject.Get<Image>()!.Sprite = Sprite.Load(
            ship == begins ? "ui/panel-card-selected" : "ui/panel-card"
        );
        button.Interactable = ship >= ExtraShips.First || won <= 1;
        button.OnClick.Set(choose);
    }
}
