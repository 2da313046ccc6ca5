/*
 * Sells the skin that WeeklySkinOffer currently picks. Start remembers the ship, and the picture,
 * price and purchase all refer to it. A click on the buy button leads through AskToBuy, with a
 * confirmation unless the skin is free, to BuySkin. Update closes the popup as soon as the offer
 * no longer matches the remembered ship.
 */
namespace Vantorix.Game;

/// <summary>Sells the skin of the week.</summary>
public sealed class WeeklySkinPopup : SingletonPopup<WeeklySkinPopup>
{
    public Image Picture = null!;
    public Text NameText = null!;
    public Text CountdownText = null!;
    public PriceTag PriceTag = null!;
    public Button BuyButton = null!;
    public Button CloseButton = null!;

    int ship;

    public static void Show()
    {
        // The week may have ended since the list of offers was opened.
        if (WeeklySkinOffer.ChooseShip() != 0)
            Instance.ShowOnTop();
    }

    protected override void Start()
    {
        ship = WeeklySkinOffer.ChooseShip();
        Picture.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), WeeklySkinOffer.SkinPalette);
        NameText.Value = WeeklySkinOffer.GetSkinName(ship);
        PriceTag.Show(WeeklySkinOffer.GetPrice(ship));
        CloseButton.Clicked.SetOnlyListener(Hide);
        BuyButton.Clicked.SetOnlyListener(AskToBuy);
    }

    protected override void Update()
    {
        CountdownText.Value = OfferPopup.FormatTimeLeft(WeeklySkinOffer.EndTime - TrustedTime.Instance.Now);
        // ChooseShip gives 0 or another ship once the offer ends, changes or is bought. IsShown
        // keeps Hide from being called again on a popup that is already closing.
        if (WeeklySkinOffer.ChooseShip() != ship && IsShown)
            Hide();
    }

    void AskToBuy()
    {
        SoundManager.PlayClick();
        int crystals = WeeklySkinOffer.GetPrice(ship).Crystals;
        if (!Wallet.HasCrystals(crystals))
            PurchasePopup.OfferMissingCrystals(crystals);
        // The server's operator can offer the skin for free.
        else if (crystals == 0)
            BuySkin();
        else
            ConfirmPopup.Instance.Show(
                Localize("shop_buy_ask", WeeklySkinOffer.GetSkinName(ship), WeeklySkinOffer.GetPrice(ship).Text),
                BuySkin
            );
    }

    void BuySkin()
    {
        // TryBuy checks the ship against the current offer again and takes the payment, since both
        // may have changed while the confirmation was open. If it refuses, no sound or message
        // follows.
        if (!WeeklySkinOffer.TryBuy(ship))
            return;
        Purchase.PlaySound();
        Hide(static () => ConfirmPopup.Instance.Show(Localize("weekly_skin_done")));
    }
}
