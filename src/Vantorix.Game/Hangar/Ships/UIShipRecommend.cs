namespace Vantorix.Game;

/// <summary>Recommends a ship or a skin, with a button that opens its page.</summary>
public sealed class UIShipRecommend : SingletonPopup<UIShipRecommend>
{
    public Image imgShip = null!;
    public Text txtName = null!;
    public Text txtContent = null!;
    public PriceTag price = null!;

    int ship;
    int skin;
    Action? declined;

    /// <summary>
    /// Offers a ship that the player can afford. The returned function is true once the popup has closed.
    /// </summary>
    public Func<bool> ShowNew(int ship)
    {
        ShipRecommender.MarkOffered(ship);
        Show(ship, 0, "ship_new", null);
        return static () => !hasInstance;
    }

    /// <summary>
    /// Recommends a ship or a skin for a difficult level. This happens before a battle that was started many times,
    /// where declining continues to the battle, or after repeated losses.
    /// </summary>
    /// <param name="skin">A skin that strengthens the ship, or 0 for the ship itself.</param>
    public void ShowForLevel(int ship, int skin, Action? declined) =>
        Show(ship, skin, "msg_recommend_for_this_level", declined);

    void Show(int ship, int skin, string text, Action? declined)
    {
        this.ship = ship;
        this.skin = skin;
        this.declined = declined;
        imgShip.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        txtName.Value = UIUpgradeShip.NameOf(ship, skin);
        txtContent.Value = Localize(text);
        price.Show(skin == 0 ? ShipPrices.Ship(ship) : Skins.Cost(ship, skin)!.Value);
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DAILY_START);
        Show();
    }

    public void ClickGetNow()
    {
        SoundManager.PlayClick();
        if (skin > 0)
        {
            ItemManager.shipTryNow = ship;
            ItemManager.skinTryNow = skin;
        }
        else
        {
            ItemManager.shipRecommend = ship;
            ItemManager.clickUpgradeHome = 2;
        }
        Hide(static () =>
        {
            if (UILoadout.hasInstance)
                UILoadout.Instance.GoToHangar();
            else
                WaitScene.LoadScene("Upgrade");
        });
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide(declined);
    }
}
