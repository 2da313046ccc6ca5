namespace Vantorix.Game;

/// <summary>
/// Two countdowns beside the ship in the hangar: one until its rental ends, and one until a flash sale ends that offers
/// something for this ship, such as evolve stones.
/// </summary>
public sealed class HangarOffers : Component
{
    const int FramesBetweenChecks = 20;

    public GameObject RentalBadge = null!;
    public Text RentalCountdownText = null!;
    public Text SaleCountdownText = null!;
    public Button SaleButton = null!;
    public Image SaleImage = null!;

    int ship;

    // The end of either changes the rest of the hangar, too. The sale of the day can lower the prices of ships.
    bool wasRented;
    bool wasSaleOfTheDayRunning;

    /// <param name="ship">Number of the ship; 0 if none is shown.</param>
    public void Show(int ship)
    {
        this.ship = ship;
        wasRented = IsRented;
        wasSaleOfTheDayRunning = SaleOfTheDay.IsRunning;
        Refresh();
    }

    bool IsRented => ship > 0 && RentedShip.CurrentShip == ship;

    protected override void Update()
    {
        if (Time.Frame % FramesBetweenChecks != 0)
            return;
        bool hasRentalEnded = wasRented && !IsRented;
        bool hasSaleOfTheDayEnded = wasSaleOfTheDayRunning && !SaleOfTheDay.IsRunning;
        if (hasRentalEnded || hasSaleOfTheDayEnded)
            HangarScreen.Instance?.Refresh();
        Refresh();
    }

    void Refresh()
    {
        RentalBadge.SetActive(IsRented);
        RentalCountdownText.Value = IsRented
            ? Localize("rent_ship_left", OfferPopup.FormatTimeLeft(RentedShip.EndTime - TrustedTime.Instance.Now))
            : "";
        ShowFlashSale();
    }

    void ShowFlashSale()
    {
        FlashOffer? sale = ship > 0 ? FlashSales.GetRunningSales().FirstOrDefault(offer => offer.Fits(ship)) : null;
        SaleButton.GameObject.SetActive(sale != null);
        if (sale == null)
            return;
        SaleImage.Sprite = Sprite.Load(sale.Picture);
        SaleCountdownText.Value =
            Localize("shop_sale") + "\n" + OfferPopup.FormatTimeLeft(sale.EndTime - TrustedTime.Instance.Now);
        SaleButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            sale.Open();
        });
    }
}
