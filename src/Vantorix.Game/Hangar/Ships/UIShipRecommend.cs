namespace Vantorix.Game;

/// <summary>A ship that would help, with the way to it.</summary>
public sealed class UIShipRecommend : SingletonPopup<UIShipRecommend>
{
    public Image imgShip = null!;
    public Text txtName = null!, txtContent = null!;
    public PriceTag price = null!;

    int ship, skin;
    Action? declined;

    /// <summary>The player can pay it now. The answer is true once the panel has gone.</summary>
    public Func<bool> ShowNew(int ship)
    {
        ShipRecommender.MarkOffered(ship);
        Show(ship, 0, "ship_new", null);
        return static () => !hasInstance;
    }

    /// <summary>Before a battle that was tried too often, where declining goes on to it, or after one that was lost again and again.</summary>
    /// <param name="skin">A skin that makes the ship stronger; 0 for the ship itself.</param>
    public void ShowForLevel(int ship, int skin, Action? declined) => Show(ship, skin, "msg_recommend_for_this_level", declined);

    void Show(int ship, int skin, string text, Action? declined)
    {
        (this.ship, this.skin, this.declined) = (ship, skin, declined);
        imgShip.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        txtName.Value = UIUpgradeShip.NameOf(ship, skin);
        txtContent.Value = Say(text);
        price.Show(skin == 0 ? ShipPrices.Ship(ship) : Skins.Cost(ship, skin)!.Value);
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_START);
        Show();
    }

    public void ClickGetNow()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (skin > 0)
            (ItemManager.shipTryNow, ItemManager.skinTryNow) = (ship, skin);
        else
            (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (ship, 2);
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
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(declined);
    }
}
