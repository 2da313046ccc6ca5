namespace Vantorix.Game;

/// <summary>A ship that would help, with the way to it.</summary>
public sealed class UIShipRecommend : SingletonPopup<UIShipRecommend>
{
    public Image imgShip = null!;
    public Text txtName = null!, txtContent = null!;
    public PriceTag price = null!;

    int ship;
    Action? declined;

    /// <summary>The player can pay it now. The answer is true once the panel has gone.</summary>
    public Func<bool> ShowNew(int ship)
    {
        ShipRecommender.MarkOffered(ship);
        Show(ship, "ship_new", null);
        return static () => !hasInstance;
    }

    /// <summary>Before a battle that was tried too often; declining goes on to it.</summary>
    public void ShowForLevel(int ship, Action declined) => Show(ship, "msg_recommend_for_this_level", declined);

    void Show(int ship, string text, Action? declined)
    {
        (this.ship, this.declined) = (ship, declined);
        imgShip.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        txtName.Value = LocalizationManager.Instance.GetLocalizedValue($"txt_ship{ship}_skin0");
        txtContent.Value = LocalizationManager.Instance.GetLocalizedValue(text);
        price.Show(ShipPrices.Ship(ship));
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_START);
        Show();
    }

    public void ClickGetNow()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (ship, 2);
        Hide(static () => WaitScene.LoadScene("Upgrade"));
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(declined);
    }
}
