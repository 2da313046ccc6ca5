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

    int ship;

    string NameOfShip => ShipDetailsPanel.NameOf(ship, 0);

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        ship = RentedShip.OfferedShip;
        Picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        NameText.Value = NameOfShip;
        TermsText.Value = Localize("rent_about", RentedShip.PowerLevel, RentedShip.LimitLevel);
        HourPriceTag.Show(new Price(Crystals: RentedShip.PriceOfHour));
        DayPriceTag.Show(new Price(Crystals: RentedShip.PriceOfDay));
        CloseButton.Clicked.SetOnlyListener(Hide);
        RentHourButton.Clicked.SetOnlyListener(() => ConfirmRent(forDay: false));
        RentDayButton.Clicked.SetOnlyListener(() => ConfirmRent(forDay: true));
    }

    void ConfirmRent(bool forDay)
    {
        SoundManager.PlayClick();
        int price = RentedShip.PriceOf(forDay);
        if (!Wallet.HasCrystals(price))
            PurchasePopup.OfferMissingCrystals(price);
        else
            PurchasePopup.Instance.Show(
                Picture.Sprite!,
                price,
                isGold: false,
                () => Rent(forDay),
                question: Localize(forDay ? "rent_ask_day" : "rent_ask_hour", NameOfShip)
            );
    }

    void Rent(bool forDay)
    {
        if (!RentedShip.TryRent(ship, forDay))
            return;
        Purchase.PlaySound();
        Hide(() => ConfirmPopup.Instance.Show(Localize("rent_done", NameOfShip)));
    }
}
