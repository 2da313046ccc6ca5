namespace Vantorix.Game;

/// <summary>Lends a ship for an hour or a day.</summary>
public sealed class UIRentGun : SingletonPopup<UIRentGun>
{
    public Image picture = null!;
    public Text txtName = null!;
    public PriceTag priceHour = null!, priceDay = null!;
    public Button btnHour = null!, btnDay = null!, btnClose = null!;

    int ship;

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        ship = RentedShip.Offered;
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        txtName.Value = Say("rent_about", RentedShip.Power);
        priceHour.Show(new Price(Crystals: RentedShip.PriceOfHour));
        priceDay.Show(new Price(Crystals: RentedShip.PriceOfDay));
        btnClose.OnClick.Set(Hide);
        btnHour.OnClick.Set(() => Rent(forDay: false));
        btnDay.OnClick.Set(() => Rent(forDay: true));
    }

    void Rent(bool forDay)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (RentedShip.TryRent(ship, forDay))
            Hide(static () => DialogConfirm.Instance.Show(Say("rent_done")));
    }
}
