namespace Vantorix.Game;

/// <summary>
/// Countdowns for the ship shown in the hangar: the end of its rental, and of a flash sale of what it needs.
/// </summary>
public sealed class HangarOffers : Component
{
    public GameObject lent = null!;
    public Text txtLent = null!;
    public Text txtSale = null!;
    public Button btnSale = null!;
    public Image imgSale = null!;

    const int FramesBetweenChecks = 20;

    int ship;
    bool wasLent;
    bool wasOnSale;

    /// <param name="ship">Number of the ship; 0 if none is shown.</param>
    public void Show(int ship)
    {
        this.ship = ship;
        wasLent = IsLent;
        wasOnSale = SaleOfTheDay.IsRunning;
        Refresh();
    }

    bool IsLent => ship > 0 && RentedShip.Current == ship;

    protected override void Update()
    {
        if (Time.Frame % FramesBetweenChecks != 0)
            return;
        if ((wasLent && !IsLent) || (wasOnSale && !SaleOfTheDay.IsRunning))
            HangarScreen.instance?.Refresh();
        Refresh();
    }

    void Refresh()
    {
        lent.SetActive(IsLent);
        txtLent.Value = IsLent
            ? Localize("rent_left", UIOffer.TimeText(RentedShip.Ends - TrustedTime.Instance.Now))
            : "";
        FlashOffer? sale = ship > 0 ? FlashSaleManager.Running().FirstOrDefault(offer => offer.Fits(ship)) : null;
        btnSale.GameObject.SetActive(sale != null);
        if (sale == null)
            return;
        imgSale.Sprite = Sprite.Load(sale.Picture);
        txtSale.Value = Localize("title_sale") + "\n" + UIOffer.TimeText(sale.Ends - TrustedTime.Instance.Now);
        btnSale.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            sale.Open();
        });
    }
}
