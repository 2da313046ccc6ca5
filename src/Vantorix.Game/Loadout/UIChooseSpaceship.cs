namespace Vantorix.Game;

/// <summary>Chooses the ship that begins the battle.</summary>
public sealed class UIChooseSpaceship : SingletonPopup<UIChooseSpaceship>
{
    /// <summary>Ship 2 first.</summary>
    public Button[] btnSpaceship = [];
    public Button btnOk = null!;

    public void Show(int isBossWorld)
    {
        ItemManager.isShowChooseShip = true;
        Show(null, true, null);
    }

    protected override void Start()
    {
        btnOk.OnClick.Set(Hide);
        for (int i = 0; i < btnSpaceship.Length; i++)
        {
            int ship = ExtraShips.First + i;
            btnSpaceship[i].Transform.Find("Ship")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
            btnSpaceship[i].OnClick.Set(() => Click(ship));
        }
        UpdateItem();
    }

    void UpdateItem()
    {
        for (int i = 0; i < btnSpaceship.Length; i++)
        {
            int ship = ExtraShips.First + i;
            btnSpaceship[i].Transform.Find("Count")!.GameObject.Get<Text>()!.Value = ExtraShips.IsFree(ship) ? "∞" : "x" + ExtraShips.Stock(ship);
            btnSpaceship[i].GameObject.Get<Image>()!.Sprite = Sprite.Load(ItemManager.startShip == ship - 1 ? "ui/panel-card-selected" : "ui/panel-card");
        }
    }

    void Click(int ship)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (ItemManager.startShip == ship - 1)
        {
            ExtraShips.GiveBack();
            UpdateItem();
            TellLoadout();
        }
        else if (ExtraShips.TryTake(ship))
        {
            Leave();
        }
        else
        {
            UIDialogBuyItem.Instance.Show(Sprite.Load(ShipLooks.SpriteOf(ship)), ExtraShips.PriceOf(ship), isGold: true, () => Buy(ship));
        }
    }

    void Buy(int ship)
    {
        if (!this.IsAlive())
            return;
        if (ExtraShips.TryBuy(ship))
            Leave();
        else
            UIDialogBuyItem.CallShowGoldEnough(ExtraShips.PriceOf(ship));
    }

    void Leave()
    {
        TellLoadout();
        Hide();
    }

    static void TellLoadout()
    {
        if (UICustomItem.hasInstance)
            UICustomItem.Instance.ChangeImageSpaceship(ItemManager.startShip, ItemManager.startShip > 0);
    }

    protected override void OnDestroy()
    {
        ItemManager.isShowChooseShip = false;
        base.OnDestroy();
    }
}
