namespace Vantorix.Game;

/// <summary>
/// Countdowns for the ship shown in the hangar: the end of its rental, and of a flash sale of what it needs.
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
    bool wasRented;
    bool wasOnSale;

    /// <param name="ship">Number of the ship; 0 if none is shown.</param>
    public void Show(int ship)
    {
        this.ship = ship;
        wasRented = IsRented;
        wasOnSale = SaleOfTheDay.IsRunning;
        Refresh();
    }

    bool IsRented => ship > 0 && RentedShip.CurrentShip == ship;

    protected override void Update()
    {
        if (Time.Frame % FramesBetweenChecks != 0)
            return;
        bool hasRentalEnded = wasRented && !IsRented;
        if (hasRentalEnded || wasOnSale && !SaleOfTheDay.IsRunning)
            HangarScreen.Instance?.Refresh();
        Refresh();
    }

    void Refresh()
    {
        RentalBadge.SetActive(IsRented);
        RentalCountdownText.Value = IsRented
            ? Localize("rent_left", OfferPopup.FormatTimeLeft(RentedShip.EndTime - TrustedTime.Instance.Now))
            : "";
        FlashOffer? sale = ship > 0 ? FlashSales.GetRunningSales().FirstOrDefault(offer => offer.Fits(ship)) : null;
        SaleButton.GameObject.SetActive(sale != null);
        if (sale == null)
            return;
        SaleImage.Sprite = Sprite.Load(sale.Picture);
        SaleCountdownText.Value =
            Localize("title_sale") + "\n" + OfferPopup.FormatTimeLeft(sale.EndTime - TrustedTime.Instance.Now);
        SaleButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            sale.Open();
        });
    }
}
