/*
 * Rents out the offered ship for crystals, for an hour or a day. Start remembers the ship and
 * shows both prices; each button leads through ConfirmRent, which checks the crystals and asks, to
 * Rent, which carries it out.
 */
namespace Vantorix.Game;

/// <summary>Offers a ship for rent, for an hour or a day.</summary>
public sealed class UIRentGun : SingletonPopup<UIRentGun>
{
    public Image picture = null!;
    public Text txtName = null!;
    public Text txtAbout = null!;
    public PriceTag priceHour = null!;
    public PriceTag priceDay = null!;
    public Button btnHour = null!;
    public Button btnDay = null!;
    public Button btnClose = null!;

    /// <summary>
    /// Kept from Start on, so that the picture, the question and the rental all concern the same
    /// ship, even if RentedShip.Offered changes meanwhile.
    /// </summary>
    int ship;

    string NameOfShip => UIUpgradeShip.NameOf(ship, 0);

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        ship = RentedShip.Offered;
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        txtName.Value = NameOfShip;
        txtAbout.Value = Localize("rent_about", RentedShip.Power, RentedShip.Limit);
        priceHour.Show(new Price(Crystals: RentedShip.PriceOfHour));
        priceDay.Show(new Price(Crystals: RentedShip.PriceOfDay));
        btnClose.OnClick.Set(Hide);
        btnHour.OnClick.Set(() => ConfirmRent(forDay: false));
        btnDay.OnClick.Set(() => ConfirmRent(forDay: true));
    }

    void ConfirmRent(bool forDay)
    {
        SoundManager.PlayClick();
        int price = RentedShip.PriceOf(forDay);
        // Checked before the question, so a player who is short of crystals is told at once and
        // not after agreeing.
        if (!Wallet.CheckCrystal(price))
            UIDialogBuyItem.ShowNotEnoughCrystal(price);
        else
            UIDialogBuyItem.Instance.Show(
                picture.Sprite!,
                price,
                isGold: false,
                () => Rent(forDay),
                words: Localize(forDay ? "rent_ask_day" : "rent_ask_hour", NameOfShip)
            );
    }

    void Rent(bool forDay)
    {
        // If renting fails, the popup stays open and no success message appears.
        if (!RentedShip.TryRent(ship, forDay))
            return;
        Purchase.PlaySound();
        Hide(() => DialogConfirm.Instance.Show(Localize("rent_done", NameOfShip)));
    }
}
