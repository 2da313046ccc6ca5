/*
 * Lets the player rent the offered ship for crystals, for an hour or a day. Start picks the ship
 * and fills in the terms and both prices. A click leads through ConfirmRent to a confirmation, and
 * only its callback calls Rent, which asks RentedShip to start the rental.
 */
namespace Vantorix.Game;

/// <summary>Offers a ship for rent, for an hour or a day.</summary>
public sealed class RentShipPopup : SingletonPopup<RentShipPopup>
{
    public Image Picture = null!;
    public Text NameText = null!;
    public Text TermsText = null!;
    public PriceTag HourPriceTag = null!;
    public PriceTag DayPriceTag = null!;
    public Button RentHourButton = null!;
    public Button RentDayButton = null!;
    public Button CloseButton = null!;

    /// <summary>
    /// Set once in Start, so the ship that is shown is also the one confirmed and rented, even if
    /// the offered ship changes meanwhile.
    /// </summary>
    int ship;

    string ShipName => HangarDetailsPanel.GetShipName(ship, 0);

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        ship = RentedShip.OfferedShip;
        Picture.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
        NameText.Value = ShipName;
        TermsText.Value = Localize("rent_ship_about", RentedShip.PowerLevel, RentedShip.LimitLevel);
        HourPriceTag.Show(new Price(Crystals: RentedShip.HourPrice));
        DayPriceTag.Show(new Price(Crystals: RentedShip.DayPrice));
        CloseButton.Clicked.SetOnlyListener(Hide);
        RentHourButton.Clicked.SetOnlyListener(() => ConfirmRent(forDay: false));
        RentDayButton.Clicked.SetOnlyListener(() => ConfirmRent(forDay: true));
    }

    /// <summary>
    /// A player with too few crystals is sent to the offer for missing crystals, and the rental
    /// does not resume from there; it takes another click.
    /// </summary>
    void ConfirmRent(bool forDay)
    {
        SoundManager.PlayClick();
        int price = RentedShip.GetPrice(forDay);
        if (!Wallet.HasCrystals(price))
            PurchasePopup.OfferMissingCrystals(price);
        else
            PurchasePopup.Instance.Show(
                Picture.Sprite!,
                price,
                isGold: false,
                () => Rent(forDay),
                question: Localize(forDay ? "rent_ship_day_ask" : "rent_ship_hour_ask", ShipName)
            );
    }

    void Rent(bool forDay)
    {
        // If the rental is refused, the popup stays open without a sound or message.
        if (!RentedShip.TryRent(ship, forDay))
            return;
        Purchase.PlaySound();
        // The message is passed to Hide as a callback instead of being shown directly over this
        // popup.
        Hide(() => ConfirmPopup.Instance.Show(Localize("rent_ship_done", ShipName)));
    }
}
